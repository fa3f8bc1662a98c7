using Match3;

namespace LevelEditor;

/// <summary>Which elements may share a cell.</summary>
public sealed class ElementsCompatibility
{
    private EditorConfiguration _configuration = null!;

    /// <summary>Row by row: for each element that lies there, whether each new one may join it.</summary>
    [Authored] public Spreadsheet Data { get; set; } = new();

    /// <summary>Brings the table to the number of elements there are; new ones go with nothing until somebody says so.</summary>
    public void Init(EditorConfiguration configuration)
    {
        _configuration = configuration;
        int count = Enum.GetValues<ElementType>().Length;
        var fitted = new Spreadsheet(count);
        int known = Math.Min(count, Data.Size);
        for (int x = 0; x < known; x++)
            for (int y = 0; y < known; y++)
                fitted[x, y] = Data[x, y];
        Data = fitted;
    }

    /// <summary>What has to go when the element is laid there.</summary>
    public HashSet<ElementPointer> FindConflicts(Board board, IntVector2 position, BoardElement boardElement)
    {
        var conflicts = new HashSet<ElementPointer>();
        foreach (var cell in Board.Footprint(position, boardElement.Element.Size).Where(board.Contains))
        {
            foreach (var (layer, id) in board.GetAllItemsInPosition(cell))
            {
                if (!Data[(int)boardElement.ElementType, (int)_configuration.GetBoardElementById(id).ElementType])
                    conflicts.Add(board.GetRootElementPointer(new ElementPointer(cell, layer)));
            }
        }
        return conflicts;
    }
}

/// <summary>A square table of answers.</summary>
public sealed class Spreadsheet
{
    private bool[] _data;

    public Spreadsheet() : this(0)
    {
    }

    public Spreadsheet(int size) => _data = new bool[size * size];

    public int Size => (int)MathF.Sqrt(_data.Length);

    /// <summary>As people write it: a line of 0 and 1 for each row.</summary>
    [Authored]
    public List<string> Rows
    {
        get => [.. _data.Chunk(Math.Max(Size, 1)).Select(static row => string.Concat(row.Select(static answer => answer ? '1' : '0')))];
        set => _data = [.. value.SelectMany(static row => row).Select(static answer => answer == '1')];
    }

    public bool this[int x, int y]
    {
        get => _data[x + y * Size];
        set => _data[x + y * Size] = value;
    }
}
