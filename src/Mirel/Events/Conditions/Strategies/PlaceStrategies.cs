/*
 * Judges conditions on the location, its objects, windows and levels by asking the running game or
 * the save. None of these strategies reads the signal, so the state must be up to date before the
 * event is dispatched. Some only answer, while others also write the leaf's value.
 */
namespace Events;

/// <summary>The item names an object of the location and its state.</summary>
public sealed class ObjectStateChangedEventStrategy : IChangeActivationEventStrategy
{
    /// <summary>
    /// The item needs a name and a state, both filled; further parts are ignored. An object without
    /// a known state matches nothing.
    /// </summary>
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt) =>
        evt.Item?.Split(TokenActivationEvent.VALUE_DELIMITER) is [{ Length: > 0 } name, { Length: > 0 } state, ..]
        && state.Equals(EventNeighbours.Place.GetObjectState(name), StringComparison.OrdinalIgnoreCase);
}

/// <summary>How often the player has used an object, or all with a tag.</summary>
public sealed class ObjectInteractedEventStrategy : IChangeActivationEventStrategy
{
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt)
    {
        // The leaf's own location goes first, so objects of a place the player has left can be
        // asked about too.
        string? location = evt.Location.IsFilled() ? evt.Location : EventNeighbours.Place.Name;
        if (location is null || evt.Item is null || SaveFacade.Locations.GetCachedInteraction(location, evt.Item) is not { } counts)
        {
            // Without a place, an item or a record there is nothing to count, so no value from an
            // earlier look is kept.
            evt.ResetValue();
            return false;
        }
        // The save gives totals, so SetValue gets the whole count and not one more use.
        if (evt.Event is nameof(EventEnum.ObjectInteracted))
            evt.SetValue(counts.Interaction);
        else if (evt.Event is nameof(EventEnum.ObjectInteractedSucc))
            evt.SetValue(counts.InteractionSucc);
        // Tells that the leaf was counted, not that it is met.
        return true;
    }
}

/// <summary>The window lies on top of all others.</summary>
public sealed class WindowOpenChangeEventStrategy : IChangeActivationEventStrategy
{
    /// <summary>
    /// HasInstance goes first so that Instance isn't touched while there is no interface.
    /// </summary>
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt) =>
        InterfaceController.HasInstance() && InterfaceController.Instance.IsTopActiveWindow(evt.Item);
}

/// <summary>What the player sees: a level ("m3"), a "location", or something "unknown".</summary>
public sealed class CurrentSceneTypeStrategy : IChangeActivationEventStrategy
{
    /// <summary>
    /// The level is asked first, so "m3" wins when a location has a name at the same time.
    /// </summary>
    public static string CurrentType =>
        EventNeighbours.Level.Name is not null ? "m3"
        : EventNeighbours.Place.Name is not null ? "location"
        : "unknown";

    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt) => evt.Item == CurrentType;
}

public sealed class Match3CurrentLevelStrategy : IChangeActivationEventStrategy
{
    /// <summary>
    /// The pattern rules out a missing level; otherwise a leaf without an item would match, null
    /// being equal to null.
    /// </summary>
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt) =>
        evt.MeetIf(EventNeighbours.Level.Name is { } level && level == evt.Item);
}

public sealed class Match3LevelCompletedStrategy : IChangeActivationEventStrategy
{
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt) =>
        evt.MeetIf(evt.Item is not null && SaveFacade.Match3.IsLevelCompleted(evt.Item));
}

public sealed class GameIsReadyStrategy : IChangeActivationEventStrategy
{
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt)
    {
        bool isReady = InterfaceNeighbours.Course.IsReady;
        // Written at each check, so the leaf goes back to 1 if the game is no longer ready.
        evt.Value = isReady ? 0 : 1;
        return isReady;
    }
}
