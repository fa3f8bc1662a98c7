using MessagePack;

namespace Events;

/// <summary>A condition that several configs share under a name.</summary>
[MessagePackObject]
public sealed class TokenTemplateEvent : TokenEvent
{
    /// <summary>What a save brings along, which is read before there are configs to ask.</summary>
    [JsonProperty("Event", NullValueHandling = NullValueHandling.Ignore)]
    private TokenEvent? _event;

    private bool _isResolved;

    [Key(0), JsonProperty("template")]
    public string? Template { get; set; }

    /// <summary>This use's own copy of the condition, with its progress. Null when no template has the name.</summary>
    [IgnoreMember]
    public TokenEvent? Event
    {
        get
        {
            if (_event is null && !_isResolved)
                Event = JConfigEventTemplates.Instance.GetEventTemplate(Template);
            return _event;
        }
        set => (_event, _isResolved) = (value, true);
    }

    public override bool Check(Func<TokenActivationEvent, bool> checkFunc) => Event?.Check(checkFunc) == true;

    public override TokenEvent Clone() => new TokenTemplateEvent { Template = Template, Event = Event?.Clone() };

    public override int CountValue() => Event?.CountValue() ?? 0;

    public override bool CompareOriginal(object? other) =>
        Event?.CompareOriginal(other is TokenTemplateEvent template ? template.Event : other) == true;

    public override void AddListeners(Action<TokenActivationEvent>? addListenerForEvent) => Event?.AddListeners(addListenerForEvent);
}

/// <summary>The shared conditions by name.</summary>
[MessagePackObject]
public sealed class JConfigEventTemplates() : JConfigInstance<JConfigEventTemplates>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/templates";

    [IgnoreMember]
    public static JConfigEventTemplates Instance => GetInstanceOrDefault(CONFIG_PATH);

    [Key(0), JsonProperty("events")]
    public Dictionary<string, TokenEvent>? Events { get; set; } = [];

    /// <summary>Tells of a broken config before anything needs it.</summary>
    public static void Init()
    {
        if (Instance.Events is null)
            Log.Error(typeof(JConfigEventTemplates), " events == null!");
    }

    /// <returns>A copy; null when there is none.</returns>
    public TokenEvent? GetEventTemplate(string? name)
    {
        if (Events is null)
            Log.Error(typeof(JConfigEventTemplates), "(Events == null)");
        else if (name is not null && Events.TryGetValue(name, out var template))
            return template.Clone();
        else
            Log.Error(typeof(JConfigEventTemplates), $"Template {name} not found among templates[{Events.Count}]");
        return null;
    }
}
