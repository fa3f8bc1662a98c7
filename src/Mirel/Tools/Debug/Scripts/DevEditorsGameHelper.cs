/*
 * Draws debug marks over the running place: a red lozenge round the cell under the mouse, a white
 * outline of a requested area, and the instructions of the running script case. OnFrame refreshes
 * the cell and the lines, and Draw paints what the properties hold at that moment. One panel is
 * kept in a static field, which Toggle fills or destroys, and Restore brings it back from the
 * stored flag. Outlines are reckoned in world units and turned into screen points just before each
 * edge is drawn.
 */
using Kernova.Isometry;
using Kernova.Utils.Math;

namespace Mirel.Debuggers;

/// <summary>A part of a place.</summary>
/// <param name="Position">Its middle, in cells.</param>
/// <param name="Width">In cells.</param>
public sealed record TokenLocationArea(Vector2 Position, float Width);

/// <summary>
/// Shows over a place which cell lies under the mouse, as scripts and plans name it, with its lozenge; what the place's script
/// is doing; and an area that somebody asks for.
/// </summary>
public sealed class DevEditorsGameHelper : GuiPanel
{
    /// <summary>It shows from the start on, as it was left.</summary>
    public static readonly TransEditorBool ShowGameScreenDebugDraws = new("GameHelper.showGameScreenDebugDraws", false);

    private const float Nudge = 2;
    private const float LeastThickness = 1;
    private const float MostThickness = 42;
    private const float PREVIEW_ASPECT = 0.7f;
    private const float LineHeight = 14;

    private static readonly GuiStyle AreaLine = new() { Fill = Color.White };
    private static readonly GuiStyle CellLine = new() { Fill = new Color(1, 0, 0) };

    private static DevEditorsGameHelper? _shown;

    private object? _runningCase;

    public static bool IsShown => _shown.IsAlive();

    /// <summary>Null where no place shows, as over a level.</summary>
    public static Vector2IntSys? CellUnderMouse
    {
        get
        {
            if (ObjectScene.CurrentLocation is not { Owner.ActiveInTree: true } || Camera.Main.Alive() is not { } camera)
                return null;
            var world = camera.ScreenToWorld(Input.MousePosition);
            return Iso.FromWorldToLocation(new Vector2(world.X, world.Y));
        }
    }

    /// <summary>
    /// Static, so it can be set with no panel open and outlives a closed one. Null draws no area.
    /// </summary>
    public static TokenLocationArea? DrawRectArea { get; set; }

    public override bool CatchesTouches => false;

    /// <summary>In cells: x, y, width, height.</summary>
    public (int X, int Y, int W, int H)? DrawLozengeArea { get; set; }

    public string[] DrawScriptingLines { get; set; } = [];

    public static void Toggle()
    {
        if (_shown.Alive() is { } shown)
            shown.Owner.Destroy();
        else
            _shown = Game.Current.Scenes.Keep<DevEditorsGameHelper>(nameof(DevEditorsGameHelper));
        ShowGameScreenDebugDraws.Value = IsShown;
    }

    /// <summary>
    /// The IsShown test matters on a repeated call: Toggle would otherwise close the panel that is
    /// already open.
    /// </summary>
    public static void Restore()
    {
        if (ShowGameScreenDebugDraws && !IsShown)
            Toggle();
    }

    protected override void OnFrame()
    {
        // Overwritten each frame, so a lozenge set from elsewhere lasts only until the next one.
        DrawLozengeArea = CellUnderMouse is { } cell ? (cell.X, cell.Y, 1, 1) : null;
        var running = ScriptingDebugger.RunningCase;
        // Compared by reference, so the instructions are turned into text only when another case
        // starts or the last one ends.
        if (running == _runningCase)
            return;
        _runningCase = running;
        DrawScriptingLines = running is null ? [] : ScriptingDebugger.Describe(running);
    }

    protected override void Draw(Gui gui)
    {
        // This pattern fails on null, so without a cell under the mouse neither the lozenge nor
        // the area is drawn.
        if (DrawLozengeArea is var (x, y, w, h) && Camera.Main.Alive() is { } camera)
        {
            if (DrawRectArea is { } area)
                DrawArea(gui, camera, area);
            DrawLozenge(gui, camera, x, y, w, h);
        }
        if (DrawScriptingLines.Length > 0)
            DrawLines(gui);
    }

