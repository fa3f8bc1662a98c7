namespace Kernova.UI;

/// <summary>Which panels of the main bar show over which window.</summary>
[method: JsonConstructor]
public sealed class JConfigPanelsVisiblity(List<TokenPanelsWindow>? windows) : JConfigPure(null, false)
{
    /// <summary>The misspelt name is that of the file.</summary>
    public const string CONFIG_PATH = "rules/panels_visiblity";

    [JsonProperty("windows")]
    public List<TokenPanelsWindow> Windows { get; } = windows ?? [];

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("windows", Windows.ToDebugString(), flags) ?? "";
}

[method: JsonConstructor]
public sealed class TokenPanelsWindow(string setup, string[]? panels) : TokenBase
{
    /// <summary>The key of a window's setup.</summary>
    [JsonProperty("setup")]
    public string SetupName { get; } = setup;

    /// <summary>Ids of panels, each with its state behind a bar: "MainUI.CrystalsCommonButton|passive,nocoin".</summary>
    [JsonProperty("panels")]
    public string[] Panels { get; } = panels ?? [];

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("setup", SetupName, flags).AddProperty("panels", Panels.ToDebugString(), flags) ?? "";
}
