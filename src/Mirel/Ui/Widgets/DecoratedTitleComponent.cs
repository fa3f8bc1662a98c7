using Engine;

namespace Kernova.UI;

/// <summary>A window's ribbon with its title. Without a title there is no ribbon.</summary>
public sealed class DecoratedTitleComponent : Component
{
    [Authored] private Text? _title;

    public void SetText(string text)
    {
        (_title.Alive() ?? throw new InvalidOperationException("Decorated Title has no Text element!")).Value = text;
        Owner.Active = text.Length > 0;
    }
}

/// <summary>Shows the text of a key in the player's language.</summary>
[Requires(typeof(Text))]
public sealed class UILocalizedText : Component
{
    [Authored] private string _localizationKey = "";

    protected override void OnEnabled()
    {
        Localization.Instance.OnLocalizationUpdate += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => Localization.Instance.OnLocalizationUpdate -= Refresh;

    private void Refresh() => Get<Text>()!.Value = Localization.String(_localizationKey);
}
