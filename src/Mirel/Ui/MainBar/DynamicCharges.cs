namespace Kernova.UI;

/// <summary>A number on its way to another one, with digits that swell meanwhile. Several counters can show the same one.</summary>
public sealed class DynamicCharges
{
    private const float _scaleMaxIncrement = 1.35f;
    private const float _scaleIncrement = 0.07f;
    private const float _scaleDecline = 1.8f;
    private const int MostSteps = 100;

    private int _startValue;
    private int _restChargeValue;
    private float _calculationTime;
    private float _leftCalculationTime;

    public event Action<int>? OnValueChanged;

    public event Action<float>? OnScaleChanged;

    public float CurrentScale { get; private set; } = 1;

    /// <summary>The one to show.</summary>
    public int CurrentValue { get; private set; }

    /// <summary>The one that it counts to.</summary>
    public int CurrentTotalValue => _startValue + _restChargeValue;

    public void SetValueImmediate(int value)
    {
        (_startValue, _restChargeValue, _leftCalculationTime) = (value, 0, 0);
        Show(value);
    }

    /// <param name="steps">More of them swell the digits more.</param>
    public void SetTargetValue(int value, int steps = 1)
    {
        (_startValue, _restChargeValue) = (CurrentValue, value - CurrentValue);
        _calculationTime = _leftCalculationTime = Math.Clamp(0.01f * MathF.Sqrt(Math.Abs(_restChargeValue)), 0.2f, 1.2f);
        float rest = MathF.Pow(1 - _scaleIncrement / (_scaleMaxIncrement - 1), Math.Clamp(steps, 1, MostSteps));
        Swell(_scaleMaxIncrement - (_scaleMaxIncrement - CurrentScale) * rest);
    }

    /// <summary>Its owner calls this in every frame.</summary>
    public void IterateCharge(float deltaTime)
    {
        if (CurrentScale > 1)
            Swell(Math.Max(1, CurrentScale - _scaleDecline * deltaTime));
        if (_leftCalculationTime <= 0)
            return;
        _leftCalculationTime -= deltaTime;
        if (_leftCalculationTime <= 0)
            SetValueImmediate(CurrentTotalValue);
        else
            Show(_startValue + (int)(_restChargeValue * (1 - _leftCalculationTime / _calculationTime)));
    }

    private void Show(int value)
    {
        if (value == CurrentValue)
            return;
        CurrentValue = value;
        OnValueChanged?.Invoke(value);
    }

    private void Swell(float scale)
    {
        CurrentScale = scale;
        OnScaleChanged?.Invoke(scale);
    }
}
