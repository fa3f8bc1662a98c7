using Mirel.Location.Config;

namespace Mirel.Location;

/// <summary>Waits for events of the game and for calls by name. The first listener that has heard everything leads out of the state.</summary>
public sealed class StateModifierEventListener(ObjectState state, List<TokenStateListener> listeners) : IStateModifier
{
    /// <summary>What each still waits for.</summary>
    private readonly List<TokenStateListener> _listenerTokens = listeners.CloneList()!;

    private readonly List<ICleanUpabble> _checkers = [];
    private bool _isLeft;

    public void Activate()
    {
        foreach (var listener in _listenerTokens)
        {
            if (!_isLeft)
                InitListenerState(listener);
        }
    }

    public void Clean()
    {
        _isLeft = true;
        _checkers.ForEach(static checker => checker.CleanUp());
        _checkers.Clear();
    }

    private void InitListenerState(TokenStateListener listener)
    {
        if (listener.Call.IsFilled())
        {
            var checker = new CallChecker();
            _checkers.Add(checker);
            checker.Init(listener.Call, () =>
            {
                listener.Call = null;
                TryCallListener(listener);
            });
        }
        ChangeEventContext.CheckActivationEvent(listener.ActivationEventsList);
        if (listener.ActivationEventsList.Count > 0)
        {
            var checker = new EventChecker();
            _checkers.Add(checker);
            checker.Init(listener.ActivationEventsList, () => TryCallListener(listener));
        }
        TryCallListener(listener);
    }

    /// <summary>Whoever was told of an event together with this one may have ended the state already.</summary>
    private void TryCallListener(TokenStateListener listener)
    {
        if (!_isLeft && listener.ActivationEventsList.Count == 0 && !listener.Call.IsFilled())
            state.HandleModifier(listener, listener.State);
    }
}
