using Engine;
using Entities;
using Match3.ECS.Components;
using Match3.Infrastructure.View;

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
        for (int x = 0; x < mask.size.Value.x; x++)
        {
            for (int y = 0; y < mask.size.Value.y; y++)
                ViewFacade.GetEffect(new(mask.position.Value.x + x, mask.position.Value.y - y), EffectType.StarParticles);
        }
    }
}
