namespace Mirel.Location;

/// <summary>What the save keeps of an object, and what the game hears of it.</summary>
public sealed partial class LocationObject
{
    private const string MoveSound = "move";

    public void TrySaveObject()
    {
        if (!_isInitialized)
            return;
        Saved.AddModifiedObject(LocationName, new TokenCachedObject
        {
            Identifier = Identifier,
            Position = _moveController?.GetUninterruptibleFinalPosition() ?? Position,
            Direction = Drawable.CurrentDirection,
            IsExist = !_isDestroying,
            State = StateName,
            StateEndTime = TimerProcessor.EndTime,
            StateLength = TimerProcessor.Length,
            Flip = Flip,
        });
    }

    /// <summary>Counts a tap.</summary>
    public void IncAndDispatchInteractions()
    {
        IncrementInteractions(1, 0);
        DispatchTags(EventEnum.ObjectInteracted, Saved.GetCachedInteraction(LocationName, Name)!.Interaction);
    }

    /// <summary>Counts a change of state.</summary>
    public void IncAndDispatchSuccessInteractions()
    {
        IncrementInteractions(0, 1);
        DispatchTags(EventEnum.ObjectInteractedSucc, Saved.GetCachedInteraction(LocationName, Name)!.InteractionSucc);
    }

    public void DispatchStateChanged(string state) => SignalsContext.Dispatch(EventEnum.ObjectStateChanged, $"{Name}|{state}");

    /// <param name="kind">An occasion, such as "move".</param>
    public SoundEnum GetSound(string kind)
    {
        string? name = Config?.Sounds.GetValueOrDefault(kind);
        if (Enum.TryParse(name, out SoundEnum sound) && sound != SoundEnum.Undefined)
            return sound;
        return IsAvatar && kind == MoveSound ? SoundEnum.IlvieSteps1 : SoundEnum.Undefined;
    }

    /// <summary>The order matters: leaving a state ends its wait.</summary>
    private void TryLoadSaved()
    {
        if (Saved.GetCachedObject(LocationName, Identifier, strong: true) is not { IsExist: true } saved)
            return;
        // When the content no longer has the state, the object begins anew.
        if (!saved.State.IsFilled() || HasState(saved.State))
        {
            SetState(saved.State.IsFilled() ? saved.State : StateName);
            TimerProcessor.SetSavedEndTime(saved.StateEndTime, saved.StateLength);
        }
        if (saved.Position is { } cell && cell != Position)
            SetPosition(cell);
        SetFlip(saved.Flip);
        Drawable.SetDirection(saved.Direction);
    }

    /// <summary>Under its kind and under each of its tags.</summary>
    private void IncrementInteractions(int taps, int successes)
    {
        Saved.IncCachedInteraction(LocationName, Name, taps, successes);
        foreach (string tag in Tags)
            Saved.IncCachedInteraction(LocationName, tag, taps, successes);
    }

    private void DispatchTags(EventEnum evt, int count)
    {
        foreach (string tag in Tags)
            SignalsContext.Dispatch(evt, tag, count, LocationName);
        SignalsContext.Dispatch(evt, Name, count, LocationName);
    }

    private void TryPlayAnimSound(string? name)
    {
        if (_isInitialized && name.IsFilled() && Config?.Sounds.GetValueOrDefault(name) is { } sound)
            AudioManager.GetInstance()?.PlaySound(sound);
    }
}
