namespace Engine;

/// <summary>
/// One running game. It can be stepped without a window: tests and tools do, several hundred times faster than real time.
/// </summary>
public sealed class Game : IDisposable
{
    private float _untilFixedStep;
    private volatile bool _quitRequested;
    private volatile bool _isHurried;

    public Game()
    {
        MainThread.Claim(this);
        Time.Reset();
        Input.Reset();
        Current = this;
        Drawing = new Drawing(this);
        Touches = new Touches(this);
        Audio = new Audio(this);
    }

    public static Game Current { get; private set; } = null!;

    public Scenes Scenes { get; } = new();

    public Routines Routines { get; } = new();

    public Drawing Drawing { get; }

    public Audio Audio { get; }

    /// <summary>Hands touches to the interface and to the world.</summary>
    public Touches Touches { get; }

    internal Layout Layout { get; } = new();

    /// <summary>Where developers' tools show; null until the first one does.</summary>
    internal GuiSurface? Gui { get; set; }

    internal List<Collider> Colliders { get; } = [];

    internal Tweens Tweens { get; } = new();

    internal Motion Motion { get; } = new();

    internal Callbacks Callbacks { get; } = new();

    internal Graveyard Graveyard { get; } = new();

    /// <summary>Changes whenever objects come, go, move in the tree or switch on and off; drawing and touches keep their order until then.</summary>
    internal int TreeVersion { get; private set; }

    /// <summary>Null while the game runs without one.</summary>
    public Window? Window { get; private set; }

    public bool HasQuit { get; private set; }

    public Window OpenWindow(string title, int width, int height)
    {
        // The system takes its time for a window, and the first template will ask for classes.
        Task.Run(ClassNames.Prepare);
        return Window ??= new Window(this, title, width, height);
    }

    /// <summary>Steps in real time until the game quits.</summary>
    public void Run()
    {
        using var signals = new EndSignals(this);
        var pace = new FramePace();
        while (!HasQuit)
        {
            if (Window is { IsMinimised: true })
            {
                Window.WaitForEvent();
                Window.ReadEvents();
                // Downloads go on.
                MainThread.RunPosted();
                QuitIfRequested();
                continue;
            }
            bool isHurried = _isHurried;
            _isHurried = false;
            Step(pace.Next(Window?.RefreshRate ?? 0, isHurried, out bool hasPicture), hasPicture);
        }
    }

    /// <summary>For work that goes on from frame to frame: the next one comes at once. The screen still changes at its own pace. From any thread.</summary>
    public void Hurry() => _isHurried = true;

    /// <summary>One frame.</summary>
    public void Step(float seconds = 1 / 60f) => Step(seconds, hasPicture: true);

    /// <summary>One frame, which may pass unseen.</summary>
    public void Step(float seconds, bool hasPicture)
    {
        Time.Advance(seconds);
        Window?.ReadEvents();
        Input.Frame();
        Touches.Frame();
        MainThread.RunPosted();
        Callbacks.Start();
        for (_untilFixedStep += Time.Delta; _untilFixedStep >= Time.FixedDelta; _untilFixedStep -= Time.FixedDelta)
            Callbacks.FixedStep();
        Callbacks.Start();
        Callbacks.Frame();
        Tweens.Frame();
        Routines.Frame();
        Callbacks.Start();
        Motion.Frame();
        Callbacks.LateFrame();
        Layout.Frame();
        if (hasPicture)
            Drawing.Frame();
        Audio.Frame();
        Routines.EndOfFrame();
        if (hasPicture)
            Window?.Present();
        Graveyard.Empty();
        Preferences.Frame();
        QuitIfRequested();
    }

    /// <summary>The game goes to the background, where no frame runs and the system may end it, or comes back.</summary>
    public void Pause(bool paused)
    {
        Callbacks.Pause(paused);
        Audio.Hold(paused);
        if (paused)
            Preferences.Save();
    }

    /// <summary>Tells all components that the game ends; the last save happens inside.</summary>
    public void Quit()
    {
        if (HasQuit)
            return;
        HasQuit = true;
        Callbacks.Quit();
        Preferences.Save();
    }

    /// <summary>Quits at the end of this frame; may be called from any thread.</summary>
    public void RequestQuit() => _quitRequested = true;

    private void QuitIfRequested()
    {
        if (_quitRequested)
            Quit();
    }

    public void Dispose()
    {
        Quit();
        Scenes.Clear();
        Graveyard.Empty();
        Touches.Dispose();
        Layout.Dispose();
        Audio.Dispose();
        Window?.Dispose();
        Window = null;
    }

    internal void NoteTreeChange() => TreeVersion++;
}
