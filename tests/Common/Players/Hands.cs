using System.Diagnostics;
using System.Globalization;
using System.Numerics;

namespace Common;

/// <summary>Taps and drags somewhere on the screen, in pixels from the lower left, and takes its time for it.</summary>
public abstract class Hand
{
    public abstract bool IsBusy { get; }

    public abstract void Tap(Vector2 place);

    public abstract void Drag(Vector2 from, Vector2 to);

    public abstract void Escape();

    public virtual void Frame() { }
}

/// <summary>Touches the game directly, one step in each frame.</summary>
public sealed class FingerHand : Hand
{
    private readonly Queue<Action> _steps = [];

    public override bool IsBusy => _steps.Count > 0;

    public override void Tap(Vector2 place)
    {
        _steps.Enqueue(() => Input.Press(place));
        _steps.Enqueue(() => Input.Release(place));
    }

    public override void Drag(Vector2 from, Vector2 to)
    {
        _steps.Enqueue(() => Input.Press(from));
        for (int i = 1; i <= 4; i++)
        {
            var place = Vector2.Lerp(from, to, i / 4f);
            _steps.Enqueue(() => Input.Move(place));
        }
        _steps.Enqueue(() => Input.Release(to));
    }

    public override void Escape()
    {
        _steps.Enqueue(static () => Input.Press(Key.Escape));
        _steps.Enqueue(static () => Input.Release(Key.Escape));
    }

    public override void Frame()
    {
        if (_steps.TryDequeue(out var step))
            step();
    }
}

/// <summary>Moves the mouse of the display that the window is on.</summary>
public sealed class MouseHand : Hand
{
    private string _window = "";
    private Process? _move;

    public override bool IsBusy => _move is { HasExited: false };

    public override void Tap(Vector2 place) => Do($"mousemove --window {Window} {Place(place)} sleep 0.04 mousedown 1 sleep 0.05 mouseup 1");

    public override void Drag(Vector2 from, Vector2 to) => Do(
        $"mousemove --window {Window} {Place(from)} mousedown 1 sleep 0.03 mousemove --window {Window} {Place((from + to) / 2)} sleep 0.03 "
        + $"mousemove --window {Window} {Place(to)} sleep 0.03 mouseup 1");

    public override void Escape() => Do($"key --window {Window} Escape");

    private string Window
    {
        get
        {
            if (_window.Length > 0)
                return _window;
            using var search = Process.Start(new ProcessStartInfo("xdotool", "search --onlyvisible --name Mirel") { RedirectStandardOutput = true })!;
            return _window = search.StandardOutput.ReadLine() ?? throw new InvalidOperationException("There is no window.");
        }
    }

    private static string Place(Vector2 place) => string.Create(CultureInfo.InvariantCulture, $"{place.X:0} {Screen.Height - place.Y:0}");

    private void Do(string commands) => _move = Process.Start("xdotool", commands);
}
