/*
 * Translates the state of the keyboard in the current frame into undo, redo, tool keys and held
 * function keys, which InputController asks for once a frame.
 */
namespace LevelEditor;

/// <summary>Which keys mean what.</summary>
public sealed class KeyboardCommands(EditorConfiguration configuration)
{
    private static readonly Key[] ControlAndFunctionKeys =
        [Key.LeftControl, Key.RightControl, Key.Delete, Key.LeftAlt, Key.RightAlt, Key.LeftShift, Key.RightShift, Key.Space];

    /// <summary>
    /// Tools without a key are left out.
    /// </summary>
    private readonly Key[] _toolKeys = [.. configuration.GetTools().Select(static tool => tool.KeyCode).Where(static key => key != default)];

    public static bool IsControlHeld => Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.RightControl);

    public bool UndoPressed => IsControlHeld && Input.WasPressed(Key.Z);

    /// <summary>
    /// UndoPressed is true here as well, so redo has to be asked for first.
    /// </summary>
    public bool RedoPressed => UndoPressed && (Input.IsHeld(Key.LeftShift) || Input.IsHeld(Key.RightShift));

    /// <summary>Null when none went down in this frame.</summary>
    public Key? GetCurrentToolsKey()
    {
        foreach (var key in _toolKeys)
        {
            if (Input.WasPressed(key))
                return key;
        }
        return null;
    }

    /// <summary>
    /// Reports keys for as long as they are held, not just when they go down.
    /// </summary>
    public IEnumerable<Key> GetCurrentControlAndFunctionKeys() => ControlAndFunctionKeys.Where(Input.IsHeld);
}
