using Match3.ECS;

namespace Match3.Elements;

/// <summary>Breaks slowly, so that a spirit in it can flee.</summary>
public sealed class SpiritFrameKind() : BlockerKind(FrontItemsComponentsLookup.SpiritFrame)
{
    public override char Sign => 's';

    public override string Tile => "front_sf";

    public override void Create(FrontItemsContext covers, IntVector2 cell, ForegroundItemData tile, LevelConfig level)
    {
        covers.CreateSpiritFrame(cell, tile.Index);
        if (tile is ForegroundSpiritFrameData { WithinSpirit: true })
            covers.CreateMrSpirit(cell);
    }

    public override int GetDestroyTicks(M3Settings settings) => settings.DestroyTicks;

    public override SceneObject? MakeView(FrontItemsEntity entity, IMatch3ViewFactory views) => views.GetSpiritFrame();
}

/// <summary>Lives in a frame.</summary>
public sealed class MrSpiritKind() : CoverKind(FrontItemsComponentsLookup.MrSpirit)
{
    public override char Sign => 'S';

    public override Target Target => Target.SPIRIT;

    public override M3SoundEnum? CollectSound => M3SoundEnum.MirelGet;

    public override SceneObject? MakeView(FrontItemsEntity entity, IMatch3ViewFactory views) => views.GetMrSpirit();
}
