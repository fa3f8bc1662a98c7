using Mirel.Location.Config;

namespace Mirel.Location;

/// <summary>What leads out of a state without a tap: events, time, and whatever a script asks for.</summary>
public sealed class StateModifiers : IStateModifiers
{
    public IStateModifier Create(LocationObject obj, ObjectState state, List<TokenStateListener> listeners) =>
        new StateModifierEventListener(state, listeners);

    public IStateModifier Create(LocationObject obj, ObjectState state, TokenStateTimer timer) => new StateModifierTimer(obj, state, timer);

    public IStateModifier Create(LocationObject obj, ObjectState state, TokenStateScript script) => new StateModifierScript(obj, state, script);
}
