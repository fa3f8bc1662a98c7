using Match3;

namespace LevelEditor;

/// <summary>Hands keys and what happens on the board to whoever they are for.</summary>
public sealed class InputController(BoardController board, ToolsController tools, CursorController cursor, EditorConfiguration configuration)
{
    private readonly KeyboardCommands _keyboard = new(configuration);
    private IntVector2? _cell;

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        // Whoever writes a name doesn't draw.
        if (Input.TakesText)
            return;
        if (_keyboard.RedoPressed)
        {
            board.Redo();
            return;
        }
        if (_keyboard.UndoPressed)
        {
            board.Undo();
            return;
        }
        if (_keyboard.GetCurrentToolsKey() is { } tool)
            ToolButtonDown(tool);
        foreach (var key in _keyboard.GetCurrentControlAndFunctionKeys())
            ControlOrFunctionButtonDown(key);
    }

    public void ToolButtonDown(Key key)
    {
        tools.ChangeTool(key);
        // The next click is meant for where the pointer rests, though this tool has not seen it come.
        if (_cell is { } cell)
            tools.CurrentInstrument.OnMouseOver(cell);
    }

    public void ControlOrFunctionButtonDown(Key key) => tools.CurrentInstrument.OnControlOrFunctionKeyDown(key);

    public void BoardMouseDown(int button) => tools.CurrentInstrument.OnMouseDown(button);

    public void BoardMouseUp(int button) => tools.CurrentInstrument.OnMouseUp(button);

    public void BoardMouseScroll(float delta) => tools.CurrentInstrument.OnMouseScroll(delta < 0 ? 1 : -1);

    public void BoardNodeMouseOver(IntVector2 cell)
    {
        _cell = cell;
        tools.CurrentInstrument.OnMouseOver(cell);
    }

    public void MouseEnterTheBoard() => cursor.MouseEnterBoardArea();

    public void BoardMouseExit()
    {
        _cell = null;
        tools.CurrentInstrument.OnMouseExitBoard();
        cursor.MouseLeaveBoardArea();
    }
}
