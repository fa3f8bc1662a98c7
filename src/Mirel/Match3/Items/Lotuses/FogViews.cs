using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>Turned at random, so that no two clouds look alike.</summary>
public sealed class FogView : EntityView<BackItemsEntity>
{
    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        Owner.LocalAngle = 90 * Random.Shared.Next(4);
    }
}

/// <summary>Leaves in a shower of stars.</summary>
public sealed class MaskView : EntityView<BackItemsEntity>
{
    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        if (component is not DestroyedComponent || Entity is not { hasSize: true } mask)
            return;
        foreach (var cell in mask.position.Value.CellsUpFrom(mask.size.Value))
            ViewFacade.GetEffect(cell, EffectType.StarParticles);
    }
}
