namespace Match3.ECS;

/// <summary>A pattern and the place where it fits.</summary>
public readonly struct PatternBlueprint(byte[,] pattern, int shiftX, int shiftY)
{
    public byte[,] Pattern { get; } = pattern;

    /// <summary>The cell of the pattern's first corner.</summary>
    public IntVector2 Shift { get; } = new(shiftX, shiftY);
}
