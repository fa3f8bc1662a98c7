namespace Mirel.Location;

/// <summary>Finds the avatar of a location.</summary>
public sealed class LocationAvatarController(LocationController location)
{
    private LocationObject? _avatarObject;

    public bool IsExists => GetAvatarObject() is not null;

    public LocationObject? GetAvatarObject()
    {
        if (_avatarObject is not { SceneObject: not null })
            _avatarObject = location.Objects.FirstOrDefault(static obj => obj.IsAvatar);
        return _avatarObject;
    }

    /// <summary>Stops the avatar, unless it is on a way that nothing may stop.</summary>
    public void AbortMovement()
    {
        if (GetAvatarObject()?.MoveController is { IsInterruptible: true } controller)
            controller.AbortMovement();
    }
}
