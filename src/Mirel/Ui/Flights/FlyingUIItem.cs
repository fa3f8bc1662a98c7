/*
 * Moves its Owner along a quadratic curve from start to end, one fixed step at a time. Init sets
 * up a flight, held back while a start animation plays; OnFixedStep then calls Fly until the path
 * or the time is used up, and Arrive ends it. Arrival, StopFly, a new Init and the StartLocation
 * signal report through the one stored callback, with true for arrival and false for an
 * interruption.
 */
namespace Kernova.UI;

/// <summary>Flies its object along a bend over the interface, after a start animation if it has one. It ends when the player leaves for another place.</summary>
public sealed class FlyingUIItem : Component
{
    private const float Near = 0.01f;

    /// <summary>Shrinks on arrival.</summary>
    [Authored] private SceneObject? _lightTransform;

    /// <summary>How much of the path is covered over the time from 0 to 1; without keys it eases at both ends.</summary>
    [Authored] private Curve _movingTimeCurve = Curve.Empty;
    [Authored] private StateAnimator? _startAnimator;

    private Action<bool>? _action;
    private float _flyTime;
    private float _flyDuration;
    private float _coveredDistancePart;
    private float _rotSpeed;
    private float _currentAngle;
    private bool _animPlaying;
    private bool _isFlying;
    private Vector2 _startPoint;
    private Vector2 _midPoint;
    private Vector2 _endPoint;

    private static EventSignal StartLocation => SignalsContext.GetEventSignalByEvent(nameof(EventEnum.StartLocation));

    public enum FlyingItemAnimationType
    {
        None = 0,
        DropStar = 1,
        ScaleStar = 2,
    }

    /// <param name="endAction">Hears whether it has arrived.</param>
    /// <param name="rotationSpeed">In degrees a second.</param>
    public void Init(
        Vector2 start, Vector2 medium, Vector2 end, Action<bool>? endAction, float rotationSpeed, float duration,
        Curve? curve = null, FlyingItemAnimationType startAnimation = FlyingItemAnimationType.None)
    {
        // The old callback has to hear false before _action is overwritten below, or whoever
        // started the earlier flight would get no answer.
        InterruptPreviousFlyIfExist();
        Owner.Active = true;
        Owner.LocalRotation = Quaternion.Identity;
        (_startPoint, _midPoint, _endPoint) = (start, medium, end);
        (_action, _rotSpeed, _flyDuration) = (endAction, rotationSpeed, duration);
        (_currentAngle, _flyTime, _coveredDistancePart) = (0, 0, 0);
        // A curve given here also serves later flights that pass none.
        _movingTimeCurve = curve ?? _movingTimeCurve;
        (_isFlying, _animPlaying) = (true, false);
        if (startAnimation != FlyingItemAnimationType.None && _startAnimator.Alive() is { } animator)
            PlayStart(animator, startAnimation == FlyingItemAnimationType.ScaleStar ? "ScaleStarAnimation" : "DropStarAnimation");
    }

    public void InterruptPreviousFlyIfExist() => CallBack(hasArrived: false);

    public void StopFly()
    {
        _isFlying = _animPlaying = false;
        CallBack(hasArrived: false);
        Owner.Active = false;
    }

    protected override void OnCreated() => StartLocation.AddListener(OnStartLocation);

    protected override void OnDestroyed() => StartLocation.RemoveListener(OnStartLocation);

    protected override void OnFixedStep()
    {
        if (!_isFlying || _animPlaying)
            return;
        // A curve that ends short of 1 must not keep it in the air.
        if (Math.Abs(_coveredDistancePart) >= 1 - Near || (_flyTime > 0 && _flyTime >= _flyDuration))
            Arrive();
        else
            Fly();
    }

    private void Fly()
    {
        // OnFixedStep checks for arrival before it calls this, so even a flight with duration 0 is
        // drawn once, with x = 1, and arrives a step later.
        _flyTime += Time.FixedDelta;
        float x = _flyDuration > 0 ? _flyTime / _flyDuration : 1;
        // Without keys, x = 0, 0.25, 0.5 and 1 give about 0, 0.35, 0.5 and 1.
        float c = _coveredDistancePart = _movingTimeCurve.HasKeys
            ? _movingTimeCurve.At(x)
            : 4 * MathF.Pow(x - 0.5f, 3) + 0.5f - MathF.Sin(2 * MathF.PI * x) / 12;
        // The middle point only pulls: at c = 0.5 the three weights are 0.25, 0.5 and 0.25.
        Owner.Position = new Vector3((1 - c) * (1 - c) * _startPoint + 2 * (1 - c) * c * _midPoint + c * c * _endPoint, 0);
        if (Math.Abs(_rotSpeed) >= Near)
        {
            _currentAngle = (_currentAngle + Time.FixedDelta * _rotSpeed) % 360;
            Owner.Angles = new Vector3(0, 0, _currentAngle);
        }
        // Full size up to c = 0.9, half at 0.95, nothing at 1.
        _lightTransform.Alive()?.LocalScale = new Vector3(Math.Clamp((1 - c) * 10, 0, 1));
    }

    private void Arrive()
    {
        // Cleared before the callback, which may call Init for a next flight; the flag is then
        // true again and the object must stay active.
        _isFlying = false;
        CallBack(hasArrived: true);
        if (!_isFlying)
            Owner.Active = false;
    }

    private void PlayStart(StateAnimator animator, string animation)
    {
        // Fly does not run while _animPlaying is set, so the object is put at the start here, and
        // flight time counts only after the animation.
        Owner.Position = new Vector3(_startPoint, 0);
        _animPlaying = true;
        animator.SetTrigger(animation);
        Loom.DelayCall(() => _animPlaying = false, animator.LengthOf(animation));
    }

    private void CallBack(bool hasArrived) => Once.Tell(ref _action, hasArrived);

    private void OnStartLocation(string evt, string? item, string? location, int value) => StopFly();
}
