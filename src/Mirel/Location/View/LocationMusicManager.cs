namespace Mirel.Location;

/// <summary>Every place has a theme: its own, else the usual one.</summary>
public sealed class LocationMusicManager : Singleton<LocationMusicManager>
{
    private const string UsualTheme = "ambient_house";

    private string _locationTheme = UsualTheme;

    /// <summary>From here on each place is heard when the player starts there.</summary>
    public void Init()
    {
        if (AudioManager.AudioConfig.Location is { Length: > 0 } theme)
            _locationTheme = theme;
        SignalsContext.GetEventSignalByEvent(nameof(EventEnum.StartLocation)).AddListener(static (_, _, _, _) => PlayCurrentLocationTheme());
    }

    public static string GetLocationTheme(string? locationName) =>
        SaveFacade.Locations.Get(locationName)?.Music is { Length: > 0 } music ? music : Instance._locationTheme;

    public static void PlayCurrentLocationTheme() => AudioManager.GetInstance()?.PlayMusic(GetLocationTheme(LocationController.Current?.Name));

    /// <summary>The place that the player is in keeps this theme.</summary>
    public static void SaveCurrentLocationTheme(string musicName)
    {
        if (SaveFacade.Locations.Get(LocationController.Current?.Name) is not { } saved)
            return;
        saved.Music = musicName;
    }
}
