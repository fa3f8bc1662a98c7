namespace Match3.ECS.View;

/// <summary>Looks in its direction. Every other turn it closes and is stone itself.</summary>
public sealed class StoningEyeView : EntityView<ItemsEntity>
{
    private const string ANIM_STONED_IN = "stoned_in";
    private const string ANIM_STONED_IDLE = "stoned_idle";
    private const float DeactivateSoundDelay = 0.6f;

    private static readonly Dictionary<IntVector2, string> _animDirectedLook = new()
    {
        [IntVector2.Left] = "idle_left",
        [IntVector2.DownLeft] = "idle_left_down",
        [IntVector2.Down] = "idle_down",
        [IntVector2.DownRight] = "idle_right_down",
        [IntVector2.Right] = "idle_right",
        [IntVector2.UpRight] = "idle_right_up",
        [IntVector2.Up] = "idle_up",
        [IntVector2.UpLeft] = "idle_left_up",
    };

    [Authored] private Skeleton _skeleton;

    /// <summary>Shows also on the closed eye where it is going to look. Drawn on the right side.</summary>
    [Authored] private SceneObject _pointer;

    private string _currentAnimation = "";
    private bool _isStoned;

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        var direction = Entity!.stoningEye.Direction;
        _pointer.LocalAngle = MathF.Atan2(-direction.y, direction.x) * (180 / MathF.PI);
        _isStoned = Entity.hasStunned;
        Refresh();
    }

    protected override void OnCreated()
    {
        Configuration.ViewPrefabs.StoningCell.Alive()?.Copy(Owner);
        _skeleton.Completed += (_, _) => Refresh();
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component) => Refresh();

    protected override void OnEntityComponentReplaced(IEntity entity, int index, IComponent previous, IComponent current) => Refresh();

    protected override void OnEntityComponentRemoved(IEntity entity, int index, IComponent component) => Refresh();

    private void Refresh()
    {
        if (Entity is not { hasStoningEye: true } eye)
            return;
        if (eye.hasStunned)
        {
            Close();
            return;
        }
        if (_isStoned)
            BoardSounds.Play(M3SoundEnum.EyeActivate);
        _isStoned = false;
        Play(_animDirectedLook[eye.stoningEye.Direction], loop: true);
    }

    private void Close()
    {
        if (_isStoned)
        {
            if (_currentAnimation != ANIM_STONED_IN || _skeleton.PlaybackOf(0) is { HasEnded: true })
                Play(ANIM_STONED_IDLE, loop: true);
            return;
        }
        _isStoned = true;
        BoardSounds.Play(M3SoundEnum.EyeMove);
        Tween.Delay(DeactivateSoundDelay, Owner).Then(static () => BoardSounds.Play(M3SoundEnum.EyeDeactivate));
        Play(ANIM_STONED_IN, loop: false);
    }

    private void Play(string animation, bool loop)
    {
        if (_currentAnimation == animation)
            return;
        _currentAnimation = animation;
        _skeleton.Play(animation, loop);
    }
}

/// <summary>A cell that an eye looks at.</summary>
public sealed class StoningCellView : Component
{
    [Authored] private SceneObject _highlight;

    public void SetHighlightVisible(bool isVisible) => _highlight.Active = isVisible;
}
