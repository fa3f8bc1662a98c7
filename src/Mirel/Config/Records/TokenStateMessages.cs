namespace Mirel.Config;

/// <summary>A message line of a scripted scene, with its speakers.</summary>
public sealed class TokenStateMessages(
    string? title, string? description, string? id, string? slide, string? icon, string? back, string? id_2nd, bool is_2nd_active)
    : TokenStateMessageBase(title, description)
{
    public const string PROPERTY_id = "id";
    public const string PROPERTY_second_id = "id_2nd";
    public const string PROPERTY_second_active = "is_2nd_active";
    public const string PROPERTY_slide = "slide";
    public const string PROPERTY_icon = "icon";
    public const string PROPERTY_back = "bg";

    [JsonProperty(PROPERTY_id)]
    public string? PersonId_1st { get; private set; } = id;

    [JsonProperty(PROPERTY_second_id)]
    public string? PersonId_2nd { get; private set; } = id_2nd;

    /// <summary>The second one talks.</summary>
    [JsonProperty(PROPERTY_second_active)]
    public bool IsSecondActive { get; private set; } = is_2nd_active;

    [JsonProperty(PROPERTY_slide)]
    public string? Slide { get; private set; } = slide;

    [JsonProperty(PROPERTY_icon)]
    public string? Icon { get; private set; } = icon;

    [JsonProperty(PROPERTY_back)]
    public string? Background { get; private set; } = back;

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags)
            .AddProperty(PROPERTY_id, PersonId_1st, flags)
            .AddProperty("", IsSecondActive ? " <= " : " => ", flags)
            .AddProperty(PROPERTY_second_id, PersonId_2nd, flags)
            .AddProperty(PROPERTY_slide, Slide, flags)
            .AddProperty(PROPERTY_icon, Icon, flags)
            .AddProperty(PROPERTY_back, Background, flags) ?? "";
}
