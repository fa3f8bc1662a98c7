namespace UI;

/// <summary>Lets its object bounce when told. While one impulse lasts, others change nothing.</summary>
public sealed class UIScaleBounce : Component
{
    private const float IMPULSE_DURATION = 0.13f;
    private const float MAX_SCALE = 1.1f;

    private float _impulseTime;
    private float _bounceValue;

    public void Impulse()
    {
        if (_impulseTime <= 0)
            _impulseTime = IMPULSE_DURATION;
    }

    protected override void OnFrame()
    {
        float step = Time.RealDelta / IMPULSE_DURATION;
        if (_impulseTime > 0)
        {
            _impulseTime = Math.Max(0, _impulseTime - Time.RealDelta);
            _bounceValue += step;
            if (_bounceValue > 1)
                (_bounceValue, _impulseTime) = (1, 0);
        }
        else if (_bounceValue > 0)
        {
            _bounceValue = Math.Max(0, _bounceValue - step);
        }
        else
        {
            return;
        }
        Owner.LocalScale = new Vector3(1 + (MAX_SCALE - 1) * _bounceValue);
    }
}
