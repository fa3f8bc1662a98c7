using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>The more lives, the more is nailed and forged to it.</summary>
public sealed class BoxView : EntityView<FrontItemsEntity>
{
    [Authored] private SpriteRenderer _spriteRenderer;

    /// <summary>The look with one life first; the last one also stands for more.</summary>
    [Authored] private Sprite[] _spriteByLives = [];

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        ShowLives();
    }

    protected override void OnEntityComponentReplaced(IEntity entity, int index, IComponent previous, IComponent current)
    {
        if (current is LivesComponent)
            ShowLives();
    }

    private void ShowLives() => _spriteRenderer.Sprite = _spriteByLives.ElementAtOrDefault(Math.Min(Entity!.lives.Value, _spriteByLives.Length) - 1);
}
