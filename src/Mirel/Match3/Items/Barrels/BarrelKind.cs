namespace Match3.Elements;

/// <summary>Falls, but can't be swapped, and may hold another item. Its tile lies over that item's.</summary>
public sealed class BarrelKind() : LiveItemKind(ItemsComponentsLookup.Barrel)
{
    public override char Sign => 'U';

    public override string Tile => "front_barrel";

    public override Target Target => Target.BARREL;

    public override bool IsOf(MidItemType type) => false;

    public override SceneObject? MakeView(ItemsEntity entity, IMatch3ViewFactory views) => entity.lives.Value < 1 ? null : views.GetBarrel();
}
