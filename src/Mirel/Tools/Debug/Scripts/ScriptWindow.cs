namespace Mirel.Debuggers;

/// <summary>Write a script, and see at once what it does in the place.</summary>
public sealed class ScriptWindow : DevWindow
{
    private const string Example = """
        [
          { "Instructions": [
            { "Talk": { "Name": "avatar", "Text": "mobile.ok" } }
          ] }
        ]
        """;

    private readonly ScriptingDebugger _debugger = new();
    private string _text = Example;
    private string _message = "";
    private Vector2 _scroll;

    protected override string Title => "Script";

    protected override Vector2 Size => new(620, 480);

    protected override void DrawContent(Gui gui, DevSkin skin)
    {
        using (gui.Row())
        {
            if (gui.Button("That of the place", skin.Button, new GuiSize(140, 34)))
                Load();
            if (gui.Button("Show cells", DevEditorsGameHelper.IsShown ? skin.Chosen : skin.Button, new GuiSize(110, 34)))
                DevEditorsGameHelper.Toggle();
            LocationDebugger.ShowZSortingGizmos = gui.Toggle(LocationDebugger.ShowZSortingGizmos, "Show depth", skin.Button, skin.Chosen, new GuiSize(110, 34));
            LocationDebugger.ShowGrid = gui.Toggle(LocationDebugger.ShowGrid, "Show ways", skin.Button, skin.Chosen, new GuiSize(110, 34));
            gui.FlexibleSpace();
            if (gui.Button("Run", skin.GoOn, new GuiSize(120, 34)))
                Run();
        }
        using (gui.Scroll(ref _scroll, skin.Bar, skin.Thumb))
            _text = gui.TextField(_text, skin.Area, new GuiSize(MinHeight: 330), multiline: true);
        if (_message.Length > 0)
            gui.Label(_message, skin.Paragraph);
    }

    private void Load()
    {
        string name = ScriptingDebugger.GetCurrentScriptName();
        string text = ScriptingDebugger.LoadScript(name);
        (_text, _message) = text.Length > 0 ? (text, name) : (_text, $"There is no script {name}");
    }

    private void Run()
    {
        try
        {
            _debugger.RunCompiledScript(_text);
            _message = "";
        }
        catch (JsonException problem)
        {
            _message = problem.Message;
        }
    }
}
