/*
 * Works out which slots of the board must be written to lay, remove, scroll or turn an element or
 * to set walls. The methods only read the board and collect writes in order; nothing on it changes
 * until the returned command is executed, which BoardController does before it pushes the command
 * into the history. Building a ChangeBoardElementsCommand that doesn't combine raises
 * History.MaxIndex at once, even if the command then changes nothing.
 */
using Match3;

namespace LevelEditor.Commands;

/// <summary>Turns what the designer wants into one command.</summary>
public interface IBoardCommandBuilder
{
    IBoardCommand AddElementToBoard(Board board, BoardElement boardElement, bool combineWithPrevious, IReadOnlyList<IntVector2> positions);

    /// <param name="layer">All of them when it is <see cref="Layer.Auto"/>.</param>
    IBoardCommand RemoveElementFromBoard(Board board, Layer layer, bool combineWithPrevious, IReadOnlyList<IntVector2> positions);

    /// <summary>The next variant, direction or number.</summary>
    IBoardCommand ScrollElementOnBoard(Board board, int scroll, Layer layer, IReadOnlyList<IntVector2> positions);

    /// <summary>
    /// BorderSide.None takes the walls of the cell away; any other side replaces what its wall slot
    /// holds.
    /// </summary>
    IBoardCommand SetBorder(Board board, IntVector2 position, BorderSide side, bool isJoining);

    /// <param name="direction">Here y grows upwards.</param>
    IBoardCommand RotateElement(string elementId, IntVector2 position, IntVector2 direction);
}

public sealed class BoardCommandBuilder(EditorConfiguration configuration) : IBoardCommandBuilder
{
    private static readonly IntVector2 RightWall = new(1, 0);
    private static readonly IntVector2 BottomWall = new(0, -1);
    /// <summary>
    /// Walls on both sides are one variant with a direction of its own, not two elements, because a
    /// layer holds one id per cell.
    /// </summary>
    private static readonly IntVector2 BothWalls = new(1, -1);

    public IBoardCommand AddElementToBoard(Board board, BoardElement boardElement, bool combineWithPrevious, IReadOnlyList<IntVector2> positions)
    {
        var writes = new List<ElementData>();
        foreach (var position in FindPlaces(positions, boardElement.Element.Size))
        {
            // A place without room is passed over, and the others are still laid.
            if (board.HasRoom(position, boardElement.Element.Size))
                Place(board, boardElement, position, writes);
        }
        return new ChangeBoardElementsCommand(combineWithPrevious, writes);
    }

    public IBoardCommand RemoveElementFromBoard(Board board, Layer layer, bool combineWithPrevious, IReadOnlyList<IntVector2> positions)
    {
        var writes = new List<ElementData>();
        foreach (var position in positions)
        {
            var items = board.GetAllItemsInPosition(position);
            if (layer == Layer.Auto)
            {
                writes.AddRange(items.Select(item => Removal(position, item.Key, item.Value)));
                continue;
            }
            // The cell itself goes last.
            if (!items.TryGetValue(layer, out string? id) || (layer == Layer.Board && items.Count > 1))
                continue;
            writes.Add(Removal(position, layer, id));
            // Place lays an amber over each lotus, so taking the amber takes the lotus beneath it
            // along in the same command.
            if (IsA(ElementType.AMBER, id) && items.TryGetValue(Layer.Middle, out string? inside) && IsA(ElementType.LOTUS, inside))
                writes.Add(Removal(position, Layer.Middle, inside));
        }
        return new ChangeBoardElementsCommand(combineWithPrevious, writes);
    }

    public IBoardCommand ScrollElementOnBoard(Board board, int scroll, Layer layer, IReadOnlyList<IntVector2> positions)
    {
        var writes = new List<ElementData>();
        foreach (var position in positions)
        {
            // The highest layer value wins. On an empty cell FirstOrDefault gives a pair whose
            // Value is null; that becomes an empty id, which is passed over below.
            string id = layer == Layer.Auto
                ? board.GetAllItemsInPosition(position).OrderByDescending(static item => item.Key).FirstOrDefault().Value ?? ""
                : board.GetElement(new ElementPointer(position, layer));
            if (id.Length > 0 && Scroll(configuration.GetBoardElementById(id), scroll) is { } next)
                writes.Add(new ElementData(position, next.Element.Size, next.ToolbarItem.Layer, next.TiledId));
        }
        // Takes the number of the command before it, so one undo takes back a whole run of
        // scrolling together with that command.
        return new ChangeBoardElementsCommand(combineWithPrevious: true, writes);
    }

    public IBoardCommand RotateElement(string elementId, IntVector2 position, IntVector2 direction)
    {
        // A diagonal such as (1, 1) is refused. EmptyCommand, unlike a real command, leaves
        // History.MaxIndex as it is.
        if ((direction.x != 0 && direction.y != 0) || elementId.Length == 0)
            return new EmptyCommand();
        var element = configuration.GetBoardElementById(elementId);
        if (element.ToolbarItem.Elements[element.Index] is not DirectionElement turned
            || turned.GetElementIndexByDirection(direction) is not (>= 0 and var index))
            return new EmptyCommand();
        // Set before TiledId is read, so that the id written can follow the new direction.
        element.Direction = index;
        return new ChangeBoardElementsCommand(
            combineWithPrevious: false, [new ElementData(position, turned.Size, element.ToolbarItem.Layer, element.TiledId)]);
    }

