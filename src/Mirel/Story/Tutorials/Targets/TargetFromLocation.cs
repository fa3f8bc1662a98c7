using Kernova.Isometry;
using Kernova.Utils.Math;

namespace Mirel.Tutorial;

/// <summary>Something in the place. An object is followed wherever it walks; when it goes, the next one like it takes its part.</summary>
public abstract class TargetFromLocation(RectSizeProvider sizeProvider, Vector2 centerOffset) : TargetRectProvider(sizeProvider, centerOffset)
{
    private readonly string? _place = ObjectScene.CurrentLocation?.Name;
    private LocationObject? _locationObject;
    private Vector2IntSys? _cellPosition;
    private bool _isReported;

    /// <summary>A window or a scene of the story lies over the place.</summary>
    public override bool IsOutOfReach => !InterfaceNeighbours.World.IsWorldInteractionEnabled || IsBeingUsed || IsElsewhere;

    public override bool IsElsewhere => _place is not null && ObjectScene.CurrentLocation is { } location && location.Name != _place;

    /// <summary>The player has understood.</summary>
    private bool IsBeingUsed => _locationObject is { IsDestroyed: false } thing
        && Location?.Avatar.GetAvatarObject()?.MoveController is AvatarMoveController walk && walk.IsAlreadyTargeted(thing);

    /// <summary>The place can be seen: it is loaded, and no level lies over it.</summary>
    [AlwaysAlive]
    private static LocationController? Location => ObjectScene.CurrentLocation is { Owner.ActiveInTree: true } location ? location : null;

    public override Rect? GetViewportRect()
    {
        if (!ObjectScene.IsLocationActive() && !ObjectScene.IsSceneLoading)
            ReportOnce(null);
        if (Location is not { } location || Camera.Main.Alive() is not { } camera)
            return null;
        if (_locationObject is null or { IsDestroyed: true } || _locationObject.Location != location)
            _locationObject = Find(location);
        _cellPosition = GetCell(_locationObject);
        if (_cellPosition is null)
        {
            ReportOnce(location);
            return null;
        }
        var (center, size) = Measure(_locationObject, _cellPosition);
        return WorldToViewport(camera, Rect.Around(center + CenterOffset, SizeProvider.GetWorldSize(size, camera)));
    }

    public override void FocusCamera(bool focus, Vector2 offset)
    {
        if (CameraController.Instance is not { } camera)
            return;
        if (!focus)
        {
            // Also while a level lies over the place.
            ObjectScene.CurrentLocation?.Interactor.Guided = null;
            LocationNeighbours.Energy.Update();
            camera.ReturnToAvatarLock.Unlock(this);
            return;
        }
        if (Location is null || _cellPosition is null)
            return;
        camera.ReturnToAvatarLock.Lock(this);
        camera.ClearSwipeTime();
        camera.MoveCameraTo(Iso.FromLocationToWorld(_cellPosition) + offset, allowInteraction: true, onFinished: null, seconds: -1);
        if (_locationObject is { IsDestroyed: false })
        {
            Location.Interactor.Guided = _locationObject;
            LocationNeighbours.Bubbles.ShowPrice(_locationObject);
        }
    }

    public override void OnHighlightedZoneClick()
    {
        if (Location is { } location && _locationObject is { IsDestroyed: false, SceneObject: { } view })
            location.Interactor.TryInteractWith(_locationObject, view.Position);
    }

    protected abstract LocationObject? Find(LocationController location);

    protected virtual Vector2IntSys? GetCell(LocationObject? obj) => obj?.Position;

    /// <summary>What is logged when there is no such thing; null where that is no fault.</summary>
    /// <param name="location">Null when there is not even a place.</param>
    protected abstract string? GetLostMessage(LocationController? location);

    /// <summary>The zone that can be tapped; a bare cell has its own.</summary>
    private static (Vector2 Center, Vector2 Size) Measure(LocationObject? obj, Vector2IntSys cell) =>
        obj is { IsDestroyed: false } && obj.FindTouchZone() is { } zone
            ? (zone.Center, zone.Size)
            : (Iso.FromLocationToWorld(cell), new Vector2(Iso.CellX, Iso.CellY));

    private void ReportOnce(LocationController? location)
    {
        if (_isReported || GetLostMessage(location) is not { } message)
            return;
        _isReported = true;
        Log.Error(this, message);
    }
}

public sealed class TargetFromObjectName(string objectName, RectSizeProvider sizeProvider, Vector2 centerOffset)
    : TargetFromLocation(sizeProvider, centerOffset)
{
    protected override LocationObject? Find(LocationController location) => location.Avatar.GetAvatarObject() is { } avatar
        ? location.Objects.FindClosestByName(objectName, avatar.Position)
        : location.Objects.FindByName(objectName);

    protected override string? GetLostMessage(LocationController? location) =>
        location is null ? $"Trying to find a location object by obj {objectName} while location is not loaded!" : null;
}

public sealed class TargetFromLocationTag(string tag, RectSizeProvider sizeProvider, Vector2 centerOffset) : TargetFromLocation(sizeProvider, centerOffset)
{
    protected override LocationObject? Find(LocationController location) =>
        location.Avatar.GetAvatarObject() is { } avatar ? location.Objects.FindClosestByTag(tag, avatar.Position) : null;

    protected override string GetLostMessage(LocationController? location) => location is null
        ? $"Trying to find a location object by tag {tag} while location is not loaded!"
        : $"LocationObject with tag {tag} not found on location {location.Name}";
}

public sealed class TargetFromLocationTile(Vector2IntSys tile, RectSizeProvider sizeProvider, Vector2 centerOffset)
    : TargetFromLocation(sizeProvider, centerOffset)
{
    /// <summary>What stands there, not the floor.</summary>
    protected override LocationObject? Find(LocationController location)
    {
        foreach (var obj in location.Objects)
        {
            if (obj.Layer == LayerEnum.OBJECTS && obj.Position == tile)
                return obj;
        }
        return null;
    }

    protected override Vector2IntSys GetCell(LocationObject? obj) => tile;

    protected override string? GetLostMessage(LocationController? location) =>
        location is null ? $"Trying to find location tile {tile} while location is not active!" : null;
}
