using Match3;

namespace LevelEditor;

/// <summary>The part of the board that a level takes, and the empty columns and rows around it.</summary>
/// <param name="First">The first cell of the board that belongs to it.</param>
/// <param name="Place">Where that cell lies in the level.</param>
public readonly record struct LevelFrame(IntVector2 First, IntVector2 Cells, IntVector2 Place, IntVector2 Size)
{
    /// <summary>No level is shifted further, and larger ones would not fit into memory.</summary>
    private const int FurthestShift = 100;

    /// <param name="margins">Columns and rows that the level had around its cells when it was opened.</param>
    /// <exception cref="InvalidDataException">There is no cell at all.</exception>
    public static LevelFrame Of(Board board, IntVector2 shift, Margins margins)
    {
        if (shift.x is < -FurthestShift or > FurthestShift || shift.y is < -FurthestShift or > FurthestShift)
            throw new InvalidDataException($"The level can't be shifted by {shift.x}, {shift.y}.");
        var cells = board.Cells.Where(board.NodeHasElementInBoardLayer).ToList();
        if (cells.Count == 0)
            throw new InvalidDataException("The level has no cells.");
        var first = new IntVector2(cells.Min(static cell => cell.x), cells.Min(static cell => cell.y));
        var last = new IntVector2(cells.Max(static cell => cell.x), cells.Max(static cell => cell.y));
        var count = last - first + IntVector2.One;
        return new LevelFrame(
            first,
            count,
            new IntVector2(Math.Max(shift.x, 0), Math.Max(shift.y, 0)) + margins.Before,
            count + new IntVector2(Math.Abs(shift.x), Math.Abs(shift.y)) + margins.Before + margins.Behind);
    }

    public IEnumerable<IntVector2> BoardCells()
    {
        for (int x = 0; x < Cells.x; x++)
            for (int y = 0; y < Cells.y; y++)
                yield return First + new IntVector2(x, y);
    }

    /// <summary>The number of a cell of the board in the layers of the level; −1 outside.</summary>
    public int IndexOf(IntVector2 cell)
    {
        var place = cell - First + Place;
        return place.x >= 0 && place.y >= 0 && place.x < Size.x && place.y < Size.y ? place.x + Size.x * place.y : -1;
    }

    /// <summary>The cell of the board that has a number in the layers of the level.</summary>
    public IntVector2 CellAt(int index) => new IntVector2(index % Size.x, index / Size.x) - Place + First;
}

/// <param name="Before">At the left and above.</param>
/// <param name="Behind">At the right and below.</param>
public readonly record struct Margins(IntVector2 Before, IntVector2 Behind);
