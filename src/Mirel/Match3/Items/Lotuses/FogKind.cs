namespace Match3.Elements;

/// <summary>Hides masks.</summary>
public sealed class FogKind() : GroundKind(BackItemsComponentsLookup.Fog)
{
    public override char Sign => 'f';

    public override string Tile => "back_fog";

    public override bool IsHitByMatch => true;

    public override bool IsOf(BackItemType type) => type == BackItemType.FOG;

    public override void Create(BackItemsContext ground, IntVector2 cell, BackgroundItemData tile) => ground.CreateFog(cell, tile.Index);

    public override bool IsHitByExplosion(BackItemsEntity item) => true;

    public override SceneObject? MakeView(BackItemsEntity entity, IMatch3ViewFactory views) =>
        entity.lives.Value < 1 ? null : views.GetFog(entity.lives.Value);
}

/// <summary>Lies under several cells and comes free with the last fog over it.</summary>
public sealed class MaskKind() : GroundKind(BackItemsComponentsLookup.Mask)
{
    public override char Sign => 'm';

    public override string Tile => "mask";

    public override Target Target => Target.MASK;

    public override M3SoundEnum? CollectSound => M3SoundEnum.CollectMask;

    public override SceneObject? MakeView(BackItemsEntity entity, IMatch3ViewFactory views)
    {
        if (entity.hasSize)
            return views.GetMask(entity.size.Value);
        Log.Error($"Unknown size (none) of mask at {entity.position.Value} !!!");
        return null;
    }
}
