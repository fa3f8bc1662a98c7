namespace Match3.Elements;

/// <summary>Wants to fall to a collector.</summary>
public sealed class BookKind() : ItemKind(ItemsComponentsLookup.Book)
{
    public override char Sign => 'B';

    public override string Tile => "book";

    public override Target Target => Target.BOOK;

    public override bool IsSelectable => true;

    public override bool CanBeIced => false;

    public override bool IsOf(MidItemType type) => type == MidItemType.BOOK;

    public override void Create(ItemsContext items, IntVector2 cell, MiddleItemData tile) => items.CreateBook(cell);

    public override SceneObject? MakeView(ItemsEntity entity, IMatch3ViewFactory views)
    {
        if (entity.isSpawned)
            BoardSounds.Play(M3SoundEnum.CollectibleSpawn);
        return views.GetBook();
    }
}
