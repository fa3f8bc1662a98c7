namespace Mirel.Location.Drawables;

/// <summary>An object with a clip for each of its frames.</summary>
public sealed class DrawableGAFAssembly : DrawableGAFBase
{
    private readonly List<FigureClip> _animationFrames = [];
    private bool _hasColliders;

    public IReadOnlyList<FigureClip> AnimationFrames => _animationFrames;

    /// <summary>The whole object has one collider, or each clip its own, which it gets when it is made.</summary>
    public override void GenerateCollider()
    {
        if (Visual.ColliderParameters.GetColliderType() != ColliderType.Null)
            base.GenerateCollider();
        else
            _hasColliders = true;
    }

    public override void PrepareToStart()
    {
        if (_animationFrames.Count > 0)
            return;
        for (int i = 0; i < VisualAnimated.AnimsList.Count; i++)
            CreateClip(i);
    }

    /// <summary>Standing and walking, seen from the front and from behind.</summary>
    public override bool TrySetRoleState(CharacterAnimation animation, DirectionEnum direction)
    {
        int frame = 1 + (animation == CharacterAnimation.walk ? 2 : 0) + (direction is DirectionEnum.UpperLeft or DirectionEnum.UpperRight ? 1 : 0);
        SetFrame(frame, instant: true);
        SetFlip(direction is DirectionEnum.UpperRight or DirectionEnum.LowerRight);
        return true;
    }

    /// <summary>A number beyond the last clip shows the first.</summary>
    public override bool SetFrame(int frame, bool instant)
    {
        int index = frame > VisualAnimated.AnimsList.Count ? 0 : frame - 1;
        if (index == CurrentStateIndex)
            return true;
        CurrentStateIndex = index;
        ActivateClip(_animationFrames.ElementAtOrDefault(index));
        return true;
    }

    public override void SetFlip(bool flip)
    {
        base.SetFlip(flip);
        PlaceClips();
    }

    public override void SetScale(float scale)
    {
        base.SetScale(scale);
        PlaceClips();
    }

    private void CreateClip(int index)
    {
        string name = VisualAnimated.AnimsList[index];
        var clip = FigureClip.Create(name, Owner, loops: true, Light);
        (clip.Owner.LocalPosition, clip.Owner.LocalScale) = (ClipPosition, ScaleTransform);
        _animationFrames.Add(clip);
        if (_hasColliders && VisualAnimated.AnimsColliderParameters.ElementAtOrDefault(index) is { } collider)
            ColliderBuilder.GenerateColliderByParameters(collider, flip: false, clip.Owner);
        clip.LoadClip(name, isLoaded =>
        {
            if (isLoaded && this.IsAlive() && CurrentStateIndex == index)
                ActivateClip(clip);
        });
    }

    private void ActivateClip(FigureClip? clip)
    {
        if (clip is { IsLoaded: true })
            clip.Play(0);
        ShowClip(clip is { IsLoaded: true } ? clip : null);
    }

    private void PlaceClips()
    {
        foreach (var clip in _animationFrames)
            clip.Owner.LocalScale = ScaleTransform;
    }
}
