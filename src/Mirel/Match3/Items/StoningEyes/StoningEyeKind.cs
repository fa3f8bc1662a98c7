using Match3.ECS.Systems;

namespace Match3.Elements;

/// <summary>Turns to stone what it looks at.</summary>
public sealed class StoningEyeKind() : ItemKind(ItemsComponentsLookup.StoningEye)
{
    public override char Sign => '0';

    public override string Tile => "eye";

    public override bool IsOf(MidItemType type) => type == MidItemType.STONING_EYE;

    public override void Create(ItemsContext items, IntVector2 cell, MiddleItemData tile)
    {
        var data = (EyeItemData)tile;
        if (data.Direction == IntVector2.Zero)
        {
            FillBoardSystem.ReportDesignError($"Freeze eye direction is (0,0) at {cell}!");
            return;
        }
        var eye = items.CreateStoningEye(cell, data.Direction);
        if (data.IsOff)
            eye.AddStunned(1);
    }

    public override SceneObject? MakeView(ItemsEntity entity, IMatch3ViewFactory views) => views.GetEye();
}
