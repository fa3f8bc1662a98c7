/*
 * Describes tweenable values as pairs of delegates that turn a property into a Vector4 and back,
 * so one TweenRun can blend positions, colours, angles and single numbers alike. The run holds its
 * kind and an untyped target, calls Read once when the delay ends, then Write on each step with
 * the blended vector. The kinds hold no state of a run and are shared by all tweens.
 */
namespace Engine;

/// <summary>What a tween can move: how the value is read from an object and written back. Up to four numbers.</summary>
internal sealed class TweenTarget<T>(Func<T, Vector4> read, Action<T, Vector4> write) : TweenTarget where T : class
{
    /// <summary>
    /// The cast throws when kind and target don't match; TweenRun.Advance logs that and ends the
    /// tween.
    /// </summary>
    public override Vector4 Read(object target) => read((T)target);

    public override void Write(object target, Vector4 value) => write((T)target, value);
}

internal abstract class TweenTarget
{
    public static readonly TweenTarget Position = new TweenTarget<SceneObject>(
        static o => new(o.LocalPosition, 0), static (o, v) => o.LocalPosition = v.AsVector3());

    public static readonly TweenTarget X = new TweenTarget<SceneObject>(
        static o => new(o.LocalPosition.X), static (o, v) => o.LocalPosition = o.LocalPosition with { X = v.X });

    /// <summary>
    /// A single number fills all four parts, so Y too is taken from v.X: halfway from 10 to 20, v.X
    /// is 15. X and Z are read afresh at each write, which lets MoveX and MoveY run together.
    /// </summary>
    public static readonly TweenTarget Y = new TweenTarget<SceneObject>(
        static o => new(o.LocalPosition.Y), static (o, v) => o.LocalPosition = o.LocalPosition with { Y = v.X });

    public static readonly TweenTarget WorldPosition = new TweenTarget<SceneObject>(
        static o => new(o.Position, 0), static (o, v) => o.Position = v.AsVector3());

    public static readonly TweenTarget Scale = new TweenTarget<SceneObject>(
        static o => new(o.LocalScale, 0), static (o, v) => o.LocalScale = v.AsVector3());

    public static readonly TweenTarget Angle = new TweenTarget<SceneObject>(
        static o => new(o.LocalAngle), static (o, v) => o.LocalAngle = v.X);

    public static readonly TweenTarget Alpha = new TweenTarget<IFaded>(
        static o => new(o.Alpha), static (o, v) => o.Alpha = v.X);

    public static readonly TweenTarget AnchoredPosition = new TweenTarget<Area>(
        static a => new(a.AnchoredPosition, 0, 0), static (a, v) => a.AnchoredPosition = new(v.X, v.Y));

    public static readonly TweenTarget Color = new TweenTarget<Graphic>(
        static g => g.Color.ToVector(), static (g, v) => g.Color = Engine.Color.FromVector(v));

    public static readonly TweenTarget HalfHeight = new TweenTarget<Camera>(
        static c => new(c.HalfHeight), static (c, v) => c.HalfHeight = v.X);

    /// <summary>Any number, handed to a callback; it starts at the value given.</summary>
    public static readonly TweenTarget Callback = new TweenTarget<Action<float>>(static _ => default, static (step, v) => step(v.X));

    /// <summary>
    /// Also stands in as the target object of delays without an owner and of finished runs.
    /// </summary>
    public static readonly TweenTarget Nothing = new TweenTarget<object>(static _ => default, static (_, _) => { });

    public abstract Vector4 Read(object target);

    public abstract void Write(object target, Vector4 value);
}