    public IBoardCommand SetBorder(Board board, IntVector2 position, BorderSide side, bool isJoining)
    {
        if (side == BorderSide.None)
            return RemoveElementFromBoard(board, Layer.Walls, isJoining, [position]);
        // Both flags are tested first, since such a side also has Right; whatever lacks Right
        // counts as Bottom.
        var direction = side.HasFlag(BorderSide.Right | BorderSide.Bottom) ? BothWalls : side.HasFlag(BorderSide.Right) ? RightWall : BottomWall;
        return configuration.GetElementOfType(ElementType.WALL) is { Elements: [DirectionElement turned, ..] } wall
            ? AddElementToBoard(board, new BoardElement(wall, 0, 1, turned.GetElementIndexByDirection(direction)), isJoining, [position])
            : new EmptyCommand();
    }

    /// <summary>Large elements stand side by side, as many as fit into the chosen cells. A single cell is where one begins.</summary>
    private static IEnumerable<IntVector2> FindPlaces(IReadOnlyList<IntVector2> cells, IntVector2 size)
    {
        // A single cell skips the fitting below, so a large element may reach beyond it; HasRoom
        // then decides.
        if (size == IntVector2.One || cells.Count == 1)
            return cells;
        var free = cells.ToHashSet();
        var places = new List<IntVector2>();
        foreach (var cell in cells.OrderByDescending(static cell => cell.y).ThenBy(static cell => cell.x))
        {
            // Each cell is used once. With a size of 2×1 and x from 0 to 4 chosen in one row,
            // elements begin at 0 and 2, and cell 4 stays as it is.
            if (!Board.Footprint(cell, size).All(free.Contains))
                continue;
            places.Add(cell);
            free.ExceptWith(Board.Footprint(cell, size));
        }
        return places;
    }

    /// <summary>
    /// Adds the writes for one element in the order in which they must run: conflicts go first,
    /// then missing board tiles are laid, then the element itself. Put later, a removal could take
    /// away what was just laid. All lookups see the board as it is before the command, not the
    /// writes collected so far; a tile asked for twice does no harm, since Execute skips a slot
    /// that already holds the id.
    /// </summary>
    private void Place(Board board, BoardElement boardElement, IntVector2 position, List<ElementData> writes)
    {
        var (size, layer) = (boardElement.Element.Size, boardElement.ToolbarItem.Layer);
        foreach (var conflict in configuration.ElementsCompatibility.FindConflicts(board, position, boardElement))
            writes.Add(Removal(conflict.Position, conflict.Layer, board.GetElement(conflict)));
        if (layer is not (Layer.Board or Layer.Walls))
        {
            var tile = new BoardElement(configuration.GetElementOfType(ElementType.BOARD)!);
            foreach (var cell in Board.Footprint(position, size).Where(cell => !board.NodeHasElementInBoardLayer(cell)))
                writes.Add(new ElementData(cell, tile.Element.Size, Layer.Board, tile.TiledId));
        }
        writes.Add(new ElementData(position, size, layer, boardElement.TiledId));
        if (boardElement.ElementType == ElementType.LOTUS)
        {
            var amber = new BoardElement(configuration.GetElementOfType(ElementType.AMBER)!);
            writes.Add(new ElementData(position, amber.Element.Size, Layer.Front, amber.TiledId));
        }
    }

    /// <returns>Null when there is nothing behind the last variant, or the element is a large one.</returns>
    private static BoardElement? Scroll(BoardElement element, int scroll)
    {
        var item = element.ToolbarItem;
        // One large variant rules out the whole item, so the caller can take the scrolled cell as
        // the element's only one.
        if (item.Elements.Exists(static variant => variant.Size != IntVector2.One))
            return null;
        // Control is read while the command is built. An item with both number and direction
        // counts with Control held and turns without it. Plain variants don't wrap: with three of
        // them, going on from index 2 gives null.
        if (item.HasNumber && KeyboardCommands.IsControlHeld)
            element.Number -= scroll;
        else if (item.HasDirection)
            element.Rotate(scroll);
        else if (element.Index + scroll is var index && index >= 0 && index < item.Elements.Count)
            element.Index = index;
        else
            return null;
        return element;
    }

    /// <summary>
    /// Carries the size of what is removed, not of what replaces it, because undo lays the old
    /// element again with the size stored here.
    /// </summary>
    private RemoveElementFromBoardData Removal(IntVector2 position, Layer layer, string id) =>
        new(position, configuration.GetBoardElementById(id).Element.Size, layer);

    private bool IsA(ElementType type, string id) => configuration.GetBoardElementById(id).ElementType == type;
}
