namespace LevelEditor;

/// <summary>An element as it was chosen: with its variant, direction and number.</summary>
public struct BoardElement(ToolbarItem item, int index, int number, int direction)
{
    public BoardElement(ToolbarItem item) : this(item, 0, item is { HasNumber: true, MaxNumber: >= 1 } ? 1 : 0, 0)
    {
    }

    public ToolbarItem ToolbarItem { get; } = item;

    public int Index { get; set; } = index;

    /// <summary>−1 for an element without one.</summary>
    public int Direction { get; set; } = item.HasDirection ? direction : -1;

    /// <summary>Takes only numbers that the element can have.</summary>
    public int Number
    {
        get;
        set => field = value > 0 && value <= ToolbarItem.MaxNumber ? value : field;
    } = number;

    /// <summary>Level files can name more than there are settings for.</summary>
    public readonly bool HasKnownNumber => !ToolbarItem.HasNumber || (Number > 0 && Number <= ToolbarItem.MaxNumber);

    public readonly ElementType ElementType => ToolbarItem.Type;

    public readonly Element Element => Direction >= 0 && ToolbarItem.Elements[Index] is DirectionElement turned
        ? turned.Elements[Direction].Element
        : ToolbarItem.Elements[Index];

    /// <summary>Its name in level files.</summary>
    public readonly string TiledId => ToolbarItem.HasNumber ? $"{Element.Id}_{Number}" : Element.Id;

    /// <summary>Turns it to the next direction that it can have.</summary>
    public void Rotate(int delta)
    {
        var directions = ((DirectionElement)ToolbarItem.Elements[Index]).Elements;
        do
        {
            Direction += delta;
            if (Direction < 0)
                Direction = directions.Count - 1;
            else if (Direction >= directions.Count)
                Direction = 0;
        }
        while (directions[Direction].Element.Id.Length == 0);
    }
}
