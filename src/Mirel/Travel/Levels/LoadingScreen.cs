namespace Match3;

/// <summary>What covers the way between a place and a level.</summary>
public interface ILoadingScreen
{
    /// <summary>It rests half closed.</summary>
    bool IsPrepared { get; }

    /// <summary>Begins to close while the player still decides.</summary>
    void Prepare();

    /// <summary>The player stays.</summary>
    void Unprepare(Action? onUnprepared);

    void Show(Action? onShowed);

    /// <summary>Tells something about the level, too.</summary>
    void ShowTips(Action? onShowed);

    void Hide(Action? onHided);
}

/// <summary>The loading screen of levels: clouds or rolls of wallpaper, as the rules of the game say. It stays the same for the whole run.</summary>
public static class LoadingScreen
{
    private const string CLOUDS_TEMPLATE = "match3/loading/clouds";
    private const string WALLPAPERS_TEMPLATE = "match3/loading/wallpapers";

    private static ILoadingScreen? _loadingScreen;
    private static bool _isHiding;

    /// <summary>The player was quick: what to show once it has opened.</summary>
    private static Action? _showNext;

    /// <summary>The sheet that it shows.</summary>
    public static string Pictures => ConfigMatch3.Instance.UseWallpapersLoadingScreen ? "wallpapers" : "clouds";

    public static bool IsPrepared => LoadingScreenController.IsPrepared;

    private static ILoadingScreen LoadingScreenController => _loadingScreen is Component { IsDestroyed: false }
        ? _loadingScreen
        : _loadingScreen = LoadTemplate(ConfigMatch3.Instance.UseWallpapersLoadingScreen ? WALLPAPERS_TEMPLATE : CLOUDS_TEMPLATE);

    public static void Prepare() => LoadingScreenController.Prepare();

    public static void Unprepare(Action? endAction) => LoadingScreenController.Unprepare(endAction);

    public static void Show(Action? endAction) => WhenOpen(() => LoadingScreenController.Show(endAction));

    public static void ShowTips(Action? endAction) => WhenOpen(() => LoadingScreenController.ShowTips(endAction));

    public static void Hide(Action? endAction)
    {
        _isHiding = true;
        LoadingScreenController.Hide(() =>
        {
            _isHiding = false;
            endAction?.Invoke();
            (var next, _showNext) = (_showNext, null);
            next?.Invoke();
        });
    }

    private static void WhenOpen(Action show)
    {
        if (_isHiding)
            _showNext = show;
        else
            show();
    }

    private static ILoadingScreen LoadTemplate(string path)
    {
        (_isHiding, _showNext) = (false, null);
        var made = Assets.Get<SceneObject>(path)!.Copy();
        made.Active = false;
        Game.Current.Scenes.Keep(made);
        return made.Get<ILoadingScreen>()!;
    }
}
