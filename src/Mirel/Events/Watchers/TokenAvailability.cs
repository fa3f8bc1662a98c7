using MessagePack;

namespace Events;

/// <summary>
/// When something is there: from all start conditions on until all end conditions are met, or as long as one condition
/// holds, or as long as the player has an item. Without a condition that ends it, it is never there.
/// </summary>
[MessagePackObject]
public sealed class TokenAvailability : TokenBase
{
    [Key(0), JsonProperty("start")]
    public List<TokenEvent> Start { get; set => field = value ?? []; } = [];

    [Key(1), JsonProperty("end")]
    public List<TokenEvent> End { get; set => field = value ?? []; } = [];

    /// <summary>Takes the place of start and end.</summary>
    [Key(2), JsonProperty("directevent")]
    public TokenEvent? DirectEvent { get; set; }

    /// <summary>Takes the place of everything else.</summary>
    [Key(3), JsonProperty("key_item")]
    public string? KeyItem { get; set; }

    /// <summary>It will be there later.</summary>
    [IgnoreMember]
    public bool IsNotStartedNotEnded => !Check() && Start.Count > 0 && End.Count > 0;

    /// <param name="changeEventState">What has happened once counts from now on, also for the single condition.</param>
    public bool Check(bool changeEventState = true)
    {
        if (KeyItem.IsFilled())
            return SaveFacade.Inventory.IsContains(KeyItem);
        if (DirectEvent is not null)
            return IsMet([changeEventState ? DirectEvent : DirectEvent.Clone()]);
        return IsMet(Start) && !IsMet(End);
    }

    /// <returns>Copies of the conditions to wait for.</returns>
    public List<TokenEvent> GetActivationEvents() => DirectEvent is null ? Start.CloneList() : [DirectEvent.Clone()];

    private static bool IsMet(List<TokenEvent> conditions)
    {
        ChangeEventContext.CheckActivationEvent(conditions);
        return conditions.Count == 0;
    }
}
