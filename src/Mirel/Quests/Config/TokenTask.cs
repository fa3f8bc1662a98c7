using Kernova.Utils.Math;
using MessagePack;
using Newtonsoft.Json.Linq;

namespace Mirel.Quests;

/// <summary>Something to do for a quest.</summary>
[MessagePackObject]
public sealed class TokenTask : TokenBase
{
    private const string FinishedState = "finish";

    private readonly List<TokenEvent> _conditions;

    [JsonConstructor]
    public TokenTask([JsonProperty("events")] List<TokenEvent>? events, [JsonProperty("complete_object")] string? completeObject, TokenLibObject? icon)
    {
        _conditions = events ?? [];
        if (completeObject.IsFilled())
            _conditions.Add(ReachState(completeObject));
        EventList = _conditions;
        Icon = icon;
        Icon?.CanBeAbsent = true;
    }

    [SerializationConstructor]
    public TokenTask(
        string? description,
        List<TokenTaskDispatch>? dispatchList,
        List<TokenEvent>? eventList,
        TokenLibObject? icon,
        int id,
        string? tooltip,
        string? name,
        string? requiredTasksExpression,
        TokenTaskTargetItem? target,
        string? completeObject,
        int stages) : this(eventList, completeObject, icon)
    {
        (Description, DispatchList, Id, Tooltip, Name) = (description, dispatchList, id, tooltip, name);
        (RequiredTasksExpression, Target, Stages) = (requiredTasksExpression, target, stages);
    }

    /// <summary>Within its quest; the save knows it by this.</summary>
    [Key(4), JsonProperty("id")]
    public int Id { get; set; }

    /// <summary>By this the expressions of other tasks call it.</summary>
    [Key(6), JsonProperty("name")]
    public string? Name { get; set; }

    [Key(0), JsonProperty("description")]
    public string? Description { get; set; }

    [Key(5), JsonProperty("tooltip")]
    public string? Tooltip { get; set; }

