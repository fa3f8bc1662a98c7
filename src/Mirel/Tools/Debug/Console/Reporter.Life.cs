using System.Globalization;

namespace ReporterConsole;

/// <summary>How the console comes, shows and goes.</summary>
public sealed partial class Reporter
{
    private readonly CircleGesture _gesture = new();

    [AlwaysAlive]
    private ReporterView? _view;

    /// <summary>It covers the screen, and the game rests.</summary>
    public static bool IsOverlayed { get => Time.IsHeld; private set => Time.IsHeld = value; }

    public ReporterSettings Settings { get; private set; } = new();

    /// <summary>The last scene that was loaded.</summary>
    public string CurrentScene { get; private set; } = "";

    public string LogDate { get; private set; } = "";

    /// <summary>The selected message with what the game was like then.</summary>
    [Authored]
    public bool ShowCallstackMetadata { get; private set; }

    public void DoShow()
    {
        Settings.CurrentView = ReportView.Logs;
        SetShown(true);
        IsOverlayed = !Settings.NinjaMode;
    }

    public void Hide()
    {
        SetShown(false);
        IsOverlayed = false;
    }

    /// <summary>In ninja mode the console stays on screen, and the game goes on below it.</summary>
    public void SwitchNinjaMode()
    {
        Settings.NinjaMode = !Settings.NinjaMode;
        IsOverlayed = !Settings.NinjaMode;
    }

    protected override void OnCreated() => EngineLog.Written += CaptureLogThread;

    protected override void OnEnabled()
    {
        if (_logs.Count == 0)
            Clear();
    }

    protected override void OnStart()
    {
        CurrentScene = ObjectScene.GetCurrentLocationName().Split('/')[^1];
        Settings = ReporterSettings.Load();
        LogDate = DateTime.Now.ToString(CultureInfo.CurrentCulture);
        Game.Current.Scenes.Opened += OnSceneOpened;
        _view = Get<ReporterView>()!;
        if (Settings.Show)
            DoShow();
    }

    protected override void OnFrame()
    {
        GcTotalMemory = GC.GetTotalMemory(forceFullCollection: false) / Megabyte;
        if (!Settings.Show && _gesture.IsDone())
            DoShow();
        Drain();
        MeasureFrames();
    }

    /// <summary>The console was switched off: the game must not go on resting.</summary>
    protected override void OnDisabled() => IsOverlayed = false;

    protected override void OnQuit() => Settings.Save();

    protected override void OnDestroyed()
    {
        EngineLog.Written -= CaptureLogThread;
        Game.Current.Scenes.Opened -= OnSceneOpened;
    }

    private void OnSceneOpened(Scene scene)
    {
        if (Settings.ClearOnNewSceneLoaded)
            Clear();
        CurrentScene = scene.Name;
    }

    private void SetShown(bool isShown)
    {
        Settings.Show = isShown;
        _view?.Enabled = isShown;
    }

    private void FollowEnd() => _view?.FollowEnd();

    private void ScrollTo(int row) => _view?.ScrollTo(row);
}
