namespace Match3.Infrastructure;

/// <summary>What the camera shows, so that board and display have room on a screen of any shape.</summary>
public sealed partial class UIBorder
{
    /// <summary>Width to height of a screen that the board just fits.</summary>
    private const float baseAspect = 1.5015625f;

    /// <summary>Half the visible height in units on such a screen.</summary>
    private const float baseCameraSize = 4.864865f;

    /// <summary>Width and height of the largest board with its frame, in units.</summary>
    private const float BoardSide = 9.3f;

    /// <summary>What the display needs above the board, as a part of the screen's width.</summary>
    private const float DisplayStrip = 0.19f;

    /// <summary>What a hat on the top row of the largest board needs above it, in units.</summary>
    private const float HatHeight = 0.45f;

    /// <summary>What the ends of a conveyor that leads across the largest board need beside it, both together.</summary>
    private const float ConveyorEnds = 0.4f;

    private Vector2 _boardHome;

    /// <summary>What stands out over the largest board.</summary>
    private Vector2 _overhang;

    /// <summary>The camera shows another part of the world now.</summary>
    public static event Action? OnAspectChanged;

    /// <summary>How much more than the usual height narrow screens show, so that the board keeps its width.</summary>
    public static float Match3FieldScale => MathF.Max(1, baseAspect / Aspect);

    /// <summary>The display stands above the board, not beside it, where the board gets larger by that.</summary>
    public static bool IsDisplayAbove => HalfHeightBelowDisplay(default) < Match3FieldScale * baseCameraSize;

    private static float Aspect => Screen.Width / (float)Screen.Height;

    private static float HalfHeightBelowDisplay(Vector2 overhang) =>
        MathF.Max((BoardSide + overhang.X) / Aspect, (BoardSide + overhang.Y) / MathF.Max(0.01f, 1 - DisplayStrip * Aspect)) / 2;

    private static Vector2 FindOverhang(Contexts contexts)
    {
        var (board, conveyors) = (contexts.board, contexts.backItems.GetGroup(BackItemsMatcher.Conveyor));
        bool hasHat = board.board.Height == LevelCheck.MostCells && board.GetGroup(BoardMatcher.HatSpawner).Any(static hat => hat.position.Value.y == 0);
        bool hasEnds = board.board.Width == LevelCheck.MostCells
            && conveyors.Any(static piece => piece.conveyor.TargetPoint != piece.position.Value + piece.conveyor.StepDirection);
        return new Vector2(hasEnds ? ConveyorEnds : 0, hasHat ? HatHeight : 0);
    }

    private void FitCamera()
    {
        if (Camera.Main.Alive() is { } camera)
        {
            bool isAbove = IsDisplayAbove;
            camera.HalfHeight = isAbove ? HalfHeightBelowDisplay(_overhang) : Match3FieldScale * baseCameraSize + _overhang.Y / 2;
            var middle = isAbove ? new Vector2(_boardHome.X, _boardHome.Y + camera.HalfHeight * Aspect * DisplayStrip) : Vector2.Zero;
            camera.Owner.Position = new Vector3(middle + new Vector2(0, _overhang.Y / 2), camera.Owner.Position.Z);
        }
        OnAspectChanged?.Invoke();
    }
}
