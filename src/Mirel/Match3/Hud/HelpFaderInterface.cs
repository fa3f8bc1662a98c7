namespace Match3.Hud;

/// <summary>
/// Darkens the screen and leaves holes with soft, round edges: for cells of the board, or for something beside it. Touches pass.
/// </summary>
public sealed class HelpFaderInterface : Graphic
{
    private const float ShowTime = 0.6f;

    /// <summary>Far beyond the edges of every window.</summary>
    private const float FullSize = 4000;

    /// <summary>Of the net on which the darkness is drawn around a hole.</summary>
    private const float Step = 5;

    /// <summary>Half the width of a hole's edge.</summary>
    private const float Softness = 5;

    private Rect _room;
    private Func<Vector2, float> _distance = static _ => float.MaxValue;
    private float _timer;
    private bool _needShow;

    protected override Color DrawnColor => Color.WithAlpha(Color.A * _timer / ShowTime);

    /// <param name="holes">Cells side by side share one hole.</param>
    public void ShowCells(List<IntVector2> holes)
    {
        float half = BoardPlaces.CellSize / 2;
        var cells = holes.ConvertAll(cell => ToOwn(BoardPlaces.Of(cell)));
        Show(Enclose(cells, half), point => DistanceToCells(point, cells, half));
    }

    public void ShowCircle(IntVector2 cell, float radius) => ShowCircle(BoardPlaces.Of(cell), radius);

    /// <param name="place">In the world of the interface.</param>
    public void ShowCircle(Vector2 place, float radius)
    {
        var center = ToOwn(place);
        Show(Enclose([center], radius), point => Vector2.Distance(point, center) - radius);
    }

    public void ShowInterfaceRect(Area element, float radius)
    {
        var rect = element.WorldRect;
        var (center, half) = (ToOwn(rect.Center), rect.Size / 2 - new Vector2(radius));
        Show(Enclose([center], MathF.Max(rect.Width, rect.Height) / 2),
            point => Vector2.Max(Vector2.Abs(point - center) - half, Vector2.Zero).Length() - radius);
    }

    /// <summary>The darkness fades.</summary>
    public void Hide() => _needShow = false;

    protected override void OnFrame()
    {
        bool wasClear = _timer == 0;
        _timer = Math.Clamp(_timer + (_needShow ? Time.Delta : -Time.Delta), 0, ShowTime);
        if (wasClear != (_timer == 0))
            MarkChanged();
    }

    protected override void Build(Mesh mesh)
    {
        if (_timer == 0)
            return;
        var room = _room;
        AddDark(mesh, -FullSize, room.Top, FullSize, FullSize);
        AddDark(mesh, -FullSize, -FullSize, FullSize, room.Y);
        AddDark(mesh, -FullSize, room.Y, room.X, room.Top);
        AddDark(mesh, room.Right, room.Y, FullSize, room.Top);
        int columns = (int)MathF.Ceiling(room.Width / Step), rows = (int)MathF.Ceiling(room.Height / Step);
        if (columns == 0 || rows == 0)
            return;
        int first = mesh.VertexCount;
        for (int row = 0; row <= rows; row++)
        {
            for (int column = 0; column <= columns; column++)
            {
                var point = room.Min + room.Size * new Vector2(column / (float)columns, row / (float)rows);
                float darkness = Math.Clamp(0.5f + _distance(point) / (2 * Softness), 0, 1);
                mesh.Add(new Vector3(point, 0), default, Tint.From(Color.White, darkness));
            }
        }
        for (int row = 0; row < rows; row++)
        {
            for (int column = 0; column < columns; column++)
            {
                int corner = first + row * (columns + 1) + column, above = corner + columns + 1;
                mesh.AddTriangle(corner, above, above + 1);
                mesh.AddTriangle(corner, above + 1, corner + 1);
            }
        }
    }

    private static Rect Enclose(List<Vector2> places, float reach)
    {
        if (places.Count == 0)
            return default;
        var (min, max) = (places[0], places[0]);
        foreach (var place in places)
            (min, max) = (Vector2.Min(min, place), Vector2.Max(max, place));
        return Rect.FromCorners(min, max).Grow(reach + Softness);
    }

    /// <summary>Negative within. A cell's corner is round only where no other cell touches it.</summary>
    private static float DistanceToCells(Vector2 point, List<Vector2> cells, float half)
    {
        // How much of a small window around the point is clear: that rounds both kinds of corners.
        const float Window = 9;
        float clear = 0;
        foreach (var cell in cells)
        {
            var near = Vector2.Max(point - new Vector2(Window), cell - new Vector2(half));
            var far = Vector2.Min(point + new Vector2(Window), cell + new Vector2(half));
            if (far.X > near.X && far.Y > near.Y)
                clear += (far.X - near.X) * (far.Y - near.Y);
        }
        return (0.5f - clear / (4 * Window * Window)) * 2 * Window;
    }

    private static void AddDark(Mesh mesh, float left, float bottom, float right, float top)
    {
        if (right > left && top > bottom)
            mesh.Add(new Rect(left, bottom, right - left, top - bottom), Tint.White);
    }

    private void Show(Rect room, Func<Vector2, float> distance)
    {
        (_room, _distance, _needShow) = (room, distance, true);
        MarkChanged();
    }

    private Vector2 ToOwn(Vector2 world) => Owner.WorldToLocal(new Vector3(world, 0)).AsVector2();
}
