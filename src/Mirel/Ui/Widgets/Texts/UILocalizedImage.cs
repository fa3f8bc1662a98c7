namespace Kernova.UI;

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
