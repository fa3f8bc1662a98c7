using Kernova.UI.Setup;

namespace UI.Setup.Games;

/// <summary>Asks by which name the games service knows the player.</summary>
/// <param name="onAnswer">Gets null when the player doesn't want to say.</param>
public sealed class SignIn(Action<string?> onAnswer) : AbstractWindow, ISkippable
{
    public Action<string?> OnAnswer { get; } = onAnswer;

    public void Skip() => OnAnswer(null);
}

/// <param name="achieved">Their names.</param>
public sealed class Achievements(string player, IReadOnlySet<string> achieved, Action onSignOut) : AbstractWindow
{
    public string Player { get; } = player;

    public IReadOnlySet<string> Achieved { get; } = achieved;

    public Action OnSignOut { get; } = onSignOut;

}
