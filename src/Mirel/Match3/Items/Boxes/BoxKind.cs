namespace Match3.Elements;

/// <summary>Hides its item until it is broken.</summary>
public sealed class BoxKind() : BlockerKind(FrontItemsComponentsLookup.Box)
{
    public override char Sign => 'b';

    public override string Tile => "front_box";

    public override Target Target => Target.BOX;

    public override bool FliesToCounter => false;

    public override bool HidesItem => true;

    public override (EffectType Effect, M3SoundEnum Sound)? Crack => (EffectType.BoxBreak, M3SoundEnum.BoxBreak);

    public override void Create(FrontItemsContext covers, IntVector2 cell, ForegroundItemData tile, LevelConfig level) => covers.CreateBox(cell, tile.Index);

    public override SceneObject? MakeView(FrontItemsEntity entity, IMatch3ViewFactory views) => views.GetBox();
}
