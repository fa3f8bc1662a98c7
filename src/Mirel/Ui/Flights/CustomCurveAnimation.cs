/*
 * Moves its object from a start to a destination, adding the height of a curve to the straight
 * line between them. Init fixes the start and resets the state; from then on each frame calls Fly
 * until the progress is complete. The frame after that calls Arrive, so the object is seen at its
 * end before the callback runs.
 */
namespace Kernova.UI;

/// <summary>Flies its object in an arc to a destination, which may move meanwhile. Runs on real time.</summary>
public sealed class CustomCurveAnimation : Component
{
    private Vector2 _startPos;
    private Vector2 _destination;
    private float _randomFactor = 1;
    private float _time;
    private float _timeVal;
    private bool _isOver;
    private bool _isFlying;
    private Action<int>? _onArrive;
    private int _itemIndex;

    public CustomCurveAnimationSettings.AnimationData CurrentSettings { get; private set; }

    /// <param name="index">Handed to the callback on arrival.</param>
    public void Init(CustomCurveAnimationSettings.AnimationData settings, int index = 0, Action<int>? callback = null)
    {
        (CurrentSettings, _itemIndex, _onArrive) = (settings, index, callback);
        (_time, _timeVal, _isOver, _isFlying) = (0, 0, false, true);
        if (settings.Launcher.Alive() is { } launcher)
        {
            Owner.SetParent(launcher);
            Owner.LocalPosition = Vector3.Zero;
        }
        // Read after the launcher has placed the object. Without a living destination both ends
        // stay equal, and only the arc moves it.
        _startPos = _destination = Owner.Position.AsVector2();
        ApplyScale();
        // With a Noize of 0.2 the factor lies between 0.8 and 1.2, drawn once for the flight.
        _randomFactor = settings.Noize > 0 ? 1 + settings.Noize * (2 * Random.Shared.NextSingle() - 1) : 1;
        if (settings.ParentIsDestination && settings.Destination.Alive() is { } destination)
            Owner.SetParent(destination, keepWorld: true);
    }

    /// <summary>Flies once more from where the last flight began.</summary>
    public void Reapeat(CustomCurveAnimationSettings.AnimationData settings)
    {
        // Init takes the present position as the start unless a launcher sets another.
        Owner.Position = new Vector3(_startPos, 0);
        Init(settings, _itemIndex, _onArrive);
    }

    protected override void OnFrame()
    {
        if (!_isFlying)
            return;
        if (_isOver)
            Arrive();
        else
            Fly();
    }

    private void Fly()
    {
        _time += Time.RealDelta;
        var settings = CurrentSettings;
        // A FlyTime of 0 gives 1 at once and avoids the division.
        float progress = _time < settings.FlyTime ? _time / settings.FlyTime : 1;
        _timeVal = settings.TimeCurve is { HasKeys: true } bend ? bend.At(progress) : progress;
        // A time curve that ends short of 1 must not keep the flight in the air.
        _isOver = _timeVal == 1 || progress == 1;
        // If the destination dies on the way, the flight goes on to its last known place.
        if (settings.Destination.Alive() is { } destination)
            _destination = destination.Position.AsVector2();
        var place = Vector2.Lerp(_startPos, _destination, Math.Clamp(_timeVal, 0, 1));
        place.Y += settings.FlyHeigth * _randomFactor * (settings.MoveCurve?.At(_timeVal) ?? 0);
        Owner.Position = new Vector3(place, 0);
        if (settings.RotationSpeed > 0)
            Owner.LocalAngle += settings.RotationSpeed;
        ApplyScale();
    }

    private void Arrive()
    {
        // Cleared before the callback: one that calls Init sets it again, and the object is then
        // not destroyed below.
        _isFlying = false;
        var settings = CurrentSettings;
        Once.Tell(ref _onArrive, _itemIndex);
        if (settings.DestroyOnComplete && !_isFlying)
            Owner.Destroy();
    }

    private void ApplyScale()
    {
        if (CurrentSettings.ScaleCurve is { HasKeys: true } curve)
            Owner.LocalScale = new Vector3(curve.At(_timeVal));
    }
}
