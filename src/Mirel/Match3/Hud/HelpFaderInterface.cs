namespace Match3.Hud;

/// <summary>The edge of a hole: how far it lies outwards, its soft part, and its corners.</summary>
public sealed record BorderParams(float Shift = -0.06f, float Weight = 0.12f, float Radius = 0.3f, int RadiusPoints = 6);

/// <summary>
/// Darkens the screen and leaves holes with soft, round edges: for cells of the board, or for something beside it. Touches pass.
/// </summary>
public sealed class HelpFaderInterface : Graphic
{
    private const float ShowTime = 0.6f;

    /// <summary>Of the soft edge beside the board, in units of the interface.</summary>
    private const float BorderSize = 6;

    private const int RoundCornerPoints = 10;

    private static readonly BorderParams CellBorder = new();

    private Mesh? _darkness;
    private float _timer;
    private bool _needShow;

    protected override Color DrawnColor => Color.WithAlpha(Color.A * _timer / ShowTime);

    /// <summary>Everything.</summary>
    public void BlackScreen() => Show(DarknessBuilder.GenerateBlackScreen());

    /// <param name="holes">Cells side by side share one hole.</param>
    public void ShowCells(List<IntVector2> holes) =>
        Show(DarknessBuilder.GenerateCells([.. holes], ToOwn(BoardPlaces.Of(IntVector2.Zero)), BoardPlaces.CellSize, CellBorder));

    public void ShowCircle(IntVector2 cell, float radius) => ShowCircle(BoardPlaces.Of(cell), radius);

    /// <param name="place">In the world of the interface.</param>
    public void ShowCircle(Vector2 place, float radius) =>
        Show(DarknessBuilder.GenerateCircle(ToOwn(place), radius + BorderSize / 2, radius - BorderSize / 2));

    /// <param name="offset">Below 0 for a hole that is smaller than the element.</param>
    public void ShowInterfaceRect(Area element, float offset, float borderSize, float radius)
    {
        var rect = element.WorldRect;
        Show(DarknessBuilder.GenerateRect(Rect.Around(ToOwn(rect.Center), rect.Size), new BorderParams(offset, borderSize, radius, RoundCornerPoints)));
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
        if (_timer > 0 && _darkness is not null)
            mesh.CopyFrom(_darkness);
    }

    private void Show(Mesh darkness)
    {
        (_darkness, _needShow) = (darkness, true);
        MarkChanged();
    }

    private Vector2 ToOwn(Vector2 world) => Owner.WorldToLocal(new Vector3(world, 0)).AsVector2();
}
