using System.Runtime.Serialization;
using System.Text;
using MessagePack;

namespace Events;

/// <summary>One event of the game, by name, with what it must be about and how often it must happen.</summary>
[MessagePackObject]
public class TokenActivationEvent : TokenEvent
{
    public const char VALUE_DELIMITER = '|';
    public const int DEFAULT_VALUE = 1;
    public const string PROPERTY_event = "event";
    public const string ITEM_PROPERTY = "item";
    public const string LOCATION_PROPERTY = "location";
    public const string VALUE_PROPERTY = "value";
    public const string END_VALUE_PROPERTY = "end_value";
    public const string ORIGINAL_VALUE_PROPERTY = "original_value";
    public const string OPERATOR_PROPERTY = "operator";

    private int? _originalValue;

    public TokenActivationEvent()
    {
    }

    /// <summary>A packed record has no usual values: what is missing in it is 0.</summary>
    [SerializationConstructor]
    public TokenActivationEvent(string? name) => (Event, Value, EndValue) = (name, 0, 0);

    [Key(0), JsonProperty(PROPERTY_event)]
    public string? Event { get; set; }

    /// <summary>What the event is about: a quest, an item, a window and so on. Some need two names, joined by <see cref="VALUE_DELIMITER"/>.</summary>
    [Key(1), JsonProperty(ITEM_PROPERTY)]
    public string? Item { get; set; }

    /// <summary>Empty for any.</summary>
    [Key(2), JsonProperty(LOCATION_PROPERTY)]
    public string? Location { get; set; }

    /// <summary>How often it must still happen, or the number that the operator compares with.</summary>
    [Key(3), JsonProperty(VALUE_PROPERTY)]
    public int Value { get; set; } = DEFAULT_VALUE;

    /// <summary>Upper end of a range.</summary>
    [Key(4), JsonProperty(END_VALUE_PROPERTY)]
    public int EndValue { get; set; } = DEFAULT_VALUE;

    /// <summary>What <see cref="Value"/> was in the config.</summary>
    [Key(5), JsonProperty(ORIGINAL_VALUE_PROPERTY)]
    public int OriginalValue
    {
        get => _originalValue ?? Value;
        set => _originalValue = value;
    }

    [Key(6), JsonProperty(OPERATOR_PROPERTY)]
    public string? Operator { get; set; }

    /// <summary>Items of the inventory that its script waits for.</summary>
    [IgnoreMember]
    public List<string> ObservedObjectsNames { get; } = [];

    /// <summary>It describes a state that can end again.</summary>
    [IgnoreMember]
    public bool IsMutable => IsEvent(EventEnum.ObjectStateChanged, EventEnum.WindowOpen, EventEnum.CurrentSceneType);

    /// <summary>
    /// A leaf that counts stays met once its count has come to 0. One that describes a state or compares a number is
    /// judged anew each time.
    /// </summary>
    public override bool Check(Func<TokenActivationEvent, bool> checkFunc)
    {
        if (!IsValid())
        {
            Log.Error("Event is not valid " + this);
            return true;
        }
        KeepOriginal();
        if (Operator.IsFilled() || IsMutable)
            return checkFunc(this);
        if (!IsChecked())
            checkFunc(this);
        return IsChecked();
    }

    public override TokenEvent Clone() => (TokenActivationEvent)MemberwiseClone();

    public override int CountValue() => Value;

    public override bool CompareOriginal(object? other) =>
        other is TokenActivationEvent leaf && leaf.GetType() == GetType()
        && leaf.Event == Event && leaf.Item == Item && leaf.Location == Location && leaf.OriginalValue == OriginalValue;

    public override bool IsValid() => Event.IsFilled();

    public override List<string> GetObservedObjectsNames() => ObservedObjectsNames;

    public override void AddListeners(Action<TokenActivationEvent>? addListenerForEvent) => addListenerForEvent?.Invoke(this);

    public bool IsEvent(params ReadOnlySpan<EventEnum> events)
    {
        foreach (var evt in events)
        {
            if (IsNamed(evt.GetName()))
                return true;
        }
        return false;
    }

    public bool IsNamed(string evt) => evt.Equals(Event, StringComparison.OrdinalIgnoreCase);

    public EventEnum GetEventEnum()
    {
        if (Enum.TryParse(Event, out EventEnum evt))
            return Enum.IsDefined(evt) ? evt : EventEnum.Unknown;
        Log.Error(this, $"'{Event}' is not a member of the EventEnum enumeration.");
        return EventEnum.Unknown;
    }

    public void ResetValue() => Value = OriginalValue;

    /// <summary>Sets what is left after so many.</summary>
    public int SetValue(int count)
    {
        KeepOriginal();
        return Value = int.Max(0, OriginalValue - count);
    }

    public bool IsChecked() => Value == 0;

    /// <returns>Whether it holds, and so is met from now on.</returns>
    internal bool MeetIf(bool holds)
    {
        if (holds)
            Value = 0;
        return holds;
    }

    /// <summary>The whole item when it has no such part.</summary>
    public string? GetItemPart(int n)
    {
        if (!Item.IsFilled())
            return null;
        string[] parts = Item.Split(VALUE_DELIMITER);
        return n < parts.Length ? parts[n] : Item;
    }

    public override bool Equals(object? obj) =>
        ReferenceEquals(this, obj)
        || obj is TokenActivationEvent other && other.GetType() == GetType()
        && other.Event == Event && other.Item == Item && other.OriginalValue == OriginalValue
        && other.EndValue == EndValue && other.Location == Location && other.Operator == Operator;

    public override int GetHashCode() => HashHelper.Combine(Event, Item, Location, OriginalValue, Operator, EndValue);

    protected override string ToStringWithoutParenthesis(EToString flags)
    {
        var text = new StringBuilder(base.ToStringWithoutParenthesis(flags))
            .AppendProperty(PROPERTY_event, Event, flags)
            .AppendProperty(ITEM_PROPERTY, Item, flags)
            .AppendProperty(LOCATION_PROPERTY, Location, flags);
        if (Value != DEFAULT_VALUE)
            text.AppendProperty(VALUE_PROPERTY, Value, flags);
        if (EndValue != DEFAULT_VALUE)
            text.AppendProperty(END_VALUE_PROPERTY, EndValue, flags);
        if (OriginalValue != Value)
            text.AppendProperty(ORIGINAL_VALUE_PROPERTY, OriginalValue, flags);
        return text.AppendProperty(OPERATOR_PROPERTY, Operator, flags).ToString();
    }

    [OnDeserialized]
    private void HandleRead(StreamingContext context)
    {
        KeepOriginal();
        Validate();
    }

    private void KeepOriginal() => _originalValue ??= Value;

    private void Validate()
    {
        if (Location.IsFilled() || !IsEvent(EventEnum.StartLocation))
            return;
        Log.Error(Event, "must use location, not item", Item);
        (Location, Item) = (Item, null);
    }
}
