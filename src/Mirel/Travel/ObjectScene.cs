using Kernova.Bundles;

namespace Mirel.Travel;

public enum TypeScene
{
    location = 0,
    m3 = 1,
    unknown = 2,
}

/// <summary>
/// Where the player is. The component stands at the root of all that shows places, the main camera among it; that root is
/// switched off during a level.
/// </summary>
public sealed partial class ObjectScene : RootObject
{
    public const string MATCH3_LOCATION_NAME = "m3_ecs";
    public const string QuestlineFolder = "quest_lines/";

    [AlwaysAlive]
    private static ObjectScene? _objectScene;

    /// <summary>Null while there is none.</summary>
    [AlwaysAlive]
    public static LocationController? CurrentLocation { get => field.Alive(); set; }

    /// <summary>The way from one scene to another one is not over yet.</summary>
    public static bool IsSceneLoading { get; set; }

    public static TypeScene CurrentSceneType => IsInsideM3Level() ? TypeScene.m3 : IsLocationActive() ? TypeScene.location : TypeScene.unknown;

    public static bool IsLocationActive() => CurrentLocation is not null;

    public static bool IsInsideM3Level() => Game.Current.Scenes.Get(MATCH3_LOCATION_NAME) is not null;

    /// <summary>Its path; empty while there is none.</summary>
    public static string GetCurrentLocationName() => CurrentLocation?.Name ?? "";

    /// <summary>The questline that has the place.</summary>
    public static string? GetCurrentQuestlineName() => CurrentLocation?.Name is { } name ? JConfigContentMap.GetQuestlineForLocation(name) : null;

    /// <summary>During a level no main camera leads here, so it is remembered.</summary>
    public static ObjectScene? GetCurrentInstance() => _objectScene.Alive() ?? (_objectScene = Camera.Main.Alive()?.Owner.GetInParents<ObjectScene>());

    /// <summary>Makes the place of the loaded scene the current one.</summary>
    public static LocationController? FindCurrentLocation() =>
        CurrentLocation = Game.Current.Scenes.Find(LocationController.GO_NAME)?.Get<LocationController>();

    /// <summary>Saves and leaves the place.</summary>
    public static void UnloadLocation()
    {
        if (CurrentLocation is not { } location)
            return;
        SaveLoop.SaveTo(SaveFlags.Disk | SaveFlags.Cloud);
        CurrentLocation = null;
        location.DestroyLocation();
    }

    protected override void OnCreated() => (_objectScene, CurrentLocation, CurrentM3Level, IsSceneLoading) = (this, null, null, false);

    /// <summary>Whoever leaves the game in the middle of a level leaves none behind.</summary>
    protected override void OnDestroyed() => (CurrentM3Level, IsSceneLoading) = (null, false);

    /// <summary>The content may have become newer while the game slept.</summary>
    protected override void OnPause(bool paused)
    {
        if (!paused && !IsSceneLoading && GameState.IsReady && !AssetsDebugger.UseLocalAssets)
            new DownloadServerVersionCommand().Execute();
    }
}
