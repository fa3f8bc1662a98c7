using Engine;
using Entities;

namespace Match3.ECS.View;

/// <summary>An item that only shows its picture.</summary>
public sealed class PlainItemView : EntityView<ItemsEntity>
{
    /// <summary>What has just come onto the board is faded in on its first way.</summary>
    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        if (Owner.GetInChildren<SpriteRenderer>() is { } picture)
            picture.Alpha = Entity!.isSpawned ? 0 : 1;
    }
}
