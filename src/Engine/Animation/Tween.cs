namespace Engine;

/// <summary>
/// A value on its way to another one: <c>Tween.Alpha(glow, to: 1, seconds: 0.3f).Ease(Ease.OutBack)</c>.
/// Routines can wait for it. It runs on game time unless told otherwise, takes its start value when its delay ends,
/// and ends silently when its object is destroyed. This is a handle: keep it to cancel, or let it go.
/// </summary>
public readonly struct Tween
{
    private readonly TweenRun? _run;
    private readonly int _use;

    internal Tween(TweenRun run)
    {
        _run = run;
        _use = run.Use;
    }

    public bool IsRunning => _run is not null && _run.Use == _use;

    /// <summary>Moves an object within its parent.</summary>
    public static Tween Move(SceneObject target, Vector3 to, float seconds) => Start(TweenTarget.Position, target, target, new(to, 0), seconds);

    /// <summary>Moves an object within its parent and keeps its depth.</summary>
    public static Tween Move(SceneObject target, Vector2 to, float seconds) => Move(target, new Vector3(to, target.LocalPosition.Z), seconds);

    public static Tween MoveX(SceneObject target, float to, float seconds) => Start(TweenTarget.X, target, target, new(to), seconds);

    public static Tween MoveY(SceneObject target, float to, float seconds) => Start(TweenTarget.Y, target, target, new(to), seconds);

    public static Tween MoveInWorld(SceneObject target, Vector3 to, float seconds) =>
        Start(TweenTarget.WorldPosition, target, target, new(to, 0), seconds);

    /// <summary>Moves a rectangle of the interface against its anchors.</summary>
    public static Tween Move(Area target, Vector2 to, float seconds) =>
        Start(TweenTarget.AnchoredPosition, target, target.Owner, new(to, 0, 0), seconds);

    public static Tween Scale(SceneObject target, float to, float seconds) => Scale(target, new Vector3(to), seconds);

    public static Tween Scale(SceneObject target, Vector3 to, float seconds) => Start(TweenTarget.Scale, target, target, new(to, 0), seconds);

    /// <summary>Turns an object in the plane of the screen to an angle in degrees, the short way round.</summary>
    public static Tween Rotate(SceneObject target, float to, float seconds)
    {
        var tween = Start(TweenTarget.Angle, target, target, new(to), seconds);
        tween._run!.TurnsShortWay = true;
        return tween;
    }

    /// <summary>Turns an object on by so many degrees; more than a full turn is fine.</summary>
    public static Tween Turn(SceneObject target, float by, float seconds)
    {
        var tween = Start(TweenTarget.Angle, target, target, new(by), seconds);
        tween._run!.IsRelative = true;
        return tween;
    }

    public static Tween Alpha(IFaded target, float to, float seconds) => Start(TweenTarget.Alpha, target, OwnerOf(target), new(to), seconds);

    public static Tween Color(Graphic target, Color to, float seconds) => Start(TweenTarget.Color, target, target.Owner, to.ToVector(), seconds);

    /// <summary>Brings the world nearer or farther.</summary>
    public static Tween Zoom(Camera target, float toHalfHeight, float seconds) =>
        Start(TweenTarget.HalfHeight, target, target.Owner, new(toHalfHeight), seconds);

    /// <summary>Hands every value on the way to a callback, the first and the last included. With an owner it ends when that is destroyed.</summary>
    public static Tween Value(IMortal? owner, float from, float to, float seconds, Action<float> step)
    {
        var tween = Start(TweenTarget.Callback, step, OwnerOf(owner), new(to), seconds);
        tween._run!.From = new(from);
        return tween;
    }

    /// <summary>Changes nothing: a pause before what <see cref="Then"/> is given.</summary>
    public static Tween Delay(float seconds, IMortal? owner = null) =>
        Start(TweenTarget.Nothing, owner ?? (object)TweenTarget.Nothing, OwnerOf(owner), default, seconds);

    /// <summary>Ends all tweens of an object and its components where they are, without their completions.</summary>
    public static void Cancel(SceneObject owner) => Game.Current.Tweens.Cancel(owner);

    public static bool IsMoving(SceneObject owner) => Game.Current.Tweens.Has(owner);

    /// <summary>Ends it where it is, without completion.</summary>
    public void Cancel()
    {
        if (IsRunning)
            _run!.Finish();
    }

    public Tween Ease(Ease ease)
    {
        if (IsRunning)
            _run!.Ease = ease;
        return this;
    }

    /// <summary>A curve over 0 to 1; where its last value is not 1, the tween ends short of or beyond its aim.</summary>
    public Tween Ease(Curve? curve)
    {
        if (IsRunning)
            _run!.Curve = curve;
        return this;
    }

    /// <summary>Waits before it starts.</summary>
    public Tween After(float seconds)
    {
        if (IsRunning)
            _run!.Delay = seconds;
        return this;
    }

    /// <summary>Goes on while the game's time stands still.</summary>
    public Tween InRealTime(bool real = true)
    {
        if (IsRunning)
            _run!.IsReal = real;
        return this;
    }

    /// <summary>Called once it has arrived. A tween started in there takes over what is left of the frame's time.</summary>
    public Tween Then(Action completion)
    {
        if (IsRunning)
            _run!.Completed += completion;
        return this;
    }

    public static implicit operator Wait(Tween tween) => tween.IsRunning ? Wait.Until(tween._run!, tween._use) : Wait.NextFrame;

    private static SceneObject? OwnerOf(object? target) => target switch
    {
        SceneObject o => o,
        Component c => c.Owner,
        _ => null,
    };

    internal static Tween Start(TweenTarget kind, object target, SceneObject? owner, Vector4 to, float seconds) =>
        new(Game.Current.Tweens.Start(kind, target, owner, to, seconds));
}
