using Mirel.Location.Drawables;

namespace Mirel.Location;

/// <summary>Walks whatever is not the avatar.</summary>
public sealed class ObjectMoveController(LocationObject obj, TypeObject visualType) : AbstractMoveController(obj, visualType)
{
    private bool _cameraFocus;

    /// <summary>At once, even between two cells.</summary>
    public override void AbortMovement()
    {
        base.AbortMovement();
        if (!IsMoving)
            return;
        DropStep();
        OnCompletePathMove();
    }

    protected override void OnTargetSelected(MoveTarget target) => _cameraFocus = target.isCameraFocusedOnObject;

    protected override void MoveByPath(MovePath path)
    {
        if (_cameraFocus)
            CameraController.Instance?.SetCameraFocusObject(MoveObject);
        base.MoveByPath(path);
    }

    protected override void OnCompletePathMove()
    {
        AnimateCharacter(CharacterAnimation.idle, null);
        if (_cameraFocus)
            CameraController.Instance?.RemoveFocusObject(MoveObject);
        OnTargetGained();
    }
}
