/*
 * Judges conditions on what the player owns, has finished or is called, and on scripts. The
 * answers come from the save or from the script's own check, and the signal isn't read, so the
 * save has to change before the event goes out.
 */
namespace Events;

/// <summary>So many of an item in the inventory.</summary>
public sealed class HasResourceChangeEventStrategy : IChangeActivationEventStrategy
{
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt)
    {
        if (!evt.Item.IsFilled())
        {
            BugTrack.NotifyError(BugData.Get(this).Add("Event not valid, Item is null evt = " + evt));
            return true;
        }
        int count = SaveFacade.Inventory.CountItem(evt.Item);
        // Passes the whole stock, not what was just gained. The answer below tells only whether
        // there is any: 3 where 5 are asked for also gives true.
        evt.SetValue(count);
        return count != 0;
    }
}

public sealed class TutorialCompletedEventStrategy : IChangeActivationEventStrategy
{
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt) =>
        evt.MeetIf(evt.Item is not null && SaveFacade.Tutorials.GetTutorialPassed(evt.Item));
}

public sealed class AbilityActivatedStrategy : IChangeActivationEventStrategy
{
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt)
    {
        // The item must be the exact name of a member, letter case included, or its number.
        // Anything else is logged and leaves the leaf as it was.
        if (Enum.TryParse(evt.Item, out Abilities ability))
            return evt.MeetIf(SaveFacade.Abilities.HasAbility(ability));
        Log.Error(this, "There is no such ability:", evt);
        return false;
    }
}

public sealed class PlayerHasNameEventStrategy : IChangeActivationEventStrategy
{
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt) => evt.MeetIf(SaveFacade.UserInfo.UserName.IsFilled());
}

/// <summary>Judges a script's conditions and runs nothing of it.</summary>
public sealed class ScriptEventStrategy : IChangeActivationEventStrategy
{
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt)
    {
        if (EventNeighbours.Scripts.Check(evt.Item) is not { } cases)
        {
            Log.Error(this, "Can't load script in runtime, evt=", evt);
            return false;
        }
        // A script without cases doesn't hold.
        bool holds = false;
        foreach (var state in cases)
        {
            holds = state.Holds;
            if (holds)
            {
                evt.Value = 0;
            }
            else if (state.NeededItems.Count > 0)
            {
                // Cleared first, so names from an earlier check or case don't pile up. The leaf
                // then observes the items of the latest unmet case that needs any.
                evt.ObservedObjectsNames.Clear();
                evt.ObservedObjectsNames.AddRange(state.NeededItems.Where(static item => item.IsFilled()));
            }
        }
        return holds;
    }
}
