namespace Match3.Hud;

/// <summary>A panel that looks different in hard levels: another picture and size, and other things on it.</summary>
public sealed class PanelBackgroundChanger : Component
{
    [Authored] private Area? _rect;
    [Authored] private Image? _background;
    [Authored] private Sprite? _normalSprite;
    [Authored] private Vector2 _normalSize;
    [Authored] private List<SceneObject> _normalParts = [];
    [Authored] private Sprite? _hardSprite;
    [Authored] private Vector2 _hardSize;
    [Authored] private List<SceneObject> _hardParts = [];

    public void SetBackgroundOnHardLevel(bool isHard)
    {
        if (_background.Alive() is { } background)
            background.Sprite = isHard ? _hardSprite : _normalSprite;
        _rect.Alive()?.Size = isHard ? _hardSize : _normalSize;
        _normalParts.ForEach(part => part.Active = !isHard);
        _hardParts.ForEach(part => part.Active = isHard);
    }

    protected override void OnEnabled() => SetBackgroundOnHardLevel(ObjectScene.CurrentM3Level?.IsHard ?? M3LevelController.IsCurrentLevelHard);
}
