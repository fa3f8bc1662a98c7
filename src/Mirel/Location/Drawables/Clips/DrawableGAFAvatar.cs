using Kernova.Isometry;
using Newtonsoft.Json.Linq;

namespace Mirel.Location.Drawables;

/// <summary>A figure that walks: a clip for each thing it does and each direction.</summary>
public sealed class DrawableGAFAvatar : DrawableGAFBase
{
    private const string ANIMATOR_GO_NAME = "AvatarAnimator";

    private static readonly CharacterAnimation[] actionsThatPlayOnce = [CharacterAnimation.use, CharacterAnimation.cast];

    private readonly AvatarAnimationsCollection _loadedAnimations = new();
    private TokenCharacterAnimations? _animations;
    private CharacterAnimation _lastAction;
    private DirectionEnum _lastDirection = DirectionEnum.UpperLeft;
    private FigureClip? _activeClip;
    private bool _isAnimationsLoaded;

    /// <summary>It looks to the right.</summary>
    public bool CurrentDirectionFlip => _lastDirection is DirectionEnum.UpperRight or DirectionEnum.LowerRight;

    private SceneObject AvatarAnimator => field.Alive() ?? (field = new SceneObject(ANIMATOR_GO_NAME, Owner));

    [AlwaysAlive]
    private BoxCollider? Collider => field.Alive() ?? (field = Owner.GetInChildren<BoxCollider>(inactive: true));

    /// <summary>It keeps moving while the game's time stands still.</summary>
    public void SetAnimationsUseUnscaledTime(bool isUnscaled)
    {
        foreach (var clip in _loadedAnimations.All)
            clip.IgnoresTimeScale = isUnscaled;
    }

    public override void EnableCollider(bool isEnabled)
    {
        Collider?.Enabled = isEnabled;
    }

    public override void PrepareToStart()
    {
        if (IsPreparingInProgress)
            return;
        IsPreparingInProgress = true;
        Loom.QueueOnMainThread(Load());
    }

    /// <summary>Changes nothing while the same is shown already, nor where there is no such clip.</summary>
    public override bool TrySetRoleState(CharacterAnimation animation, DirectionEnum direction)
    {
        if (animation == CharacterAnimation.none || (animation, direction) == (_lastAction, _lastDirection))
            return true;
        if (!_isAnimationsLoaded)
            return false;
        if (_loadedAnimations.Get(animation, direction) is not { } clip)
            return true;
        // Who turns while walking does not change step.
        float phase = animation == _lastAction && clip.Loops ? _activeClip.Alive()?.Phase ?? 0 : 0;
        (_activeClip, _lastAction, _lastDirection) = (clip, animation, direction);
        clip.Play(phase);
        ShowClip(clip);
        return true;
    }

    public override float GetAnimationLength(CharacterAnimation animation) => _loadedAnimations.Get(animation, _lastDirection)?.Duration ?? 0;

    public override void SetFlip(bool flip)
    {
        if (flip == CurrentDirectionFlip)
            return;
        base.SetFlip(flip);
        TrySetRoleState(_lastAction, AvatarAnimationsCollection.GetMirrorDirection(_lastDirection));
    }

    public override void SetScale(float scale)
    {
        base.SetScale(scale);
        AvatarAnimator.LocalScale = new Vector3(scale);
    }

    /// <summary>Odd numbers show it from the front, even ones from behind.</summary>
    public override bool SetFrame(int frame, bool instant)
    {
        CharacterAnimation[] poses = [CharacterAnimation.idle, CharacterAnimation.walk, CharacterAnimation.use, CharacterAnimation.cast];
        if (frame >= 1 && frame <= poses.Length * 2)
            TrySetRoleState(poses[(frame - 1) / 2], Facing(isUpper: frame % 2 == 0));
        return true;
    }

    public override int GetShadowHeight() => Iso.CellY * 3;

    public override float GetRenderersMaxY() => _activeClip.Alive()?.Bounds.Max.Y ?? Owner.Position.Y + Iso.CellY * 2;

    protected override void InitInternal(JToken visual)
    {
        base.InitInternal(visual);
        try
        {
            _animations = new TokenCharacterAnimations(VisualAnimated.Animations ?? throw new FormatException("There are no animations."));
        }
        catch (Exception e)
        {
            Log.Exception(e, $"Error get avatar ({Owner.Name}) animations from visual!");
        }
    }

    protected override void OnDestroyed() => IsPreparingInProgress = false;

    private DirectionEnum Facing(bool isUpper) => (isUpper, CurrentDirectionFlip) switch
    {
        (true, true) => DirectionEnum.UpperRight,
        (true, false) => DirectionEnum.UpperLeft,
        (false, true) => DirectionEnum.LowerRight,
        _ => DirectionEnum.LowerLeft,
    };

    /// <summary>One clip after the other, so that no frame takes long.</summary>
    private IEnumerator<Wait> Load()
    {
        foreach (var action in _animations?.Animations ?? [])
        {
            foreach (var (direction, name) in action.Values)
            {
                if (!this.IsAlive())
                    yield break;
                bool isLoading = true;
                LoadClip(action.ActionName, direction, name, () => isLoading = false);
                yield return isLoading ? Wait.Until(() => !isLoading) : Wait.EndOfFrame;
            }
        }
        IsPreparingInProgress = false;
        if (!this.IsAlive() || _animations is null || _isAnimationsLoaded)
            yield break;
        _isAnimationsLoaded = true;
        TrySetRoleState(CharacterAnimation.idle, CurrentDirection is { } step ? GetAxisDirection(step) : Flip ? DirectionEnum.LowerLeft : DirectionEnum.LowerRight);
    }

    private void LoadClip(CharacterAnimation action, DirectionEnum direction, string name, Action whenDone)
    {
        var clip = FigureClip.Create(name, AvatarAnimator, loops: !actionsThatPlayOnce.Contains(action), material: null);
        clip.Owner.LocalPosition = ClipPosition;
        clip.Stopped += () => RestAfter(clip);
        clip.LoadClip(name, isLoaded =>
        {
            if (isLoaded && this.IsAlive())
                _loadedAnimations.Add(action, direction, clip);
            whenDone();
        });
    }

    /// <summary>Unless it does something else by now.</summary>
    private void RestAfter(FigureClip clip)
    {
        if (_activeClip == clip)
            TrySetRoleState(CharacterAnimation.idle, _lastDirection);
    }
}
