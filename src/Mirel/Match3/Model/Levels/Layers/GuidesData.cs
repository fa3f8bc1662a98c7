namespace Match3;

/// <summary>A step of the path that leads ingredients to their cauldron; zero where there is no path.</summary>
public sealed class GuidesData : TokenLevelItem
{
    public IntVector2 Direction { get; init; }

    public static List<GuidesData> ParseData(int[] data, int width, IReadOnlyDictionary<int, string> tileNames) =>
        [.. Names(data, tileNames).Select(name => new GuidesData { Direction = GetItemDirection(name, 2) })];
}
