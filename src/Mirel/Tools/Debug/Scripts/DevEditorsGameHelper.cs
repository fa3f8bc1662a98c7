using Kernova.Isometry;

namespace Mirel.Debuggers;

/// <summary>Shows over a place which cell lies under the mouse, as scripts and plans name it, and its lozenge.</summary>
public sealed class DevEditorsGameHelper : GuiPanel
{
    private const float Nudge = 2;
    private const float LeastThickness = 1;
    private const float MostThickness = 42;

    private static readonly GuiStyle Line = new() { Fill = Color.White };

    private static DevEditorsGameHelper? _shown;

    public static bool IsShown => _shown.IsAlive();

    public override bool CatchesTouches => false;

    /// <summary>In cells: x, y, width, height.</summary>
    public (int X, int Y, int W, int H)? DrawLozengeArea { get; set; }

    public static void Toggle()
    {
        if (_shown.Alive() is { } shown)
        {
            shown.Owner.Destroy();
            return;
        }
        var owner = new SceneObject(nameof(DevEditorsGameHelper));
        Game.Current.Scenes.Keep(owner);
        _shown = owner.Add<DevEditorsGameHelper>();
    }

    protected override void OnFrame()
    {
        DrawLozengeArea = null;
        if (!Mirel.App.ObjectScene.IsLocationActive() || Camera.Main.Alive() is not { } camera)
            return;
        var world = camera.ScreenToWorld(Input.MousePosition);
        var cell = Iso.FromWorldToLocation(new Vector2(world.X, world.Y));
        DrawLozengeArea = (cell.X, cell.Y, 1, 1);
    }

    protected override void Draw(Gui gui)
    {
        if (DrawLozengeArea is not var (x, y, w, h) || Camera.Main.Alive() is not { } camera)
            return;
        // A cell's place is its far corner. Each is moved a little, so that the lines stay apart at their ends.
        var (left, top) = (x - 1, y - 1);
        ReadOnlySpan<Vector2> corners =
        [
            Iso.FromLocationToWorld(new Vector2(left, top)) + new Vector2(0, Nudge),
            Iso.FromLocationToWorld(new Vector2(left, top + h)) - new Vector2(Nudge, 0),
            Iso.FromLocationToWorld(new Vector2(left + w, top + h)) - new Vector2(0, Nudge),
            Iso.FromLocationToWorld(new Vector2(left + w, top)) + new Vector2(Nudge, 0),
        ];
        for (int i = 0; i < corners.Length; i++)
            DrawLineGameScreen(gui, camera, corners[i], corners[(i + 1) % corners.Length], 2);
        var skin = DevSkin.Current;
        gui.Label(new Rect(gui.Pointer.X + 16, gui.Pointer.Y + 16, 76, 28), $"{x}, {y}", skin.Button);
    }

    /// <summary>Between two places of the world.</summary>
    private static void DrawLineGameScreen(Gui gui, Camera camera, Vector2 from, Vector2 to, float thickness)
    {
        var start = WorldToGameScreenPosition(camera, from);
        var way = WorldToGameScreenPosition(camera, to) - start;
        thickness = Math.Clamp(thickness, LeastThickness, MostThickness);
        gui.Turn(MathF.Atan2(way.Y, way.X) * 180 / MathF.PI, start);
        gui.Label(new Rect(start.X, start.Y - (int)(thickness / 2), way.Length(), thickness), "", Line);
        gui.Turn(0, start);
    }

    private static Vector2 WorldToGameScreenPosition(Camera camera, Vector2 place)
    {
        var screen = camera.WorldToScreen(new Vector3(place, 0));
        return new Vector2(screen.X, Screen.Height - screen.Y);
    }
}
