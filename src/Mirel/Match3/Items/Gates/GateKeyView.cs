namespace Match3.ECS.View;

/// <summary>Has the colour of the gate that it opens.</summary>
public sealed class GateKeyView : EntityView<ItemsEntity>
{
    [Authored] private SpriteRenderer _spriteRenderer;

    /// <summary>Water, nature, air, earth, fire, love.</summary>
    [Authored] private Color[] _colorByColor = [];

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        int color = Entity!.hasColor ? (int)Entity.color.Value - 1 : 0;
        _spriteRenderer.Color = _colorByColor[Math.Clamp(color, 0, _colorByColor.Length - 1)].WithAlpha(Entity.isSpawned ? 0 : 1);
    }
}
