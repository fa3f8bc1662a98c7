/*
 * Lets a developer edit a script as JSON, run it in the current place and switch the debug
 * drawings there. The text goes to ScriptingDebugger, which runs it, and OnFrame asks the same
 * class which case is running and at which line of the text it begins. The buttons write straight
 * to static switches of the other debuggers, so those settings outlast the window.
 */
using System.Globalization;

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

    private string _text = Example;
    private string _message = "";
    private string _area = "";
    private object? _running;
    private string _runningLine = "";
    private Vector2 _scroll;

    protected override string Title => "Script";

    protected override Vector2 Size => new(880, 480);

    protected override void OnFrame()
    {
        var running = ScriptingDebugger.RunningCase;
        if (running == _running)
            return;
        _running = running;
        // LineNumberFor parses the whole text, so it runs only when the case changes; editing the
        // text meanwhile leaves the number as it was. A case that isn't in this text gives no
        // line.
        _runningLine = running is not null && ScriptingDebugger.LineNumberFor(_text, running) is { } line ? $"Line {line} runs" : "";
    }

    protected override void DrawContent(Gui gui, DevSkin skin)
    {
        using (gui.Row())
        {
            if (gui.Button("That of the place", skin.Button, new GuiSize(130, 34)))
                Load();
            if (gui.Button("Show cells", DevEditorsGameHelper.IsShown ? skin.Chosen : skin.Button, new GuiSize(96, 34)))
                DevEditorsGameHelper.Toggle();
            // Assigned on each draw. The setter returns early while the value is the same, so only
            // a real change touches the debug lines.
            LocationDebugger.ShowZSortingGizmos = gui.Toggle(
                LocationDebugger.ShowZSortingGizmos, "Show depth", skin.Button, skin.Chosen, new GuiSize(96, 34));
            LocationDebugger.ShowGrid = gui.Toggle(LocationDebugger.ShowGrid, "Show ways", skin.Button, skin.Chosen, new GuiSize(96, 34));
            LocationDebugger.ShowVisionLine = gui.Toggle(
                LocationDebugger.ShowVisionLine, "Show line", skin.Button, skin.Chosen, new GuiSize(96, 34));
            if (LocationDebugger.ShowVisionLine && gui.Button("Log it", skin.Button, new GuiSize(56, 34)))
                LocationDebugger.DumpVisionLine();
            if (DevEditorsGameHelper.IsShown)
                OutlineArea(gui, skin);
            gui.FlexibleSpace();
            ScriptingDebugger.SkipLongInstructions.Value = gui.Toggle(
                ScriptingDebugger.SkipLongInstructions, "Quickly", skin.Button, skin.Chosen, new GuiSize(80, 34));
            if (gui.Button("Run", skin.GoOn, new GuiSize(96, 34)))
                Run();
        }
        using (gui.Scroll(ref _scroll, skin.Bar, skin.Thumb))
            _text = gui.TextField(_text, skin.Area, new GuiSize(MinHeight: 376), multiline: true);
        foreach (string note in (ReadOnlySpan<string>)[_message, _runningLine])
        {
            if (note.Length > 0)
                gui.Label(note, skin.Paragraph);
        }
    }

    /// <summary>"17 12 5": the middle and the width, in cells.</summary>
    private void OutlineArea(Gui gui, DevSkin skin)
    {
        gui.Label("x y width", skin.Heading, new GuiSize(62, 34));
        string text = gui.TextField(_area, skin.Field, new GuiSize(90, 34));
        // Unchanged text leaves DrawRectArea alone, so an area set earlier stays when the window
        // opens with an empty field.
        if (text == _area)
            return;
        _area = text;
        // A part that is no number counts as 0, so "17 12 x" gives a width of 0. Anything but
        // three parts, such as "17 12" halfway through typing, removes the area.
        float[] numbers = [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static part => float.TryParse(part, CultureInfo.InvariantCulture, out float number) ? number : 0)];
        DevEditorsGameHelper.DrawRectArea = numbers is [var x, var y, var width] ? new TokenLocationArea(new Vector2(x, y), width) : null;
    }

    private void Load()
    {
        string name = ScriptingDebugger.GetCurrentScriptName();
        string text = ScriptingDebugger.LoadScript(name);
        (_text, _message) = text.Length > 0 ? (text, name) : (_text, $"There is no script {name}");
        // The line number was found in the old text; forgetting the case makes OnFrame look a
        // running one up again in the new text.
        _running = null;
    }

    private void Run()
    {
        try
        {
            // Text that isn't JSON throws before the script that was run earlier is cleared, so
            // that one stays. The old message goes only after success.
            ScriptingDebugger.RunCompiledScript(_text);
            _message = "";
        }
        catch (JsonException problem)
        {
            _message = problem.Message;
        }
    }
}
