using Mirel.Location.Config;

namespace Mirel.Location;

/// <summary>Leads out of a state after a time.</summary>
public sealed class StateModifierTimer(LocationObject obj, ObjectState state, TokenStateTimer timerToken) : IStateModifier
{
    public void Activate() => obj.TimerProcessor.Activate(timerToken, OnTimerFired);

    public void Clean() => obj.TimerProcessor.Clean();

    private void OnTimerFired()
    {
        if (!obj.IsDestroyed)
            state.HandleModifier(timerToken, timerToken.State);
    }
}
