/*
 * Draws a strip by giving each point its own width and colour and leaving the triangles to Ribbon.
 * Changes of points and looks only mark the mesh as stale, so several in a row cost one Build when
 * the mesh is next read. InWorld merely swaps the matrix and needs no new mesh.
 */
namespace Engine;

/// <summary>A line through any number of points.</summary>
public sealed class LineRenderer : Graphic
{
    /// <summary>
    /// A field, because Space returns a reference and that needs storage which outlives the call.
    /// </summary>
    private static readonly Matrix4x4 World = Matrix4x4.Identity;

    private readonly List<Vector3> _points = [];
    /// <summary>
    /// Kept between builds and only ever grown, so it may be longer than the points.
    /// </summary>
    private RibbonPoint[] _ribbon = [];

    [Authored]
    public List<Vector3> Points
    {
        // A copy: adding to it leaves the line as it is until the list is assigned back.
        get => [.. _points];
        set => SetPoints(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(value));
    }

    /// <summary>The points are places in the world; otherwise they move with the object.</summary>
    [Authored]
    public bool InWorld { get; set; }

    [Authored]
    public bool Closed { get => field; set => Change(ref field, value); }

    [Authored]
    public float Width { get => field; set => Change(ref field, value); } = 1;

    /// <summary>Factor of the width, from the first point (0) to the last (1).</summary>
    [Authored]
    public Curve? WidthCurve { get => field; set => Change(ref field, value); }

    [Authored]
    public Gradient Gradient { get => field; set => Change(ref field, value); } = Gradient.White;

    [Authored]
    public Sprite? Sprite { get => field; set => Change(ref field, value); }

    protected internal override ref readonly Matrix4x4 Space => ref InWorld ? ref World : ref base.Space;

    public void SetPoints(ReadOnlySpan<Vector3> points)
    {
        _points.Clear();
        _points.AddRange(points);
        MarkChanged();
    }

    protected override void Build(Mesh mesh)
    {
        if (_ribbon.Length < _points.Count)
            _ribbon = new RibbonPoint[_points.Count];
        for (int i = 0; i < _points.Count; i++)
        {
            // Counts points, not length: the third of five gets 0.5 however far apart they lie.
            float part = _points.Count > 1 ? (float)i / (_points.Count - 1) : 0;
            _ribbon[i] = new RibbonPoint(_points[i], Width * (WidthCurve?.At(part) ?? 1), Gradient.At(part));
        }
        Ribbon.Add(mesh, _ribbon.AsSpan(0, _points.Count), Sprite ?? Sprite.White, Closed);
    }

    private void Change<T>(ref T field, T value)
    {
        field = value;
        MarkChanged();
    }
}
