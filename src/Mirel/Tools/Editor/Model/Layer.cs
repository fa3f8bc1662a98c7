namespace LevelEditor;

/// <summary>What lies over what in a cell; greater values are drawn later.</summary>
public enum Layer
{
    /// <summary>None: in requests it means all layers, or the element's own.</summary>
    Auto = 0,
    Masks = -4,
    Board = -3,
    Back = -2,
    SludgerSpawn = -1,
    Middle = 1,
    Front = 2,
    Guides = 3,
    Gravity = 4,
    Walls = 5,
    Gates = 6,
}

public static class M3EditorUtils
{
    /// <summary>In the order of a cell's slots; files depend on it.</summary>
    public static readonly Layer[] AllElementLayers =
        [Layer.Back, Layer.Board, Layer.Front, Layer.Gravity, Layer.Guides, Layer.Middle, Layer.Walls, Layer.SludgerSpawn, Layer.Gates, Layer.Masks];

    /// <summary>−1 for what is no slot.</summary>
    public static int LayerToInt(Layer layer) => Array.IndexOf(AllElementLayers, layer);

    public static Layer IntToLayer(int slot) => AllElementLayers.ElementAtOrDefault(slot);
}
