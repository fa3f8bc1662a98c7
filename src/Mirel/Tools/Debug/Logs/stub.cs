using System.Numerics;
using Engine;
namespace Mirel.Debuggers;

public sealed class ScriptWindow : DevWindow { protected override string Title => "Script"; protected override Vector2 Size => new(300, 200); protected override void DrawContent(Gui gui, DevSkin skin) { } }
public sealed class SavesWindow : DevWindow { protected override string Title => "Saves"; protected override Vector2 Size => new(300, 200); protected override void DrawContent(Gui gui, DevSkin skin) { } }
public sealed class LogsWindow : DevWindow { protected override string Title => "Logs"; protected override Vector2 Size => new(300, 200); protected override void DrawContent(Gui gui, DevSkin skin) { } }
