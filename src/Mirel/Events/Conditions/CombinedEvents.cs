using MessagePack;
using Newtonsoft.Json;

namespace Events;

/// <summary>Holds when all hold.</summary>
[MessagePackObject]
public sealed class TokenAndListEvents : TokenEvent
{
    [Key(0), JsonProperty("and"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? AndList { get; set; }
}

/// <summary>Holds when any holds.</summary>
[MessagePackObject]
public sealed class TokenOrListEvents : TokenEvent
{
    [Key(0), JsonProperty("or"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? OrList { get; set; }
}

[MessagePackObject]
public sealed class TokenNotEvent : TokenEvent
{
    [Key(0), JsonProperty("not")]
    public TokenEvent? Not { get; set; }
}

/// <summary>A condition that several configs share under a name.</summary>
public sealed class TokenTemplateEvent : TokenEvent
{
    [JsonProperty("template")]
    public string? Template { get; set; }

    /// <summary>This use's own copy of the condition, with its progress.</summary>
    [JsonProperty("Event")]
    public TokenEvent? Event { get; set; }
}
