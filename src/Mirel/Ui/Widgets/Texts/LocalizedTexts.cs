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

/// <summary>A picture that differs from language to language.</summary>
[Requires(typeof(Image))]
public sealed class UILocalizedImage : Component
{
    /// <summary>By the name of the language. English serves those that are missing, else the first one.</summary>
    [Authored] private List<LocalizedImageInfo> _spriteMap = [];

    public void UpdateLocalization()
    {
        var found = Find(Localization.Instance.Language) ?? Find(LocaleSysConsts.EN_LANG) ?? _spriteMap.FirstOrDefault();
        if (found is not null)
            Get<Image>()!.Sprite = found.Sprite;
    }

    protected override void OnEnabled()
    {
        Localization.Instance.OnLocalizationUpdate += UpdateLocalization;
        UpdateLocalization();
    }

    protected override void OnDisabled() => Localization.Instance.OnLocalizationUpdate -= UpdateLocalization;

    private LocalizedImageInfo? Find(string? language) => _spriteMap.Find(entry => entry.Language == language);

    public sealed class LocalizedImageInfo
    {
        public string Language = "";
        public Sprite? Sprite;
    }
}

/// <summary>Shows nothing itself: one text that drives several others, which differ in style.</summary>
public sealed class DuplicateText : Text
{
    [Authored] private List<Text> _textsForDuplicate = [];

    public DuplicateText() => CatchesTouches = false;

    protected override void OnEnabled() => OnLateFrame();

    protected override void OnLateFrame()
    {
        foreach (var text in _textsForDuplicate)
        {
            if (text.IsAlive())
                text.Value = Value;
        }
    }

    protected override void Build(Mesh mesh) { }
}
