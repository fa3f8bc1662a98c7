namespace Mirel.Location.Config;

/// <summary>The player taps the object and pays.</summary>
public sealed class TokenStateClick : TokenStateModifier
{
    private const string Energy = "resources/energy";

    /// <summary>What one tap costs.</summary>
    [JsonProperty("item_needed")]
    public List<TokenStateItemNeeded> ItemNeededList { get; set => field = value ?? []; } = [];

    /// <summary>Filled when the avatar acts it out.</summary>
    [JsonProperty("avatarinteraction")]
    public string? AvatarInteraction { get; set; }

    [JsonProperty("frame")]
    public int? Frame { get; set; }

    /// <summary>Filled when a progress bar is shown.</summary>
    [JsonProperty("interactiontext")]
    public string? InteractionText { get; set; }

    [JsonProperty("interactionTime")]
    public float? InteractionTime { get; set; }

    /// <summary>Chooses what the avatar does, where nothing else says it.</summary>
    [JsonProperty("interaction_frame")]
    public int? InteractionFrame { get; set; }

    /// <summary>The avatar needn't walk there.</summary>
    [JsonProperty("remoteInteraction")]
    public bool IsRemoteInteractionEnabled { get; set; }

    [JsonProperty("avataranimation")]
    public CharacterAnimation? CharacterAnimation { get; set; }

    [JsonProperty("sound")]
    public string? Sound { get; set; }

    [JsonProperty("message")]
    public TokenStateMessage? Message { get; set; }

    public int EnergyCost => ItemNeededList.Sum(static needed => needed.Item == Energy ? needed.Value : 0);

    /// <summary>What one tap takes besides energy.</summary>
    [JsonIgnore]
    public IReadOnlyList<TokenStateItemNeeded> Materials => field ??= ItemNeededList.FindAll(static needed => needed.Item != Energy);

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags)
        .AddProperty("item_needed", ItemNeededList, flags)
        .AddProperty("avatarinteraction", AvatarInteraction, flags)
        .AddProperty("avataranimation", CharacterAnimation, flags)
        .AddProperty("interactiontext", InteractionText, flags)
        .AddProperty("message", Message, flags) ?? "";
}
