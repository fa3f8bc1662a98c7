using System.Text;
using MessagePack;

namespace Mirel.Config;

/// <summary>A message as the keys of its two texts.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public class TokenStateMessageBase(string? title, string? description) : TokenBase, ICloneable
{
    public const string PROPERTY_title = "title";
    public const string PROPERTY_description = "description";

    [Key(0), JsonProperty(PROPERTY_title)]
    public string Title { get; set; } = title ?? "";

    [Key(1), JsonProperty(PROPERTY_description)]
    public string TextKey { get; set; } = description ?? "";

    public static implicit operator bool(TokenStateMessageBase? message) => message is not null;

    public virtual object Clone() => MemberwiseClone();

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(PROPERTY_title, Title, flags)
        .AppendProperty(PROPERTY_description, TextKey, flags)
        .ToString();
}