    [Key(3), JsonProperty("icon"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? Icon { get; }

    /// <summary>The conditions still to be met, while its quest runs.</summary>
    [Key(2), JsonIgnore]
    public List<TokenEvent> EventList { get; private set; }

    /// <summary>Events that its completion brings.</summary>
    [Key(1), JsonProperty("dispatch")]
    public List<TokenTaskDispatch>? DispatchList { get; set; }

    /// <summary>Which tasks come before it; see <see cref="LogicalEvaluator"/>.</summary>
    [Key(7), JsonProperty("required_tasks_expression")]
    public string? RequiredTasksExpression { get; set; }

    /// <summary>What it points at.</summary>
    [Key(8), JsonProperty("target"), JsonConverter(typeof(TokenTargetItemConverter))]
    public TokenTaskTargetItem? Target { get; set; }

    /// <summary>An object that must come into some state. Nobody finds it here: it becomes one of the conditions.</summary>
    [Key(9)]
    public string? CompleteObject => null;

    /// <summary>Levels that it takes, as its window shows; below 2 for none.</summary>
    [Key(10), JsonProperty("stages")]
    public int Stages { get; set; }

    /// <summary>
    /// Counting begins anew, or goes on with what the save has of the same conditions. Those that are missing there were met;
    /// when it has others, the config has changed since.
    /// </summary>
    public void Begin(List<TokenEvent>? saved = null)
    {
        bool goesOn = saved is not null && IsPartOf(saved, _conditions);
        EventList = goesOn ? saved! : _conditions.CloneList()!;
    }

    /// <summary>How often it must be done in all, and how much of that is still to do.</summary>
    public (int All, int Left) Count() =>
        EventList is [TokenActivationEvent only] && only.IsEvent(EventEnum.Script) && EventNeighbours.Scripts.Check(only.Item) is [{ Count: { } count }]
            ? count
            : (_conditions.Sum(CountLeft), EventList.Sum(CountLeft));

    /// <summary>Nothing is left to do.</summary>
    public void ClearConditions() => EventList = [];

    public TokenTaskTargetItem? GetTarget() => Target is { Item.Length: > 0 } ? Target : null;

    /// <summary>The conditions that say what to do next; all of them once it is done.</summary>
    private List<TokenEvent> OpenConditions => EventList.Count > 0 ? EventList : _conditions;

    /// <summary>Levels bring what it wants.</summary>
    [IgnoreMember]
    public bool IsAboutLevels => GetTarget() is null && OpenConditions is [TokenActivationEvent first, ..]
        && first.IsEvent(EventEnum.Match3LevelCompleted, EventEnum.DailyWinWithTurnsLeft, EventEnum.ResourceGained);

    /// <summary>What must be made in the cauldron; null when that isn't the task.</summary>
    [IgnoreMember]
    public string? CraftedItem
    {
        get
        {
            string? item = null;
            foreach (var condition in OpenConditions)
                condition.AddListeners(leaf => item ??= leaf.IsEvent(EventEnum.CraftingFinished) ? leaf.Item : null);
            return item;
        }
    }

    /// <summary>The object that must come into some state; of several the first that has not.</summary>
    public LocationObject? GetCompleteObject() =>
        OpenConditions is [TokenActivationEvent first, ..] ? TokenTaskTargetItem.Find(first.GetItemPart(0)) : null;

    /// <summary>Of several ways to the same number the one on which the player has come farthest: what was made counts, even once it is used.</summary>
    private static int CountLeft(TokenEvent condition) =>
        condition is TokenOrListEvents { OrList: [TokenActivationEvent first, ..] ways }
            ? ways.OfType<TokenActivationEvent>().Where(way => way.OriginalValue == first.OriginalValue).Min(static way => way.Value)
            : condition.CountValue();

    private static TokenActivationEvent ReachState(string obj) => new()
    {
        Event = nameof(EventEnum.ObjectStateChanged),
        Item = obj.Contains(TokenActivationEvent.VALUE_DELIMITER) ? obj : obj + TokenActivationEvent.VALUE_DELIMITER + FinishedState,
        OriginalValue = TokenActivationEvent.DEFAULT_VALUE,
    };

    /// <summary>Whether all are there in the same order, with or without others between them.</summary>
    private static bool IsPartOf(List<TokenEvent> some, List<TokenEvent> all)
    {
        int found = 0;
        foreach (var condition in all)
        {
            if (found < some.Count && condition.CompareOriginal(some[found]))
                found++;
        }
        return found == some.Count;
    }
}

[MessagePackObject]
public sealed class TokenTaskDispatch : TokenBase
{
    public TokenTaskDispatch()
    {
    }

    /// <summary>A packed record has no usual values: what is missing in it is 0.</summary>
    [SerializationConstructor]
    public TokenTaskDispatch(string? name) => (Event, Value) = (name, 0);

    [Key(0), JsonProperty("event")]
    public string? Event { get; set; }

    [Key(1), JsonProperty("item")]
    public string? Item { get; set; }

    [Key(2), JsonProperty("value")]
    public int Value { get; set; } = 1;
}

/// <summary>An object of a place, by its name.</summary>
[MessagePackObject]
public sealed class TokenTaskTargetItem : TokenBase
{
    [Key(0), JsonProperty("item")]
    public string? Item { get; set; }

    /// <summary>Null while the player is somewhere else.</summary>
    [IgnoreMember]
    public LocationObject? TargetLocationObject => Find(Item);

    /// <summary>Of several alike, the nearest one that still waits for the player, if possible with a way to it; else one that only has this tag.</summary>
    internal static LocationObject? Find(string? name)
    {
        if (!name.IsFilled() || LocationController.Current is not { } place)
            return null;
        var avatar = place.Avatar.GetAvatarObject()?.Position ?? Vector2IntSys.Zero;
        var named = place.Objects.FindAllByName(name, LayerEnum.OBJECTS);
        return FindNearest(named)
            ?? FindNearest(place.Objects.FindAllByTag(name, LayerEnum.OBJECTS))
            ?? named.Find(static obj => obj.IsActive)
            ?? named.FirstOrDefault();

        LocationObject? FindNearest(List<LocationObject> alike)
        {
            LocationObject[] waiting = [.. alike
                .Where(static obj => obj is { IsActive: true, State.HasTask: true })
                .OrderBy(obj => RevealEnergyByAvatar.GetDistanceToObject(obj, avatar))];
            return Array.Find(waiting, obj => obj.CanBeInteractedRemotely || place.Interactor.GetAvatarPathTo(obj) is not null) ?? waiting.FirstOrDefault();
        }
    }
}

/// <summary>A target can be written as its name alone.</summary>
public sealed class TokenTargetItemConverter : JsonConverter<TokenTaskTargetItem>
{
    public override bool CanWrite => false;

    public override TokenTaskTargetItem? ReadJson(
        JsonReader reader, Type objectType, TokenTaskTargetItem? existingValue, bool hasExistingValue, JsonSerializer serializer) =>
        JToken.Load(reader) switch
        {
            JObject target => new TokenTaskTargetItem { Item = (string?)target["item"] },
            { Type: JTokenType.String } name => new TokenTaskTargetItem { Item = (string?)name },
            { Type: JTokenType.Null } => null,
            var other => throw new JsonSerializationException($"This is no target of a task: {other}"),
        };

    public override void WriteJson(JsonWriter writer, TokenTaskTargetItem? value, JsonSerializer serializer) => throw new NotSupportedException();
}
