using MessagePack;

namespace Kernova.Configs;

/// <summary>Base of a record that is a whole config file.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class JConfigPure(string? self, bool logging) : TokenBase, IConfig
{
    public const string PROPERTY_self = "self";
    public const string PROPERTY_logging = "logging";

    [IgnoreMember, JsonProperty(PROPERTY_self, NullValueHandling = NullValueHandling.Ignore)]
    public string? Self { get; set; } = self;

    [IgnoreMember, JsonProperty(PROPERTY_logging, DefaultValueHandling = DefaultValueHandling.Ignore)]
    public bool IsLoggingVerbose { get; private set; } = logging;

    protected override string ToStringWithoutParenthesis(EToString flags)
    {
        var text = base.ToStringWithoutParenthesis(flags).AddProperty(PROPERTY_self, Self, flags);
        return (IsLoggingVerbose ? text.AddProperty(PROPERTY_logging, IsLoggingVerbose, flags) : text) ?? "";
    }
}