    private static void DrawArea(Gui gui, Camera camera, TokenLocationArea area)
    {
        var centre = Iso.FromLocationToWorld(area.Position);
        float half = area.Width * Iso.CellX / 2;
        // The outline is higher than wide: a width of 7 cells gives a half width of 3.5 cells and
        // a half height of 3.5 / 0.7 = 5, both times Iso.CellX.
        float halfHeight = half / PREVIEW_ASPECT;
        DrawOutline(gui, camera, AreaLine, 2, [centre + new Vector2(-half, -halfHeight), centre + new Vector2(half, -halfHeight), centre + new Vector2(half, halfHeight), centre + new Vector2(-half, halfHeight)]);
    }

    private static void DrawLozenge(Gui gui, Camera camera, int x, int y, int w, int h)
    {
        // A cell's place is its far corner. Each is moved a little, so that the lines stay apart at their ends.
        var (left, top) = (x - 1, y - 1);
        // Cell (5, 3) of size 1 by 1 gives (4, 2), (4, 3), (5, 3), (5, 2). The corners must go
        // round the edge in order, or the lines would cross.
        DrawOutline(gui, camera, CellLine, 1,
        [
            Iso.FromLocationToWorld(new Vector2(left, top)) + new Vector2(0, Nudge),
            Iso.FromLocationToWorld(new Vector2(left, top + h)) - new Vector2(Nudge, 0),
            Iso.FromLocationToWorld(new Vector2(left + w, top + h)) - new Vector2(0, Nudge),
            Iso.FromLocationToWorld(new Vector2(left + w, top)) + new Vector2(Nudge, 0),
        ]);
        gui.Label(new Rect(gui.Pointer.X + 16, gui.Pointer.Y + 16, 76, 28), $"{x}, {y}", DevSkin.Current.Button);
    }

    private void DrawLines(Gui gui)
    {
        var skin = DevSkin.Current;
        gui.Label(new Rect(3, 25, 540, DrawScriptingLines.Length * LineHeight + 50), "", skin.Panel);
        for (int i = 0; i < DrawScriptingLines.Length; i++)
            gui.Label(new Rect(5, 30 + i * LineHeight, 500, 20), DrawScriptingLines[i], skin.Rich);
    }

    private static void DrawOutline(Gui gui, Camera camera, GuiStyle line, float thickness, ReadOnlySpan<Vector2> corners)
    {
        // The remainder joins the last corner to the first: with four corners, edge 3 runs from
        // corner 3 to corner 0.
        for (int i = 0; i < corners.Length; i++)
            DrawLineGameScreen(gui, camera, corners[i], corners[(i + 1) % corners.Length], line, thickness);
    }

    /// <summary>Between two places of the world.</summary>
    private static void DrawLineGameScreen(Gui gui, Camera camera, Vector2 from, Vector2 to, GuiStyle line, float thickness)
    {
        var start = WorldToGameScreenPosition(camera, from);
        var way = WorldToGameScreenPosition(camera, to) - start;
        thickness = Math.Clamp(thickness, LeastThickness, MostThickness);
        // A line is a filled label as long as the distance, turned about its start. A way of 10
        // across and 10 down gives 45 degrees.
        gui.Turn(MathF.Atan2(way.Y, way.X) * 180 / MathF.PI, start);
        gui.Label(new Rect(start.X, start.Y - (int)(thickness / 2), way.Length(), thickness), "", line);
        // Turned back to 0, or whatever is drawn next would be slanted too.
        gui.Turn(0, start);
    }

    private static Vector2 WorldToGameScreenPosition(Camera camera, Vector2 place)
    {
        var screen = camera.WorldToScreen(new Vector3(place, 0));
        // The camera counts y from the bottom and the Gui from the top: at a height of 600, y 100
        // becomes 500.
        return new Vector2(screen.X, Screen.Height - screen.Y);
    }
}
