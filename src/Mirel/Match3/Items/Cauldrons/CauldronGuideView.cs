using Match3.ECS.Components.Items;

namespace Match3.ECS.View;

/// <summary>A tile of the path to a cauldron: straight, a corner, or the half that an ingredient leaves uncovered.</summary>
public sealed class CauldronGuideView : EntityView<BackItemsEntity>
{
    private const int EntranceOrder = 6;
    private const int TopRightPart = 2;

    /// <summary>From each part of a cauldron to its main one, the lower left.</summary>
    private static readonly IntVector2[] CauldronPartsOffsets = [IntVector2.Zero, IntVector2.Down, IntVector2.DownLeft, IntVector2.Left];

    [Authored] private SpriteRenderer _spriteRenderer;

    /// <summary>The corner is drawn from the right side to the upper one, the others pointing down.</summary>
    [Authored] private Sprite _corner, _line, _halfLine;

    /// <summary>For each part of the cauldron, in the order of the offsets, one from the side and one from above or below.</summary>
    [Authored] private Sprite[] _entrances = [];

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        var directionIn = GetDirectionToEntryFor(Entity!.position.Value);
        var directionOut = (IntVector2)Entity.cauldronGuide.Direction;
        bool isCorner = directionIn != IntVector2.Zero && directionIn + directionOut != IntVector2.Zero;
        _spriteRenderer.Sprite = isCorner ? _corner : _line;
        _spriteRenderer.Owner.LocalAngle = isCorner ? GetCornerAngle(directionIn, directionOut) : ViewFacade.ToZEulerAngle(directionOut);
        TryAddCauldronEntrance();
        ChangeSpriteIfCovered();
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        if (component is CoveredComponent)
            ChangeSpriteIfCovered();
    }

    /// <summary>Where the path comes from; zero at its start.</summary>
    private static IntVector2 GetDirectionToEntryFor(IntVector2 cell)
    {
        var ground = Contexts.sharedInstance.backItems;
        foreach (var side in IntVector2.SideDirections)
        {
            if (ground.GetCauldronGuideIn(cell + side) is { } guide && side + guide.cauldronGuide.Direction == IntVector2.Zero)
                return side;
        }
        return IntVector2.Zero;
    }

    private static float GetCornerAngle(IntVector2 from, IntVector2 to)
    {
        bool isCounterClockwise = from.x * to.y - from.y * to.x < 0;
        return ViewFacade.ToZEulerAngle(from) + (isCounterClockwise ? -90 : 180);
    }

    private void TryAddCauldronEntrance()
    {
        var direction = (IntVector2)Entity!.cauldronGuide.Direction;
        if (GetCauldronPartIndex(Entity.position.Value + direction) is not (>= 0 and var part))
            return;
        bool isVertical = direction.x == 0;
        var entrance = new SceneObject("Entrance", Owner) { LocalPosition = ViewFacade.PositionToBoard(direction) };
        // This one is drawn from the other side.
        if (part == TopRightPart && !isVertical)
            entrance.LocalScale = new Vector3(-1, 1, 1);
        var picture = entrance.Add<SpriteRenderer>();
        picture.Sprite = _entrances[(2 * part) + (isVertical ? 1 : 0)];
        picture.SortingLayer = _spriteRenderer.SortingLayer;
        picture.Order = EntranceOrder;
    }

    /// <summary>−1 where no cauldron stands.</summary>
    private static int GetCauldronPartIndex(IntVector2 cell)
    {
        var items = Contexts.sharedInstance.items;
        return items.GetCauldronIn(cell) is null
            ? -1
            : Array.FindIndex(CauldronPartsOffsets, offset => items.GetCauldronIn(cell + offset) is { cauldron.IsMainPart: true });
    }

    private void ChangeSpriteIfCovered()
    {
        if (!Entity!.isCovered)
            return;
        _spriteRenderer.Sprite = _halfLine;
        _spriteRenderer.Owner.LocalAngle = ViewFacade.ToZEulerAngle(Entity.cauldronGuide.Direction);
    }
}
