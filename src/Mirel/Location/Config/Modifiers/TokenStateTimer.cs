namespace Mirel.Location.Config;

/// <summary>Time passes.</summary>
public sealed class TokenStateTimer : TokenStateModifier
{
    /// <summary>Seconds from entering the state.</summary>
    [JsonProperty("time")]
    public int Time { get; set; }

    /// <summary>The player sees how much is left.</summary>
    [JsonProperty("visible")]
    public bool Visible { get; set; }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("time", Time, flags).AddProperty("visible", Visible, flags) ?? "";
}
