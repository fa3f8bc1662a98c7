using Kernova.Utils.Math;
using MessagePack;
using Newtonsoft.Json;

namespace Mirel.Story;

/// <summary>Clips that scripts play over somebody who talks.</summary>
[MessagePackObject]
public sealed class JConfigTalkEffects : JConfigInstance<JConfigTalkEffects>
{
    public const string CONFIG_PATH = "rules/talk_effects";

    public JConfigTalkEffects() : this(null) { }

    [SerializationConstructor]
    public JConfigTalkEffects(Dictionary<string, TalkEffectToken>? effects) : base(CONFIG_PATH) => Effects = effects ?? [];

    [Key(0), JsonProperty("effects")]
    public Dictionary<string, TalkEffectToken> Effects { get; private set; }

    public static TalkEffectToken? GetTokenFor(string effect) => GetInstanceOrDefault(CONFIG_PATH).Effects.GetValueOrDefault(effect);

    [MessagePackObject]
    public sealed class TalkEffectToken : TokenBase
    {
        [Key(0), JsonProperty("bundle")]
        public string? BundleName { get; set; }

        /// <summary>From where the bubbles of the object stand.</summary>
        [Key(1), JsonProperty("offset"), JsonConverter(typeof(Vector2IntConverter))]
        public Vector2IntSys PositionOffset { get; set; } = Vector2IntSys.Zero;
    }
}
