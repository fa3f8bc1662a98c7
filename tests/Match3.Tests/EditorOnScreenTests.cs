using System.Numerics;
using LevelEditor;
using Match3.Infrastructure;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Match3.Tests;

/// <summary>The editor as designers use it, without a window.</summary>
public sealed class EditorOnScreenTests : IDisposable
{
    private readonly Game _game = new();
    private readonly string _lastRoot = Storage.Root;
    private readonly M3LevelEditor _editor;

    public EditorOnScreenTests()
    {
        Storage.Root = Directory.CreateTempSubdirectory("editor-").FullName;
        _game.Scenes.Load("level_editor");
        Step(3);
        _editor = _game.Scenes.Find<M3LevelEditor>()!;
    }

    public void Dispose()
    {
        _game.Dispose();
        Directory.Delete(Storage.Root, recursive: true);
        Storage.Root = _lastRoot;
    }

    [Fact]
    public void A_level_is_drawn_played_saved_and_opened_again()
    {
        _editor.Open("12");
        Name("Garden");
        Press(Key.X);
        Click(Cell(3, 1));
        Press(Key.LeftControl, Key.S);
        string export = File.ReadAllText(LevelFolders.ExportOf("Garden"));
        Assert.Contains("front_box_1", export);
        Assert.Equal(4, Directory.GetFiles(LevelFolders.FolderOf("Garden")).Length);

        // A draft is kept before it is played.
        Click(Cell(5, 1));
        Click(Find("Play").Get<Area>()!);
        Step(60);
        Assert.True(UIBorder.IsGameStarted);
        Click(Find("Return").Get<Area>()!);
        Step(5);
        Assert.Null(UIBorder.Instance);
        string played = File.ReadAllText(LevelFolders.ExportOf("Garden"));
        Assert.NotEqual(export, played);

        _editor.Open("Garden");
        Press(Key.LeftControl, Key.S);
        Assert.Equal(played, File.ReadAllText(LevelFolders.ExportOf("Garden")));
    }

    [Fact]
    public void Every_tool_can_be_chosen_with_the_mouse()
    {
        foreach (var tool in _game.Scenes.FindAll<ToolbarToolView>())
        {
            Click(tool.Owner.Area!);
            Assert.True(tool.Selected, tool.Owner.Name);
        }
    }

    [Fact]
    public void A_key_changes_the_tool_where_the_pointer_rests()
    {
        _editor.Open("12");
        Name("Garden");
        Press(Key.X);
        Click(Cell(3, 1));
        Assert.Equal("front_box_1", Saved(3, 1));
        Press(Key.E);
        Click(Cell(3, 1));
        Assert.Equal("", Saved(3, 1));

        // A brush that was put down while it drew draws no more.
        Press(Key.X);
        Input.Press(Cell(3, 1));
        Step(1);
        Press(Key.V);
        Input.Release(Cell(3, 1));
        Press(Key.B);
        Input.Hover(Cell(4, 1));
        Step(2);
        Assert.Equal(("front_box_1", ""), (Saved(3, 1), Saved(4, 1)));
    }

    [Fact]
    public void Nothing_is_lost_on_the_way_to_the_disk_and_back()
    {
        _editor.Open("12");
        Name("Garden");
        Write(Find("Target1Count").Get<TextField>()!, "7");
        Press(Key.LeftControl, Key.S);
        Assert.Contains(",7,", File.ReadAllText(LevelFolders.ExportOf("Garden")));

        // A draft without any cell is no level yet, but opens again.
        Press(Key.V);
        Press(Key.LeftControl, Key.A);
        Press(Key.Delete);
        Press(Key.LeftControl, Key.S);
        _editor.Open("19");
        Assert.True(ShowsGates());
        Name("Gates");
        Find("MovesCount").Get<TextField>()!.Value = "0";
        Press(Key.LeftControl, Key.S);
        Assert.False(File.Exists(LevelFolders.ExportOf("Gates")));
        _editor.Open("Garden");
        Assert.Equal("Garden", Find("LevelName").Get<TextField>()!.Value);
        Assert.False(ShowsGates());
        _editor.Open("Gates");
        Assert.True(ShowsGates());

        // Older drafts had no room for gates on their own board and kept the level beside it.
        _editor.Open("Garden");
        string folder = LevelFolders.FolderOf("Gates");
        var draft = JObject.Parse(File.ReadAllText(Path.Combine(folder, PathConsts.BOARD_FILE)));
        foreach (var cell in draft["Nodes"]!.SelectMany(static column => column).Cast<JArray>())
        {
            while (cell.Count > 8)
                cell.RemoveAt(8);
        }
        File.WriteAllText(Path.Combine(folder, PathConsts.BOARD_FILE), draft.ToString());
        File.Copy(LevelFolders.ExportOf("19"), Path.Combine(folder, PathConsts.FOREIGN_FILE));
        _editor.Open("Gates");
        Assert.True(ShowsGates());
    }

