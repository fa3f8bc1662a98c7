using Match3;

namespace LevelEditor;

/// <summary>
/// The level that is being drawn: for each cell and layer the id of the element there. A large element stands in its lower left
/// cell; the others it covers lead there, on its own layer.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class Board
{
    [JsonProperty("ElementLinks")]
    private readonly List<ElementLinksData> _linkedElements = [];

    public event Action<int, int>? OnBoardCreated;

    public event Action<ElementPointer, string>? OnElementAdded;

    public event Action<ElementPointer, string>? OnElementRemoved;

    /// <summary>By x, y and slot; nothing is an empty text.</summary>
    [JsonProperty("Nodes")]
    public string[,,]? Elements { get; private set => field = WithAllSlots(value); }

    [JsonProperty]
    public int Width => Elements?.GetLength(0) ?? 0;

    [JsonProperty]
    public int Height => Elements?.GetLength(1) ?? 0;

    public IEnumerable<IntVector2> Cells
    {
        get
        {
            for (int x = 0; x < Width; x++)
                for (int y = 0; y < Height; y++)
                    yield return new IntVector2(x, y);
        }
    }

    /// <summary>Each at the cell that it is kept in.</summary>
    public IEnumerable<(ElementPointer Pointer, string Id)> AllElements
    {
        get
        {
            foreach (var cell in Cells)
            {
                for (int slot = 0; slot < M3EditorUtils.AllElementLayers.Length; slot++)
                {
                    if (Elements![cell.x, cell.y, slot] is { Length: > 0 } id)
                        yield return (new ElementPointer(cell, M3EditorUtils.IntToLayer(slot)), id);
                }
            }
        }
    }

    public void Init(IntVector2 size)
    {
        Elements = new string[size.x, size.y, M3EditorUtils.AllElementLayers.Length];
        for (int x = 0; x < size.x; x++)
            for (int y = 0; y < size.y; y++)
                for (int slot = 0; slot < M3EditorUtils.AllElementLayers.Length; slot++)
                    Elements[x, y, slot] = "";
        OnBoardCreated?.Invoke(Width, Height);
    }

    public bool Contains(IntVector2 cell) => cell.x >= 0 && cell.x < Width && cell.y >= 0 && cell.y < Height;

    /// <summary>Whether an element of this size can stand there.</summary>
    public bool HasRoom(IntVector2 cell, IntVector2 size) =>
        cell.x >= 0 && cell.x + size.x <= Width && cell.y < Height && cell.y - size.y + 1 >= 0;

    /// <summary>Where the element is kept that covers a slot; the slot itself when none does.</summary>
    public ElementPointer GetRootElementPointer(ElementPointer pointer) =>
        FindLink(pointer) is >= 0 and var link ? _linkedElements[link].MainElementPointer : pointer;

    public string GetElement(ElementPointer pointer)
    {
        var (position, layer) = GetRootElementPointer(pointer);
        return Elements![position.x, position.y, M3EditorUtils.LayerToInt(layer)];
    }

    public void SetElement(ElementPointer pointer, string id, IntVector2 size)
    {
        if (!HasRoom(pointer.Position, size))
        {
            Log.Error("Item is out of board! You must check it in Controller/Instrument.");
            return;
        }
        // What is overwritten covers nothing any more.
        _linkedElements.RemoveAll(link => link.MainElementPointer == pointer);
        string last = Elements![pointer.Position.x, pointer.Position.y, M3EditorUtils.LayerToInt(pointer.Layer)];
        if (size.x > 1 || size.y > 1)
            _linkedElements.Add(new ElementLinksData(pointer, [.. Footprint(pointer.Position, size).Where(cell => cell != pointer.Position)]));
        Elements[pointer.Position.x, pointer.Position.y, M3EditorUtils.LayerToInt(pointer.Layer)] = id;
        // Whoever counts elements has to hear of it, too.
        if (last.Length > 0)
            OnElementRemoved?.Invoke(pointer, last);
        OnElementAdded?.Invoke(pointer, id);
    }

    public void RemoveElement(ElementPointer pointer)
    {
        string id = GetElement(pointer);
        if (id.Length == 0)
            return;
        var main = GetRootElementPointer(pointer);
        Elements![main.Position.x, main.Position.y, M3EditorUtils.LayerToInt(main.Layer)] = "";
        if (FindLink(pointer) is >= 0 and var link)
            _linkedElements.RemoveAt(link);
        OnElementRemoved?.Invoke(main, id);
    }

    public void RemoveAllElementsInPosition(IntVector2 position)
    {
        foreach (var layer in M3EditorUtils.AllElementLayers)
            RemoveElement(new ElementPointer(position, layer));
    }

    public Dictionary<Layer, string> GetAllItemsInPosition(IntVector2 position)
    {
        var items = new Dictionary<Layer, string>();
        foreach (var layer in M3EditorUtils.AllElementLayers)
        {
            if (GetElement(new ElementPointer(position, layer)) is { Length: > 0 } id)
                items.Add(layer, id);
        }
        return items;
    }

    public bool NodeHasElementInBoardLayer(IntVector2 position) => GetElement(new ElementPointer(position, Layer.Board)).Length > 0;

    /// <summary>The cells of an element, from its lower left one on.</summary>
    public static IEnumerable<IntVector2> Footprint(IntVector2 cell, IntVector2 size)
    {
        for (int i = 0; i < size.x; i++)
            for (int j = 0; j < size.y; j++)
                yield return new IntVector2(cell.x + i, cell.y - j);
    }

    /// <summary>Older files have no slots for gates and masks.</summary>
    private static string[,,]? WithAllSlots(string[,,]? elements)
    {
        if (elements is null || elements.GetLength(2) >= M3EditorUtils.AllElementLayers.Length)
            return elements;
        var whole = new string[elements.GetLength(0), elements.GetLength(1), M3EditorUtils.AllElementLayers.Length];
        for (int x = 0; x < whole.GetLength(0); x++)
            for (int y = 0; y < whole.GetLength(1); y++)
                for (int slot = 0; slot < whole.GetLength(2); slot++)
                    whole[x, y, slot] = slot < elements.GetLength(2) ? elements[x, y, slot] : "";
        return whole;
    }

    private int FindLink(ElementPointer pointer) => _linkedElements.FindIndex(link =>
        link.MainElementPointer.Layer == pointer.Layer && (link.MainElementPointer.Position == pointer.Position || link.DummyPositions.Contains(pointer.Position)));

    /// <param name="DummyPositions">What the element covers beside its own cell.</param>
    public readonly record struct ElementLinksData(ElementPointer MainElementPointer, IReadOnlyList<IntVector2> DummyPositions);
}
