using Match3;

namespace LevelEditor.Commands;

/// <summary>What one slot of the board is to hold; an empty id takes away what is there.</summary>
[JsonObject(MemberSerialization.OptIn)]
public class ElementData(IntVector2 position, IntVector2 size, Layer layer, string id)
{
    [JsonConstructor]
    protected ElementData() : this(default, default, default, "")
    {
    }

    [JsonProperty] public Layer Layer { get; private set; } = layer;

    [JsonProperty("ItemID")] public string Id { get; private set; } = id;

    [JsonProperty] public int PosX { get; private set; } = position.x;

    [JsonProperty] public int PosY { get; private set; } = position.y;

    [JsonProperty] public int Width { get; private set; } = size.x;

    [JsonProperty] public int Height { get; private set; } = size.y;

    /// <summary>Of a large element its lower left cell; to remove one, any cell that it covers.</summary>
    public IntVector2 Position => new(PosX, PosY);

    public IntVector2 Size => new(Width, Height);
}

public sealed class RemoveElementFromBoardData : ElementData
{
    public RemoveElementFromBoardData(IntVector2 position, IntVector2 size, Layer layer) : base(position, size, layer, "")
    {
    }

    [JsonConstructor]
    private RemoveElementFromBoardData()
    {
    }
}