    [Fact]
    public void What_nobody_saved_lies_in_a_draft_until_it_is()
    {
        const string Draft = "12 (unsaved)";
        _editor.Open("12");
        _editor.Open("19");
        Assert.False(Directory.Exists(LevelFolders.Drafts));
        _editor.Open("12");
        Press(Key.X);
        Click(Cell(3, 1));
        _editor.Open("19");
        Assert.True(LevelFolders.Exists(Draft));

        // Whoever begins anew has a second one.
        string board = Path.Combine(LevelFolders.FolderOf(Draft), PathConsts.BOARD_FILE), first = File.ReadAllText(board);
        _editor.Open("12");
        Click(Cell(4, 1));
        Minute();
        Assert.Equal(first, File.ReadAllText(board));
        Assert.True(LevelFolders.Exists("12 (unsaved 2)"));

        _editor.Open(Draft);
        Name("Garden");
        Press(Key.LeftControl, Key.S);
        Assert.Contains("front_box_1", File.ReadAllText(LevelFolders.ExportOf("Garden")));
        Click(Cell(4, 1));
        Minute();
        Assert.True(LevelFolders.Exists("Garden (unsaved)"));
        Name("Orchard");
        Minute();
        Assert.False(LevelFolders.Exists("Garden (unsaved)"));

        // Whoever has tidied up meanwhile can still save.
        LoadController.Delete("Orchard (unsaved)");
        Press(Key.LeftControl, Key.S);
        Assert.Equal("Saved as \"Orchard\"", Find("Message").GetInChildren<Text>()!.Value);

        Click(Cell(5, 1));
        _game.Quit();
        Step(1);
        Assert.True(LevelFolders.Exists("Orchard (unsaved)"));

        void Minute() => Step(61 * 60);
    }

    [Fact]
    public void A_gate_that_is_drawn_can_be_opened()
    {
        _editor.Open("12");
        Name("Garden");
        Find("Target1").Get<DropDown>()!.Value = Find("Target1").Get<DropDown>()!.Options.IndexOf("GATE");
        Write(Find("Target1Count").Get<TextField>()!, "1");
        Click(Find("GATE").Get<Area>()!);
        Click(Cell(3, 1));
        Click(Cell(4, 1));
        Write(Find("Gate1").GetInChildren<TextField>()!, "4");
        Press(Key.LeftControl, Key.S);
        var level = new LevelConfig(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(LevelFolders.ExportOf("Garden")))!);
        Assert.Equal((2, 4, "GATE"), (level.GatesLayerData.Count, level.GatesLocks[1], $"{level.Targets[0].type}"));
        Assert.Contains(level.GateKeyWeight, static weight => weight > 0);
    }

    [Theory]
    [InlineData("../stray")]
    [InlineData("..")]
    public void A_name_that_leads_elsewhere_is_refused(string name)
    {
        _editor.Open("12");
        Name(name);
        Press(Key.LeftControl, Key.S);
        Assert.Empty(Directory.GetFiles(Storage.Root, "*.json", SearchOption.AllDirectories));
    }

    /// <summary>What lies in front in a cell, as the file has it.</summary>
    private string Saved(int x, int y)
    {
        Press(Key.LeftControl, Key.S);
        return EditorFiles.Read<Board>(File.ReadAllText(Path.Combine(LevelFolders.FolderOf("Garden"), PathConsts.BOARD_FILE))).GetElement(new(new(x, y), Layer.Front));
    }

    private bool ShowsGates() => Find("Gate1").ActiveInTree;

    private static Vector2 Cell(int x, int y) =>
        Game.Current.Scenes.Find<BoardCamera>()!.Camera.WorldToScreen(new Vector3(x - 5, 4 - y, 0)).AsVector2();

    private SceneObject Find(string name) => _game.Scenes.Find(name)!;

    private void Name(string level) => Find("LevelName").Get<TextField>()!.Value = level;

    private static void Write(TextField field, string text)
    {
        field.Select();
        field.Value = text;
    }

    private void Press(params Key[] keys)
    {
        foreach (var key in keys)
            Input.Press(key);
        Step(1);
        foreach (var key in keys)
            Input.Release(key);
        Step(1);
    }

    private void Click(Area area) => Click(area.Owner.LocalToWorld(new Vector3(area.Rect.Center, 0)).AsVector2());

    private void Click(Vector2 pixel)
    {
        Input.Hover(pixel);
        Step(2);
        Input.Press(pixel);
        Step(1);
        Input.Release(pixel);
        Step(1);
    }

    private void Step(int frames)
    {
        for (int i = 0; i < frames; i++)
            _game.Step();
    }
}
