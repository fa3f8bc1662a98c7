namespace Kernova;

public static class AssetsDebugger
{
    /// <summary>Content comes from the game's own folders; nothing is downloaded. So it is where no content server is set.</summary>
    public static readonly TransEditorBool UseLocalAssets = new("kernova.debug.gameplay.local_assets", true);

    /// <summary>Locations come from the game's own folder, also where a newer package has been downloaded.</summary>
    public static readonly TransEditorBool UseSourceLocations = new("kernova.debug.gameplay.source_locations", false);

    /// <summary>Internet checks find no connection.</summary>
    public static readonly TransEditorBool IsInternetOff = new("kernova.debug.gameplay.internet_off", false);
}
