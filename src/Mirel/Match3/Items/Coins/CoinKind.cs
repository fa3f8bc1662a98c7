/*
 * Defines coins as selectable items with lives, which belong to the coin target.
 */
namespace Match3.Elements;

/// <summary>Dirty coins lose a layer to each hit.</summary>
public sealed class CoinKind() : LiveItemKind(ItemsComponentsLookup.Coin)
{
    public override char Sign => '$';

    public override string Tile => "coin";

    public override Target Target => Target.COIN;

    public override bool IsSelectable => true;

    public override bool IsOf(MidItemType type) => type == MidItemType.COIN;

    /// <summary>
    /// The index from the level becomes the number of lives.
    /// </summary>
    public override void Create(ItemsContext items, IntVector2 cell, MiddleItemData tile) => items.CreateCoin(cell, tile.Index);

    /// <summary>
    /// The view depends on whether it is bonus time at the moment it is made.
    /// </summary>
    public override SceneObject? MakeView(ItemsEntity entity, IMatch3ViewFactory views) =>
        Contexts.sharedInstance.state.hasBonusTime ? views.GetBonusTimeCoin() : views.GetCoin();
}
