using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>Begins to shine when one more hit will free it.</summary>
public sealed class LotusView : EntityView<ItemsEntity>
{
    [Authored] private SpriteSequenceAnimation _shiningAnimation;

    private FrontItemsEntity? _amberEntity;

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        _amberEntity = Contexts.sharedInstance.frontItems.GetEntitiesWithPosition(Entity!.position.Value).First;
        _amberEntity?.ComponentReplaced += OnAmberChanged;
        UpdateShining();
    }

    public override void DisconnectEntity()
    {
        base.DisconnectEntity();
        _amberEntity?.ComponentReplaced -= OnAmberChanged;
        _amberEntity = null;
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        if (component is DestroyedComponent)
            ViewFacade.GetEffect(Entity!.position.Value, EffectType.StarParticles);
    }

    private void OnAmberChanged(IEntity entity, int index, IComponent previous, IComponent current) => UpdateShining();

    private void UpdateShining() => _shiningAnimation.Enabled = _amberEntity is { hasLives: true, lives.Value: 1 };
}
