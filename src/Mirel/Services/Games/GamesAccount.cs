using Kernova.CloudSave;

namespace Kernova.Google;

/// <summary>Who the player is for the games service, which also keeps the slots of saves. It is remembered on this device.</summary>
/// <param name="service">Where the slots are, with a slash at its end; empty without one.</param>
/// <param name="player">Whoever starts the game may know it; else empty.</param>
public sealed class GamesAccount(string service, string player)
{
    private const string PlayerKey = "games.player";

    public string Service { get; } = service;

    /// <summary>Empty while nobody is signed in.</summary>
    public string Player { get; private set; } = player.Length > 0 ? player : Preferences.GetText(PlayerKey);

    public bool IsSignedIn => Player.Length > 0;

    public bool HasSlot => Service.Length > 0 && IsSignedIn;

    public void SignIn(string name) => Change(name);

    public void SignOut() => Change("");

    /// <summary>What lies in the other slot is known from the next start on. Until then nothing is written there.</summary>
    private void Change(string name)
    {
        if (name == Player)
            return;
        Player = name;
        Preferences.Set(PlayerKey, name);
        Preferences.Save();
        CloudController.ForgetSlot();
    }
}
