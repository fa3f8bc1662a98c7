namespace UI.Custom;

/// <summary>A picture with two faces.</summary>
[Requires(typeof(Image))]
public sealed class SpriteSwapper : Component
{
    [Authored] private Sprite? _enabledSprite;
    [Authored] private Sprite? _disabledSprite;

    /// <summary>It shows the first one.</summary>
    public bool IsEnabled { get; private set; } = true;

    public void SwapSprite()
    {
        IsEnabled = !IsEnabled;
        Get<Image>()!.Sprite = IsEnabled ? _enabledSprite : _disabledSprite;
    }
}
