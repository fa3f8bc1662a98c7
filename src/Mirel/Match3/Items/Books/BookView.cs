using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>Flutters, unless it is stone.</summary>
public sealed class BookView : EntityView<ItemsEntity>
{
    [Authored] private SpriteRenderer _spriteRenderer;
    [Authored] private ClipPlayer _animation;
    [Authored] private Sprite _spriteNormal;
    [Authored] private Sprite _spriteStoned;

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        // A new book is faded in by its first move.
        _spriteRenderer.Color = Color.White.WithAlpha(Entity!.isSpawned ? 0 : 1);
        SetStoned(Entity.hasStoned);
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        if (component is StonedComponent)
            SetStoned(true);
    }

    protected override void OnEntityComponentRemoved(IEntity entity, int index, IComponent component)
    {
        if (component is StonedComponent)
            SetStoned(false);
    }

    private void SetStoned(bool isStoned)
    {
        _spriteRenderer.Sprite = isStoned ? _spriteStoned : _spriteNormal;
        if (isStoned)
            _animation.Stop();
        else
            _animation.Play();
    }
}
