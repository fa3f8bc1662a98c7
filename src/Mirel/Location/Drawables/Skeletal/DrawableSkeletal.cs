using Kernova.Isometry;

namespace Mirel.Location.Drawables;

/// <summary>
/// An object that a skeleton shows. The first tile of each state says which animation plays, how it is placed and turned, and
/// in which skin.
/// </summary>
public abstract class DrawableSkeletal : DrawableMeasuredByCollider
{
    private AnimationsNamesCollection? _animStateNames;
    private bool _isAnimationStarted;

    /// <summary>Carries the skeleton; null before it is loaded.</summary>
    [AlwaysAlive]
    protected SceneObject? AnimationObject { get => field.Alive(); set; }

    private AnimationsNamesCollection AnimStateNames =>
        _animStateNames ??= new AnimationsNamesCollection(Visual.StateList.Select(static state => state.Id ?? ""));

    public override bool TrySetRoleState(CharacterAnimation animation, DirectionEnum direction)
    {
        if (AnimStateNames.GetStateNameForAnimation(animation, direction) is not { } state || !SetState(state.Name, instant: true))
            return false;
        SetFlip(state.FlipX);
        return true;
    }

    public override float GetAnimationLength(CharacterAnimation animation) =>
        AnimStateNames.GetStateNameForAnimation(animation, DirectionEnum.LowerLeft) is { } state && GetFrameByStateName(state.Name) is { } frame
            ? GetLength(GetFrameName(frame))
            : 0;

    public override void SetFlip(bool flip)
    {
        base.SetFlip(flip);
        Turn();
    }

    public override void SetScale(float scale)
    {
        base.SetScale(scale);
        Turn();
    }

    public override bool SetState(string name, bool instant) => GetFrameByStateName(name) is { } frame && SetFrame(frame, instant);

    /// <summary>A number beyond the last state shows the first.</summary>
    public override bool SetFrame(int frame, bool instant) => ShowState(frame > Visual.StateList.Count ? 0 : frame - 1);

    public override string GetFrameName(int frame) => GetTile(frame - 1)?.Tile ?? "";

    /// <summary>In seconds; 0 for an unknown one.</summary>
    protected abstract float GetLength(string animation);

    /// <returns>False when there is no such animation.</returns>
    protected abstract bool Play(TokenDrawableTile tile);

    /// <summary>The skeleton has just been loaded: it shows what was asked for meanwhile.</summary>
    protected void ShowInitialState()
    {
        if (CurrentDirection is null || !TrySetRoleState(CharacterAnimation.idle, GetAxisDirection(CurrentDirection)))
            ShowState(CurrentStateIndex);
    }

    private bool ShowState(int index)
    {
        if (index == CurrentStateIndex && _isAnimationStarted)
            return true;
        CurrentStateIndex = index;
        if (AnimationObject is not { } shown)
            return true;
        if (GetTile(index) is not { } tile)
            return false;
        shown.LocalPosition = new Vector3(tile.X, tile.Y - Iso.CellY * 0.5f, 0);
        Turn();
        return _isAnimationStarted = Play(tile);
    }

    private void Turn()
    {
        if (AnimationObject is not { } shown)
            return;
        var tile = GetTile(CurrentStateIndex);
        shown.LocalScale = new Vector3((tile?.Fx ?? false) == Flip ? Scale : -Scale, tile is { Fy: true } ? -Scale : Scale, Scale);
    }

    private TokenDrawableTile? GetTile(int index) => Visual.GetStateForIndex(index)?.FrameList.FirstOrDefault();
}
