namespace Match3;

/// <summary>A part of a gate; parts of one index and colour make up one gate.</summary>
public sealed class GateData : TokenLevelItem
{
    public IntVector2 Position { get; init; }

    public int Index { get; init; }

    public int Color { get; init; }

    public static List<GateData> ParseData(int[] data, int boardWidth, IReadOnlyDictionary<int, string> tileNames) =>
        [.. Marks(data, boardWidth, tileNames).Select(mark => ParseToGateData(mark.Name, mark.Position)).OfType<GateData>()];

    public static GateData? ParseToGateData(string name, IntVector2 position) =>
        name.StartsWith("front_gate", StringComparison.Ordinal)
            ? new GateData { Position = position, Index = GetNumAt(name, 3), Color = GetNumAt(name, 2) }
            : null;
}
