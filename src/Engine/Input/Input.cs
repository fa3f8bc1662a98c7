namespace Engine;

/// <summary>
/// Touches, mouse and keys. What happened since the last frame is delivered in its order before the frame's callbacks, so a
/// quick press and release is never lost. The window feeds this; tests do so with the same methods.
/// </summary>
public static class Input
{
    private static readonly Queue<Happening> Waiting = new();
    private static readonly List<Touch> ActiveTouches = [];
    private static readonly List<TouchStep> FrameSteps = [];
    private static readonly HashSet<Key> HeldKeys = [];
    private static readonly HashSet<Key> FrameKeys = [];

    /// <summary>Each step of each touch as it is delivered.</summary>
    public static event Action<TouchStep>? Touched;

    /// <summary>Each key as it goes down, again while it is held as the system repeats it.</summary>
    public static event Action<Key>? Typed;

    /// <summary>What is written, while <see cref="TakesText"/>: in its order among the keys.</summary>
    public static event Action<string>? Written;

    private enum Kind
    {
        Press,
        Move,
        Release,
        Cancel,
        Hover,
        Wheel,
        KeyDown,
        KeyRepeat,
        KeyUp,
        Text,
    }

    /// <summary>All that are down, in the order in which they came.</summary>
    public static IReadOnlyList<Touch> Touches => ActiveTouches;

    /// <summary>All steps of this frame, in their order.</summary>
    public static IReadOnlyList<TouchStep> Steps => FrameSteps;

    /// <summary>Where the mouse is, or was last; in pixels from the lower left.</summary>
    public static Vector2 MousePosition { get; private set; }

    /// <summary>Turns of the wheel in this frame; y counts away from the user.</summary>
    public static Vector2 Wheel { get; private set; }

    /// <summary>Someone is writing: the system composes its letters and shows its keyboard.</summary>
    public static bool TakesText { get; set; }

    private static bool IsTraced => EngineLog.ConsoleLevel == LogKind.Info;

    public static bool IsHeld(Key key) => HeldKeys.Contains(key);

    /// <summary>Went down in this frame, even if it is up again.</summary>
    public static bool WasPressed(Key key) => FrameKeys.Contains(key);

    public static void Press(Vector2 position, int id = Touch.MouseId) => Waiting.Enqueue(new Happening(Kind.Press, id, position));

    public static void Move(Vector2 position, int id = Touch.MouseId) => Waiting.Enqueue(new Happening(Kind.Move, id, position));

    public static void Release(Vector2 position, int id = Touch.MouseId) => Waiting.Enqueue(new Happening(Kind.Release, id, position));

    /// <summary>The mouse moved, whether a button is down or not.</summary>
    public static void Hover(Vector2 position) => Waiting.Enqueue(new Happening(Kind.Hover, 0, position));

    public static void Turn(Vector2 wheel) => Waiting.Enqueue(new Happening(Kind.Wheel, 0, wheel));

    public static void Press(Key key, bool again = false) => Waiting.Enqueue(new Happening(again ? Kind.KeyRepeat : Kind.KeyDown, (int)key, default));

    public static void Release(Key key) => Waiting.Enqueue(new Happening(Kind.KeyUp, (int)key, default));

    public static void Write(string text) => Waiting.Enqueue(new Happening(Kind.Text, 0, default, text));

    /// <summary>Ends a touch at once as if the system had taken it away.</summary>
    public static void Cancel(int id) => Handle(new Happening(Kind.Cancel, id, default));

    /// <summary>The window lost the focus: what is held there will not be seen going up.</summary>
    internal static void CancelAll()
    {
        HeldKeys.Clear();
        for (int i = ActiveTouches.Count - 1; i >= 0; i--)
            Cancel(ActiveTouches[i].Id);
    }

    internal static void Frame()
    {
        FrameSteps.Clear();
        FrameKeys.Clear();
        Wheel = default;
        while (Waiting.TryDequeue(out var happening))
            Handle(happening);
    }

    internal static void Reset()
    {
        Waiting.Clear();
        ActiveTouches.Clear();
        HeldKeys.Clear();
        (MousePosition, TakesText) = (default, false);
        Frame();
    }

    private static void Handle(in Happening happening)
    {
        var (kind, id, place, text) = happening;
        switch (kind)
        {
            case Kind.Press:
                Cancel(id);
                ActiveTouches.Add(new Touch(id, place));
                StepTouch(id, TouchPhase.Began, place);
                break;
            case Kind.Move:
                StepTouch(id, TouchPhase.Moved, place);
                break;
            case Kind.Release:
                StepTouch(id, TouchPhase.Ended, place);
                break;
            case Kind.Cancel:
                StepTouch(id, TouchPhase.Cancelled, null);
                break;
            case Kind.Hover:
                MousePosition = place;
                for (int i = 0; i < ActiveTouches.Count; i++)
                {
                    if (ActiveTouches[i].Id < 0)
                        StepTouch(ActiveTouches[i].Id, TouchPhase.Moved, place);
                }
                break;
            case Kind.Wheel:
                Wheel += place;
                break;
            case Kind.KeyDown:
                if (IsTraced)
                    EngineLog.Print($"key {(Key)id}");
                HeldKeys.Add((Key)id);
                FrameKeys.Add((Key)id);
                Tell(Typed, (Key)id);
                break;
            case Kind.KeyRepeat:
                Tell(Typed, (Key)id);
                break;
            case Kind.KeyUp:
                HeldKeys.Remove((Key)id);
                break;
            case Kind.Text:
                Tell(Written, text);
                break;
        }
    }

    private static void StepTouch(int id, TouchPhase phase, Vector2? place)
    {
        var touch = ActiveTouches.Find(t => t.Id == id);
        if (touch is null || (phase == TouchPhase.Moved && place == touch.Position))
            return;
        touch.PreviousPosition = touch.Position;
        touch.Position = place ?? touch.Position;
        touch.Phase = phase;
        if (phase is TouchPhase.Ended or TouchPhase.Cancelled)
            ActiveTouches.Remove(touch);
        var step = new TouchStep(touch, phase, touch.Position, touch.PreviousPosition);
        FrameSteps.Add(step);
        if (IsTraced && phase != TouchPhase.Moved)
            EngineLog.Print($"touch {id} {phase} at {touch.Position}");
        Tell(Touched, step);
    }

    private static void Tell<T>(Action<T>? listeners, T value)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            EngineLog.Guard((listener, value), static call => call.listener(call.value));
    }

    private readonly record struct Happening(Kind Kind, int Id, Vector2 Place, string Text = "");
}
