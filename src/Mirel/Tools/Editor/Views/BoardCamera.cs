namespace LevelEditor;

/// <summary>Shows the board, one unit for each cell, at the same place of the screen as the layout of the tools expects it.</summary>
[Requires(typeof(Camera))]
public sealed class BoardCamera : Component
{
    /// <summary>Pixels of a cell in a window of the usual size, and in pictures.</summary>
    public const int CellSize = 62;

    private static readonly Vector2 Usual = new(1280, 720);

    /// <summary>How far the board stands right of the middle, between the columns of tools.</summary>
    private const float Aside = 20;

    private Camera _camera = null!;

    public Camera Camera => _camera;

    /// <summary>All cells of the board, as levels are shown in the list.</summary>
    public RenderImage TakePicture()
    {
        var picture = new RenderImage(M3LevelEditor.BoardWidth * CellSize, M3LevelEditor.BoardHeight * CellSize);
        (_camera.Target, _camera.HalfHeight, Owner.LocalPosition) = (picture, M3LevelEditor.BoardHeight / 2f, default);
        _camera.Render();
        _camera.Target = null;
        Fit();
        return picture;
    }

    protected override void OnCreated() => _camera = Get<Camera>()!;

    protected override void OnEnabled()
    {
        Screen.Changed += Fit;
        Fit();
    }

    protected override void OnDisabled() => Screen.Changed -= Fit;

    private void Fit()
    {
        float scale = MathF.Min(Screen.Width / Usual.X, Screen.Height / Usual.Y);
        _camera.HalfHeight = Screen.Height / scale / 2 / CellSize;
        Owner.LocalPosition = new Vector3(-Aside / CellSize, 0, 0);
    }
}
