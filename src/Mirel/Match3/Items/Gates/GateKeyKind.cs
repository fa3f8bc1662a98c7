using Match3.ECS.Spawn;

namespace Match3.Elements;

/// <summary>A gem that opens a lock when it goes.</summary>
public sealed class GateKeyKind() : PieceKind(ItemsComponentsLookup.GateKey)
{
    public override char Sign => 'k';

    public override string Tile => "gate_key";

    public override bool IsOf(MidItemType type) => type == MidItemType.GATE_KEY;

    /// <summary>Keys without a colour get theirs when all others lie on the board.</summary>
    public override void Create(ItemsContext items, IntVector2 cell, MiddleItemData tile)
    {
        if (!RandomGateKeySpawner.IsRandomKey(tile.Index))
            items.CreateGateKey(cell, (ElementColor)tile.Index);
    }

    public override SceneObject? MakeView(ItemsEntity entity, IMatch3ViewFactory views) => views.GetGateKey();
}
