namespace Match3.Elements;

/// <summary>Covers up to four cells and splits into smaller ones. Blasts find it by the cells that it covers, not by its own.</summary>
public sealed class AmethystKind() : CoverKind(FrontItemsComponentsLookup.Amethyst)
{
    public override char Sign => 'm';

    public override string Tile => "front_golem";

    public override Target Target => Target.GOLEM;

    public override bool FreesCells => true;

    public override bool CanBeCleared => true;

    public override void Create(FrontItemsContext covers, IntVector2 cell, ForegroundItemData tile, LevelConfig level) =>
        covers.CreateAmethyst(cell, tile.Index switch
        {
            1 => IntVector2.One,
            2 => new(1, 2),
            3 => new(2, 2),
            4 => new(2, 1),
            _ => throw new InvalidDataException($"There is no amethyst of shape {tile.Index}."),
        });

    public override SceneObject? MakeView(FrontItemsEntity entity, IMatch3ViewFactory views) => views.GetGolem();
}
