namespace Mirel.Location;

/// <summary>What the player's fingers do with the camera.</summary>
public sealed partial class CameraController
{
    private const float UsualFrame = 1 / 60f;

    private double _lastSwipeTime = double.NegativeInfinity;

    /// <summary>A touch takes the camera over.</summary>
    /// <returns>False while it shows something that the player has to see.</returns>
    public bool TryStopMovingByTouch()
    {
        if (_movementQueue is [{ allowInteraction: false }, ..])
            return false;
        FinishAllMovements(standStill: true);
        return true;
    }

    /// <param name="translation">While it is in progress the way of the view in the world; at its end the finger's way in pixels during the last frame.</param>
    public void MoveCameraByTouch(Vector2 translation, bool isInProgress)
    {
        if (!TryStopMovingByTouch())
            return;
        SetSwipeTime();
        _cameraPos.Timeout = _params.MoveByTouchTime;
        if (isInProgress)
        {
            var dragged = _cameraPos.ClampToRangeWithOvershoot(_cameraPos.Current + translation);
            _cameraPos.Target = dragged;
            _cameraPos.Current = dragged;
        }
        else
        {
            Glide(translation);
        }
    }

    /// <param name="zoomDelta">By how much the fingers came closer, in pixels.</param>
    /// <param name="instant">They are still down.</param>
    public void ChangeZoom(float zoomDelta, bool instant)
    {
        if (LocationController.Current is null || ZoomLock.IsLocked)
            return;
        if (!instant)
        {
            _cameraSize.Timeout = _params.MoveByTouchTime;
            _cameraSize.Target = _cameraSize.ClampToRange(_cameraSize.Target + zoomDelta);
        }
        else if (zoomDelta != 0)
        {
            _cameraSize.InstantTo(_cameraSize.ClampToRangeWithOvershoot(_cameraSize.Target + zoomDelta));
            SetZoomInstant(_cameraSize.Current, ignoreRestrictions: true);
        }
    }

    public void SetSwipeTime() => _lastSwipeTime = Time.Now;

    public void ClearSwipeTime() => _lastSwipeTime = double.NegativeInfinity;

    /// <summary>A finger holds a gliding view, unless it is on its way back from beyond the borders.</summary>
    private void StandStill()
    {
        if (_cameraPos.ClampToRange(_cameraPos.Current) != _cameraPos.Current)
            return;
        _cameraPos.InstantTo(_cameraPos.Current);
        _cameraPos.Finish(executeCallback: false);
    }

    /// <summary>The view goes on as fast as the finger has moved it, and comes to rest within its borders.</summary>
    private void Glide(Vector2 fingerStep)
    {
        var step = fingerStep * (-2 * Camera.HalfHeight / Camera.PixelSize.Y);
        _cameraPos.Target = _cameraPos.ClampToRange(_cameraPos.Current);
        _cameraPos.AddInertia(step);
        if (step.Length() > _params.MoveInertiaThreshold)
            _cameraPos.Speed = step / UsualFrame;
    }
}
