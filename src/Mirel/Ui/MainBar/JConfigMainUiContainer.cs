namespace Kernova.UI;

/// <summary>Which buttons the groups of the main bar hold, and in which order.</summary>
public sealed class JConfigMainUiContainer() : JConfigInstance<JConfigMainUiContainer>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "UI/main_ui_container";

    public static JConfigMainUiContainer Instance => GetInstanceOrDefault(CONFIG_PATH);

    [JsonProperty("containers")]
    public List<JTokenContainer?>? Containers { get; private set; }
}

[method: JsonConstructor]
public sealed class JTokenContainer(string container, IEnumerable<string>? components) : TokenBase
{
    /// <summary>Name of the object in the bar that holds the buttons.</summary>
    [JsonProperty("container")]
    public string Container { get; } = container;

    /// <summary>Short names of the buttons' setups.</summary>
    [JsonProperty("components")]
    public List<string> Components { get; } = [.. components ?? []];

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags)
        .AddProperty("container", Container, flags).AddProperty("components", Components.ToDebugString(), flags) ?? "";
}
