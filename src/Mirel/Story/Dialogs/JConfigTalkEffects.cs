using Kernova.Utils.Math;

namespace Mirel.Story;

/// <summary>Clips that scripts play over somebody who talks.</summary>
public sealed class JConfigTalkEffects() : JConfigInstance<JConfigTalkEffects>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/talk_effects";

    [JsonProperty("effects")]
    public Dictionary<string, TalkEffectToken> Effects { get; private set; } = [];

    public static TalkEffectToken? GetTokenFor(string effect) => GetInstanceOrDefault(CONFIG_PATH).Effects.GetValueOrDefault(effect);

    public sealed class TalkEffectToken : TokenBase
    {
        [JsonProperty("bundle")]
        public string? BundleName { get; set; }

        /// <summary>From where the bubbles of the object stand.</summary>
        [JsonProperty("offset"), JsonConverter(typeof(Vector2IntConverter))]
        public Vector2IntSys PositionOffset { get; set; } = Vector2IntSys.Zero;
    }
}
