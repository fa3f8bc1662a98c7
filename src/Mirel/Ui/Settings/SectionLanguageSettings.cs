using UI.Setup.Tweak;

namespace Kernova.UI;

/// <summary>One button for each language; the current one is marked.</summary>
public sealed class SectionLanguageSettings : WindowSection<LanguageSelection>
{
    [Authored] private List<LanguageSelectionObject> _languagesButtonList = [];

    public override void InitWith(LanguageSelection? setup)
    {
        base.InitWith(setup);
        SelectCurrentLanguage(Localization.Instance.Language);
    }

    protected override void OnStart()
    {
        foreach (var language in _languagesButtonList)
            language.SelectButton.Alive()?.Click.Add(() => ChangeLanguage(language.LanguageId));
    }

    private void ChangeLanguage(string language)
    {
        Localization.Instance.SetLanguage(language);
        Localization.Instance.LoadLocalizationIfNeed();
        SaveFacade.MiscInfo.SaveLocalization(Localization.Instance.Language);
        SelectCurrentLanguage(language);
    }

    private void SelectCurrentLanguage(string language)
    {
        foreach (var entry in _languagesButtonList)
        {
            entry.SwitchedOnObject.Alive()?.Active = entry.LanguageId == language;
            entry.SwitchedOffObject.Alive()?.Active = entry.LanguageId != language;
        }
    }

    public sealed class LanguageSelectionObject
    {
        public Button? SelectButton;
        public SceneObject? SwitchedOnObject;
        public SceneObject? SwitchedOffObject;
        public string LanguageId = "";
    }
}
