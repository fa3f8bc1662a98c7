namespace Kernova.UI;

/// <summary>Shows the text of a key in the player's language.</summary>
[Requires(typeof(Text))]
public sealed class UILocalizedText : Component
{
    [Authored] private string _localizationKey = "";

    public string GetLocalizationKey() => _localizationKey;

    public void UpdateLocalization()
    {
        if (_localizationKey.Length > 0)
            Get<Text>()!.Value = Localization.String(_localizationKey);
    }

    protected override void OnEnabled()
    {
        Localization.Instance.OnLocalizationUpdate += UpdateLocalization;
        UpdateLocalization();
    }

    protected override void OnDisabled() => Localization.Instance.OnLocalizationUpdate -= UpdateLocalization;
}
