namespace Match3.Hud;

/// <summary>A panel that looks different in hard levels.</summary>
public sealed class PanelBackgroundChanger : Component
{
    [Authored] private Image _background = null!;
    [Authored] private Sprite _normalSprite = null!;
    [Authored] private Sprite _hardSprite = null!;

    public void SetBackgroundOnHardLevel(bool isHard) => _background.Sprite = isHard ? _hardSprite : _normalSprite;
}
