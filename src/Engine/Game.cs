namespace Engine;

/// <summary>
/// One running game. It can be stepped without a window: tests and tools do, several hundred times faster than real time.
/// </summary>
public sealed class Game : IDisposable
{
    private float _untilFixedStep;

    public Game()
    {
        MainThread.Claim();
        Time.Reset();
        Current = this;
    }

    public static Game Current { get; private set; } = null!;

    public Scenes Scenes { get; } = new();

    public Routines Routines { get; } = new();

    internal Tweens Tweens { get; } = new();

    internal Callbacks Callbacks { get; } = new();

    internal Graveyard Graveyard { get; } = new();

    /// <summary>Changes whenever objects come, go, move in the tree or switch on and off; drawing and touches keep their order until then.</summary>
    internal int TreeVersion { get; private set; }

    public bool HasQuit { get; private set; }

    /// <summary>One frame.</summary>
    public void Step(float seconds = 1 / 60f)
    {
        Time.Advance(seconds);
        MainThread.RunPosted();
        Callbacks.Start();
        for (_untilFixedStep += Time.Delta; _untilFixedStep >= Time.FixedDelta; _untilFixedStep -= Time.FixedDelta)
            Callbacks.FixedStep();
        Callbacks.Frame();
        Tweens.Frame();
        Routines.Frame();
        Callbacks.Start();
        Callbacks.LateFrame();
        Routines.EndOfFrame();
        Graveyard.Empty();
    }

    /// <summary>Tells all components that the game ends; the last save happens inside.</summary>
    public void Quit()
    {
        if (HasQuit)
            return;
        HasQuit = true;
        Callbacks.Quit();
    }

    public void Dispose() => Quit();

    internal void NoteTreeChange() => TreeVersion++;
}
