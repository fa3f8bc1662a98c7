namespace Mirel.Location;

/// <summary>Where the camera has to go, one place after another, and whom it follows.</summary>
public sealed partial class CameraController
{
    /// <summary>The way is nearly over after this part of the time that was asked for.</summary>
    private const float SmoothingPart = 0.2f;

    /// <summary>What lies farther from the middle may be hidden by the buttons. A part of the way to the edge of the view.</summary>
    private const float FreePart = 0.6f;

    private const float BesideWindowSeconds = 0.4f;

    private readonly List<CameraMovingParams> _movementQueue = [];
    private LocationObject? _cameraFocusObject;

    /// <summary>Where the view was before it made room for a window.</summary>
    private Vector2? _placeBeforeWindow;

    public bool HasMovementTarget => _movementQueue.Count > 0;

    public bool IsCameraOnPos(Vector2 pos) => _cameraPos.IsApproximatelyEqual(pos, _cameraPos.Current);

    /// <param name="allowInteraction">The player and later moves may end it.</param>
    /// <param name="seconds">Not above 0 for the usual time.</param>
    public void MoveCameraTo(Vector2 pos, bool allowInteraction, Action? onFinished = null, float seconds = 0)
    {
        if (_cameraFocusObject is not null)
        {
            onFinished?.Invoke();
            return;
        }
        _cameraPos.Timeout = (seconds > 0 ? seconds : _params.MoveByScriptTimeInSeconds) * SmoothingPart;
        if (_movementQueue is [var head, ..])
        {
            if (allowInteraction && head.allowInteraction)
            {
                head.Redirect(pos, onFinished);
                return;
            }
            FinishCurrentMovement(moveCameraToPos: false);
        }
        _movementQueue.Add(new CameraMovingParams(pos, allowInteraction, onFinished));
    }

    /// <summary>Shows a place, whatever the player does.</summary>
    /// <param name="zoom">0 for none.</param>
    /// <param name="seconds">Below 0 for the usual time.</param>
    public void ShowPosition(Vector2 pos, float zoom, float speedMultiplier, float seconds, Action? onShown)
    {
        SetCameraFocusObject(null);
        CameraMovingParams[] replaced = HasMovementTarget ? [.. _movementQueue] : [];
        ResetCameraMoving();
        MoveCameraTo(pos, allowInteraction: false, onShown, (seconds < 0 ? _params.MoveByScriptTimeInSeconds : seconds) / speedMultiplier);
        _cameraSize.Timeout = _cameraPos.Timeout;
        if (zoom > 0)
            _cameraSize.Target = Math.Clamp(zoom, _params.SceneSizeMin, _params.OrthoSizeMax);
        // A scene that waits for one of them goes on, and may show something else.
        foreach (var move in replaced)
            move.OnFinish();
    }

    /// <summary>Shows a thing with which the player will go on: the view rests where it may stay then.</summary>
    /// <param name="seconds">Below 0 for the usual time.</param>
    public void ShowThing(Vector2 pos, float seconds = -1) =>
        ShowPosition(_cameraPos.ClampToRange(pos), zoom: 0, speedMultiplier: 1, seconds, onShown: null);

    /// <summary>Shows a thing in what a window leaves free.</summary>
    /// <param name="free">How far that reaches from the lower left corner, as parts of the screen.</param>
    public void ShowBesideWindow(Vector2 pos, Vector2 free)
    {
        var before = _placeBeforeWindow ?? Position;
        ShowPosition(pos + GetCameraVisibilityOffset(1) * (Vector2.One - free), zoom: 0, speedMultiplier: 1, BesideWindowSeconds, onShown: null);
        _placeBeforeWindow = before;
    }

    /// <summary>The window goes, and nobody else has shown anything meanwhile.</summary>
    public void ReturnFromWindow()
    {
        if (_placeBeforeWindow is { } before)
            ShowPosition(before, zoom: 0, speedMultiplier: 1, BesideWindowSeconds, onShown: null);
    }

    /// <summary>As far as the view reaches.</summary>
    public void ReturnToAvatar()
    {
        if (ReturnToAvatarLock.IsLocked || LocationController.Current?.Avatar.GetAvatarObject() is not { SceneObject: { } avatar })
            return;
        var pos = _cameraPos.ClampToRange(avatar.Position.AsVector2());
        if (IsCameraOnPos(pos))
            return;
        _movementQueue.RemoveAll(static move => move.allowInteraction);
        MoveCameraTo(pos, allowInteraction: true);
    }

    /// <summary>Returns to an avatar that the player would have to look for.</summary>
    public void FindAvatar()
    {
        if (LocationController.Current?.Avatar.GetAvatarObject() is { SceneObject: { } avatar }
            && !Rect.Around(Position, GetCameraVisibilityOffset(2 * FreePart)).Contains(avatar.Position.AsVector2()))
            ReturnToAvatar();
    }

    /// <summary>Follows an object; null for none.</summary>
    public void SetCameraFocusObject(LocationObject? obj)
    {
        if (_cameraFocusObject == obj)
            return;
        _cameraFocusObject = obj;
        FinishAllMovements();
    }

    public void RemoveFocusObject(LocationObject obj)
    {
        if (_cameraFocusObject?.Identifier == obj.Identifier)
            SetCameraFocusObject(null);
    }

    /// <summary>Forgets where it had to go. Nobody is told.</summary>
    public void ResetCameraMoving()
    {
        _movementQueue.Clear();
        _placeBeforeWindow = null;
        _cameraPos.Finish(executeCallback: false);
    }

    public void SetCameraPositionImmediately(Vector2 pos)
    {
        _cameraPos.FinishAt(pos);
        SetCameraPositionInternal(pos, orthoSize: 0, force: false);
    }

    public void ResetCameraPosition()
    {
        SetCameraPositionInternal(Vector2.Zero, orthoSize: 0, force: false);
        _cameraPos.FinishAt(Vector2.Zero);
    }

    private void UpdateMovementQueue()
    {
        if (_movementQueue is not [var head, ..])
            return;
        if (IsCameraOnPos(head.pos))
            FinishCurrentMovement(moveCameraToPos: true);
        else if (head.allowInteraction && Time.Now <= _lastSwipeTime + _params.SwipeTimeout)
            FinishCurrentMovement(moveCameraToPos: false);
        else
            _cameraPos.Target = head.pos;
    }

    private void FinishReachedMovement()
    {
        if (HasMovementTarget)
            FinishCurrentMovement(moveCameraToPos: true);
    }

    private void FinishCurrentMovement(bool moveCameraToPos)
    {
        var head = _movementQueue[0];
        _movementQueue.RemoveAt(0);
        if (moveCameraToPos)
            SetCameraPositionInternal(head.pos, orthoSize: 0, force: false);
        head.OnFinish();
    }

    private void FinishAllMovements(bool standStill = false)
    {
        CameraMovingParams[] moves = HasMovementTarget ? [.. _movementQueue] : [];
        _movementQueue.Clear();
        if (standStill)
            StandStill();
        // Whoever is told may ask for another move: that one stays.
        foreach (var move in moves)
            move.OnFinish();
    }
}
