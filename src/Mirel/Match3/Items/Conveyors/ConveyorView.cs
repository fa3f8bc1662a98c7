/*
 * Draws one conveyor piece from its own link and those of the pieces before and after it.
 * ConnectEntity looks up which piece feeds this one, picks the straight or bent sprite from the
 * way in and the way out, and turns the arrow. If the target isn't the next cell, it also adds
 * caps at both ends of the gap, unless a portal is there. The lookups go through the conveyors in
 * the shared contexts, so the pieces need their targets before views connect.
 */
namespace Match3.ECS.View;

/// <summary>A straight piece or a bend, as things come and go. Where a loop is interrupted, caps show its ends.</summary>
public sealed class ConveyorView : EntityView<BackItemsEntity>
{
    [Authored] private SpriteRenderer _renderer;

    /// <summary>Tells which way things go. Drawn on the right side.</summary>
    [Authored] private SceneObject _arrow;

    // The bends are named by their two open sides: left, right, up, down.
    [Authored] private Sprite _spriteH, _spriteV, _spriteLD, _spriteLU, _spriteRD, _spriteRU;

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        var cell = Entity!.position.Value;
        var (next, directionOut) = (Entity.conveyor.TargetPoint, Entity.conveyor.StepDirection);
        // Without a direct feeder the piece is drawn straight along its way out.
        AssignSpriteByDirections(GetDirectionIn(cell) ?? directionOut, directionOut);
        _arrow.LocalAngle = ViewFacade.ToZEulerAngle(directionOut) - 90;
        if (next == cell + directionOut)
            return;
        if (IsFreeOfPortal(cell, directionOut))
            AddCloser(directionOut, directionOut);
        if (FindPiece(piece => piece.position.Value == next) is not { conveyor.StepDirection: var nextDirection })
            return;
        // The cap for the other end hangs on this view too. From (5, 2) to (0, 2) with direction
        // (1, 0) the shift is (-5, 0) - (1, 0) = (-6, 0), one cell before the target.
        if (IsFreeOfPortal(next, -nextDirection))
            AddCloser(next - cell - nextDirection, -nextDirection);
    }

    /// <summary>Null where things come from beyond a gap.</summary>
    private static IntVector2? GetDirectionIn(IntVector2 cell) =>
        FindPiece(piece => piece.conveyor.TargetPoint == cell) is { } feeding && feeding.position.Value + feeding.conveyor.StepDirection == cell
            ? feeding.conveyor.StepDirection
            : null;

    private static BackItemsEntity? FindPiece(Func<BackItemsEntity, bool> condition) =>
        Contexts.sharedInstance.backItems.GetGroup(BackItemsMatcher.Conveyor).FirstOrDefault(condition);

    private void AssignSpriteByDirections(IntVector2 directionIn, IntVector2 directionOut)
    {
        // A side is open if things leave by it or enter from it, and y grows downwards: in (1, 0)
        // and out (0, 1) open left and down.
        bool left = directionOut.x < 0 || directionIn.x > 0, right = directionOut.x > 0 || directionIn.x < 0;
        bool up = directionOut.y < 0 || directionIn.y > 0, down = directionOut.y > 0 || directionIn.y < 0;
        // Turning straight back opens one side only and keeps the current sprite.
        _renderer.Sprite = (left, right, up, down) switch
        {
            (true, true, _, _) => _spriteH,
            (_, _, true, true) => _spriteV,
            (true, _, _, true) => _spriteLD,
            (true, _, true, _) => _spriteLU,
            (_, true, _, true) => _spriteRD,
            (_, true, true, _) => _spriteRU,
            _ => _renderer.Sprite,
        };
    }

    /// <summary>A portal shows by itself where things go.</summary>
    private static bool IsFreeOfPortal(IntVector2 cell, IntVector2 side)
    {
        // Portals matter only for caps above or below a cell.
        if (side.y == 0)
            return true;
        foreach (var portal in Contexts.sharedInstance.board.GetGroup(BoardMatcher.PortalTo))
        {
            // Below the cell a portal's entrance counts, above it a portal's exit.
            if (cell == (side.y > 0 ? portal.position.Value : portal.portalTo.TargetPosition))
                return false;
        }
        return true;
    }

    private void AddCloser(IntVector2 shift, IntVector2 direction)
    {
        Configuration.ViewPrefabs.GetConveyorCloserPrefab(direction)?.Copy(Owner).LocalPosition = ViewFacade.PositionToBoard(shift);
    }
}
