using Kernova.Utils.Math;
using Newtonsoft.Json.Linq;

namespace Mirel.Location.Drawables;

/// <summary>
/// How an object of a location looks. The object says in which state it is; the drawable turns that into pictures, and
/// tells the rest of the location how much room they take. Frames are counted from 1.
/// </summary>
public abstract class DrawableBase : RootObject
{
    private Collider? _describedCollider;

    /// <summary>Mirrored from left to right.</summary>
    public bool Flip { get; private set; }

    public LayerEnum Layer { get; private set; }

    public float Scale { get; private set; } = 1;

    /// <summary>The cell step that it looked along last.</summary>
    public Vector2IntSys? CurrentDirection { get; protected set; }

    /// <summary>Its pictures are being loaded.</summary>
    public bool IsPreparingInProgress { get; protected set; }

    /// <summary>What the shown pictures cover in the world, down to its place; empty for drawables that don't measure themselves.</summary>
    public virtual Rect CurrentBounds => default;

    /// <summary>The same without its place: a hole in a roof lies high above that.</summary>
    public virtual Rect PictureBounds => default;

    public abstract JConfigVisualBase Visual { get; }

    public Vector3 ScaleTransform => new(Flip ? -Scale : Scale, Scale, Scale);

    public float ZDepth => Visual.ZDepth == 0 ? 1 : Visual.ZDepth;

    public float ZShift => Visual.ZShift;

    public bool IsCharacterBehaviour => Visual.AnimationBehaviour == AnimationBehaviourType.Character;

    /// <summary>From 0.</summary>
    protected int CurrentStateIndex { get; set; }

    /// <summary>Where a figure looks that makes this step.</summary>
    public static DirectionEnum GetAxisDirection(Vector2IntSys? step) => step switch
    {
        { Y: > 0 } => DirectionEnum.UpperRight,
        { X: < 0 } => DirectionEnum.LowerRight,
        { X: > 0 } => DirectionEnum.UpperLeft,
        _ => DirectionEnum.LowerLeft,
    };

    /// <summary>Called once, right after the component has been added.</summary>
    public void Init(JToken visual, Vector2IntSys position, bool flip, LayerEnum layer)
    {
        Layer = layer;
        InitInternal(visual);
        Owner.LocalPosition = ObjectsZSorter.GetLocWorldCoord(layer, position);
        SetFlip(flip);
    }

    /// <summary>Makes the object tappable, as its record describes.</summary>
    public virtual void GenerateCollider() =>
        _describedCollider = ColliderBuilder.GenerateColliderByParameters(Visual.ColliderParameters, Flip, Owner);

    public virtual void EnableCollider(bool isEnabled) { }

    /// <summary>Starts to load what is too heavy to load at once.</summary>
    public abstract void PrepareToStart();

    /// <param name="step">The step to look along; null for the last one.</param>
    /// <returns>False when the drawable has no such animation.</returns>
    public virtual bool TrySetRoleState(CharacterAnimation animation, Vector2IntSys? step)
    {
        if (!IsCharacterBehaviour)
            return false;
        SetDirection(step);
        return TrySetRoleState(animation, GetAxisDirection(CurrentDirection));
    }

    public virtual bool TrySetRoleState(CharacterAnimation animation, DirectionEnum direction) => false;

    /// <summary>In seconds; 0 when unknown.</summary>
    public virtual float GetAnimationLength(CharacterAnimation animation) => 0;

    /// <summary>The shown state has a rim that tells that the object can be used.</summary>
    public virtual bool HaveOutlineHighlight() => false;

    public virtual void SetOutlineHighlight(float alpha) { }

    public virtual bool HaveGlowHighlight() => false;

    public virtual void SetGlowHighlight(float alpha) { }

    /// <summary>Fades the whole object.</summary>
    public virtual void TransitAlpha(float alpha, float duration) { }

    public virtual void SetFlip(bool flip)
    {
        if (flip != Flip && _describedCollider.Alive() is { } collider)
            ColliderBuilder.Mirror(collider);
        Flip = flip;
    }

    public virtual void SetScale(float scale) => Scale = scale;

    /// <summary>What is seen of it leans over, in degrees.</summary>
    public virtual void Tilt(float angle) => Owner.LocalAngle = angle;

    /// <summary>What is seen of it becomes so much wider and higher.</summary>
    public virtual void Stretch(Vector2 size) => Owner.LocalScale = new Vector3(size, 1);

    /// <summary>Shows these parts and hides the others.</summary>
    public virtual void SetExtraVisuals(IReadOnlyList<string> names) { }

    /// <returns>False when there is no state of this name.</returns>
    public virtual bool SetState(string name, bool instant) => false;

    /// <returns>False when there is no such frame.</returns>
    public virtual bool SetFrame(int frame, bool instant) => false;

    /// <param name="animation">Name of a <see cref="CharacterAnimation"/>.</param>
    public virtual void Animate(string? animation)
    {
        if (!animation.IsFilled())
            return;
        if (Enum.TryParse(animation, out CharacterAnimation role) && Enum.IsDefined(role))
            Animate(role);
        else
            Log.Error(this, $"Can't start animation '{animation}' on object '{Owner.Name}'!");
    }

    public virtual void Animate(CharacterAnimation animation) => TrySetRoleState(animation, CurrentDirection);

    /// <summary>Begins to vanish.</summary>
    /// <returns>The seconds until it is gone.</returns>
    public virtual float StartDestroying() => 0;

    /// <summary>The name of what <see cref="SetFrame"/> shows for this number.</summary>
    public abstract string GetFrameName(int frame);

    /// <summary>How high it stands over its place, in whole pixels.</summary>
    public abstract int GetShadowHeight();

    /// <summary>The highest point in the world, or 0.</summary>
    public abstract float GetRenderersMaxY();

    /// <summary>How far its pictures reach over its place.</summary>
    public abstract float GetRenderersMaxHeight();

    /// <summary>How far to the right of its place the middle of its pictures is: a window hangs beside the cells of its wall.</summary>
    protected virtual float PicturesMiddle => 0;

    /// <summary>Null keeps the old direction.</summary>
    public void SetDirection(Vector2IntSys? step) => CurrentDirection = step ?? CurrentDirection;

    public int? GetFrameByStateName(string? name)
    {
        int index = name is null ? -1 : Visual.StateList.FindIndex(state => state.Id == name);
        return index < 0 ? null : index + 1;
    }

    /// <summary>Where speech bubbles point.</summary>
    public Vector2 GetBubblePosition()
    {
        var place = new Vector2(Owner.Position.X, Owner.Position.Y);
        if (Visual.GetStateForIndex(CurrentStateIndex)?.GetBubblePlaceholder() is { } placeholder && placeholder != Vector2.Zero)
            return place + placeholder;
        var offset = (Vector2)Visual.GetBubbleOffset();
        if (Visual is { BubbleOffsetType: OffsetTypeEnum.Absolute, BubbleOffset: not null })
            return place + offset;
        float top = GetRenderersMaxY();
        return new Vector2(place.X, top == 0 ? place.Y : top) + offset;
    }

    /// <summary>Where the tip icon stands, from the object's place.</summary>
    public Vector3 GetTipOffset() =>
        Visual.GetStateForIndex(CurrentStateIndex)?.GetTipPlaceholder() is { } placeholder && placeholder != Vector3.Zero
            ? placeholder
            : new Vector3(PicturesMiddle, GetRenderersMaxHeight(), 0);

    /// <summary>Reads the drawable's own record and builds what can be built at once.</summary>
    protected abstract void InitInternal(JToken visual);
}
