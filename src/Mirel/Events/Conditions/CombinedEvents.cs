using Newtonsoft.Json;

namespace Events;

/// <summary>Holds when all hold.</summary>
public sealed class TokenAndListEvents : TokenEvent
{
    [JsonProperty("and"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? AndList { get; set; }
}

/// <summary>Holds when any holds.</summary>
public sealed class TokenOrListEvents : TokenEvent
{
    [JsonProperty("or"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? OrList { get; set; }
}

public sealed class TokenNotEvent : TokenEvent
{
    [JsonProperty("not")]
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
