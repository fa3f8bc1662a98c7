using MessagePack;

namespace Mirel.Location.Config;

/// <summary>What the player reads after a tap.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class TokenStateMessage(TokenStateMessageBase? error, TokenStateMessageBase? done) : TokenBase, ICloneable
{
    [Key(0), JsonProperty("error")]
    public TokenStateMessageBase? Error { get; set; } = error;

    [Key(1), JsonProperty("done")]
    public TokenStateMessageBase? Done { get; set; } = done;

    public static implicit operator bool(TokenStateMessage? message) => message is not null;

    public object Clone() => new TokenStateMessage((TokenStateMessageBase?)Error?.Clone(), (TokenStateMessageBase?)Done?.Clone());

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("error", Error, flags).AddProperty("done", Done, flags) ?? "";
}
