using Kernova.Utils.Math;
using Mirel.Location.Drawables;

namespace Mirel.Location;

/// <summary>Walks the avatar to what the player has tapped, and uses it there.</summary>
public sealed class AvatarMoveController(LocationObject avatar, TypeObject visualType) : AbstractMoveController(avatar, visualType)
{
    /// <summary>Seconds after which the avatar turns to its next order.</summary>
    private const float PauseAfterUse = 0.1f;

    private LocationObject? _targetObject;

    /// <summary>It stands at an object and uses it.</summary>
    public bool IsInteracting => !IsMoving && _targetObject is { State.IsInteractionInProgress: true };

    protected override bool Skippable => true;

    /// <summary>It is on its way to the object, or busy.</summary>
    public bool IsAlreadyTargeted(LocationObject obj) => _targetObject == obj || IsInteracting;

    /// <param name="path">Ends on the object; the avatar stops before it if it blocks.</param>
    public void MoveToObject(LocationObject obj, List<Vector2IntSys> path)
    {
        if (!IsInterruptible)
            return;
        _targetObject = obj;
        UseSpeedOfState();
        MoveByPath(new MovePath(path, IsInterruptible: true, IgnoreBlocked: false));
    }

    public override void AbortMovement()
    {
        base.AbortMovement();
        _targetObject = null;
    }

    public override void CleanUp()
    {
        base.CleanUp();
        _targetObject = null;
    }

    /// <summary>What the player wanted is forgotten.</summary>
    protected override void OnTargetSelected(MoveTarget target) => _targetObject = null;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        TryMoveCameraToAvatar();
    }

    protected override void OnCompletePathMove()
    {
        TryMoveCameraToAvatar();
        var (order, target) = (CurrentTarget, _targetObject);
        AnimateCharacter(GetAnimationFor(target), null);
        if (target is { IsInteractive: true })
            target.StartInteraction(() => OnInteractionComplete(order, target));
        else
            OnInteractionComplete(order, target);
    }

    private static CharacterAnimation GetAnimationFor(LocationObject? target)
    {
        if (target is not { IsInteractive: true })
            return CharacterAnimation.idle;
        DrawableOutlineController.ResetBlinking();
        var animation = target.State.GetInteractionAnimation();
        return animation != CharacterAnimation.none && target.State.IsEnoughNeededItems ? animation : CharacterAnimation.idle;
    }

    /// <param name="order">The one whose way has led here. Another may have begun since.</param>
    private void OnInteractionComplete(MoveTarget? order, LocationObject? target)
    {
        if (_targetObject == target)
            _targetObject = null;
        Tween.Delay(PauseAfterUse, MoveGameObject).Then(() =>
        {
            if (CurrentTarget == order)
                OnTargetGained();
        });
    }

    private void TryMoveCameraToAvatar()
    {
        if (CurrentTarget is null or { isCameraFocusedOnObject: true })
            CameraController.Instance?.ReturnToAvatar();
    }
}
