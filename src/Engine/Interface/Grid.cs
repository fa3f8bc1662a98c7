namespace Engine;

/// <summary>Children of one size in rows or columns. A last one that isn't full is aligned like the others.</summary>
public class Grid : LayoutGroup
{
    [Authored]
    public Vector2 CellSize { get => field; set => Change(ref field, value); } = new(100);

    [Authored]
    public Vector2 Spacing { get => field; set => Change(ref field, value); }

    /// <summary>Columns are filled before rows.</summary>
    [Authored]
    public bool ByColumns { get => field; set => Change(ref field, value); }

    /// <summary>So many cells side by side, or below each other when filled by columns; 0 for as many as fit.</summary>
    [Authored]
    public int PerLine { get => field; set => Change(ref field, value); }

    private Axis Line => ByColumns ? Axis.Y : Axis.X;

    protected override Lengths MeasureChildren(Axis axis)
    {
        int count = Children.Length;
        // Along its lines a grid can do with one cell; a square is pleasant.
        if (axis == Line && PerLine <= 0)
            return new Lengths(Needed(axis, Math.Min(count, 1)), Needed(axis, (int)MathF.Ceiling(MathF.Sqrt(count))));
        float needed = Needed(axis, axis == Line ? Math.Min(PerLine, count) : CountLines(count));
        return new Lengths(needed, needed);
    }

    protected override void Arrange(Axis axis)
    {
        int count = Children.Length;
        int perLine = CellsPerLine;
        float step = Along(CellSize, axis) + Along(Spacing, axis);
        float start = StartOf(axis, Needed(axis, axis == Line ? Math.Min(perLine, count) : CountLines(count)) - PaddingAlong(axis));
        int lastLine = Math.Max(count - 1, 0) / perLine;
        float free = axis == Line && lastLine > 0 ? ((lastLine + 1) * perLine - count) * step * AlignAlong(axis) : 0;
        for (int i = 0; i < count; i++)
        {
            float before = i / perLine == lastLine ? free : 0;
            Children[i].Place(axis, start + before + (axis == Line ? i % perLine : i / perLine) * step, Along(CellSize, axis));
        }
    }

    private int CellsPerLine => PerLine > 0 ? PerLine : CountFitting(Line);

    private int CountLines(int count) => (count + CellsPerLine - 1) / CellsPerLine;

    private int CountFitting(Axis axis)
    {
        float step = Along(CellSize, axis) + Along(Spacing, axis);
        float room = LengthOf(axis) - PaddingAlong(axis) + Along(Spacing, axis);
        return step <= 0 ? 1 : Math.Max(1, (int)(room / step + 1e-3f));
    }

    private float Needed(Axis axis, int cells) =>
        PaddingAlong(axis) + cells * Along(CellSize, axis) + Math.Max(cells - 1, 0) * Along(Spacing, axis);
}
