namespace UI;

/// <summary>
/// What is won shows when it lands on its counter. What never flies there, or gets lost on its way, shows after a while in
/// which nothing lies over the place.
/// </summary>
internal sealed class CounterCatchUp(DynamicCharges counter, Func<int> actual)
{
    private const float Patience = 2.5f;

    private float _waited;

    /// <summary>In every frame.</summary>
    /// <param name="isAwaited">Something is on its way.</param>
    public void Step(bool isAwaited)
    {
        int count = actual();
        if (counter.CurrentTotalValue == count || isAwaited || InterfaceController.Instance.HasActiveWindows)
        {
            _waited = 0;
            return;
        }
        _waited += Time.RealDelta;
        if (_waited >= Patience)
            counter.SetTargetValue(count);
    }
}
