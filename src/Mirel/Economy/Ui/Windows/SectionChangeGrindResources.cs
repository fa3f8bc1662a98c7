using UI.Setup.Changes;

namespace UI;

/// <summary>Shows old looks beside the new ones, as many as there is room for.</summary>
public sealed class SectionChangeGrindResources : WindowSection<RemapDetails>
{
    [Authored] private Text? _commonTitle;
    [Authored] private Text? _rareTitle;
    [Authored] private Text? _epicTitle;
    [Authored] private List<Image> _oldCommonIcons = [];
    [Authored] private List<Image> _newCommonIcons = [];
    [Authored] private List<Image> _oldRareIcons = [];
    [Authored] private List<Image> _newRareIcons = [];
    [Authored] private List<Image> _oldEpicIcons = [];
    [Authored] private List<Image> _newEpicIcons = [];

    private JConfigChangeGrindResources? _config;

    public override void InitWith(RemapDetails? setup)
    {
        base.InitWith(setup);
        _config = ConfigManager.FindConfig<JConfigChangeGrindResources>(JConfigChangeGrindResources.CONFIG_PATH);
    }

    protected override void SetText()
    {
        SetTitle(_commonTitle, "common");
        SetTitle(_rareTitle, "rare");
        SetTitle(_epicTitle, "epic");
        base.SetText();
    }

    protected override void OnShowSection()
    {
        if (_config is { } config)
        {
            ShowChanges(config.CommonResources, _oldCommonIcons, _newCommonIcons);
            ShowChanges(config.RareResources, _oldRareIcons, _newRareIcons);
            ShowChanges(config.EpicResources, _oldEpicIcons, _newEpicIcons);
        }
        base.OnShowSection();
    }

    private static void SetTitle(Text? title, string kind)
    {
        title.Alive()?.Value = Localization.String($"mobile.window.warning.changes.{kind}.title");
    }

    private static void ShowChanges(List<TokenChangedIcon> changes, List<Image> oldIcons, List<Image> newIcons)
    {
        foreach (var (change, before, after) in changes.Zip(oldIcons, newIcons))
        {
            ImageLoader.Instance.SetSpriteToImage(before, new TokenLibObject(change.OldIcon, ""), overrideRotation: true);
            ImageLoader.Instance.SetSpriteToImage(after, new TokenLibObject(change.NewIcon, ""), overrideRotation: true);
        }
    }
}
