using Mirel.Scripting;

namespace Events;

/// <summary>Raises the event of a condition that asks for a moment, once it has come.</summary>
public sealed class EventWithTimer
{
    private readonly TokenActivationEvent _evt;
    private readonly Timer _timer;

    public EventWithTimer(TokenActivationEvent evt)
    {
        _evt = evt;
        _timer = new Timer(CompleteTimer);
        UpdateTimer();
    }

    public static bool IsSupportEvent(string? evt) => evt is nameof(EventEnum.GameTimeParam) or nameof(EventEnum.GameTimeSinceParam);

    public string? GetEventItem() => _evt.Item;

    /// <summary>For a moment that has passed there is no timer: the condition holds already.</summary>
    public void UpdateTimer()
    {
        TerminateTimer();
        if (!GameTimeParamChangeEventStrategy.HasMoment(_evt))
            return;
        int seconds = GetTargetTime() - SynchronousDateTime.UtcNowTimeStamp;
        // "More" does not hold yet in the second of the moment itself.
        if (_evt.Operator is nameof(OperatorEnum.more))
            seconds++;
        if (seconds > 0)
            _timer.FireAfter(seconds, repeatable: false);
    }

    /// <summary>In Unix seconds.</summary>
    public int GetTargetTime() =>
        _evt.Event is nameof(EventEnum.GameTimeParam) ? _evt.Value : GameTimeSinceParamChangeEventStrategy.GetMomentAfter(_evt, _evt.Value);

    public void CompleteTimer() => SignalsContext.Dispatch(_evt.Event, _evt.Item);

    public void TerminateTimer() => _timer.Terminate();
}
