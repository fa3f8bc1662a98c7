namespace Match3.ECS.View;

/// <summary>A gem on its way to its lantern.</summary>
public sealed class LanternFlyingItem : Component
{
    [Authored] private SpriteRenderer _renderer;
    [Authored] private TrailRenderer _trailRenderer;

    public void Init(ElementColor color)
    {
        _renderer.Sprite = Configuration.ViewPrefabs.GetTargetSprite(Target.GEM, (int)color);
        _trailRenderer.Color = Configuration.ViewStyles.GetLanternColor(color);
    }
}

/// <summary>Tells the moment in which the counter's digits change.</summary>
public sealed class LanternTextAnimationEvent : Component
{
    public event Action? OnBumpEvent;

    public void OnBump() => OnBumpEvent?.Invoke();
}
