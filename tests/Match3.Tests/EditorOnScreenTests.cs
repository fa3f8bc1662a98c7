using System.Numerics;
using LevelEditor;
using Match3.Infrastructure;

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

        // Nothing that was not saved is written by playing.
        Click(Cell(5, 1));
        Click(Find("Play").Get<Area>()!);
        Step(60);
        Assert.True(UIBorder.IsGameStarted);
        Click(Find("Return").Get<Area>()!);
        Step(5);
        Assert.Null(UIBorder.Instance);
        Assert.Equal(export, File.ReadAllText(LevelFolders.ExportOf("Garden")));

        _editor.Open("Garden");
        Press(Key.LeftControl, Key.S);
        Assert.Equal(export, File.ReadAllText(LevelFolders.ExportOf("Garden")));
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
        var count = Find("Target1Count").Get<TextField>()!;
        count.Select();
        count.Value = "7";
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

    private bool ShowsGates() => _game.Scenes.FindAll<Text>(inactive: true).Exists(static text => text.Value.StartsWith("gate", StringComparison.Ordinal));

    private static Vector2 Cell(int x, int y) =>
        Game.Current.Scenes.Find<BoardCamera>()!.Camera.WorldToScreen(new Vector3(x - 5, 4 - y, 0)).AsVector2();

    private SceneObject Find(string name) => _game.Scenes.Find(name)!;

    private void Name(string level) => Find("LevelName").Get<TextField>()!.Value = level;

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
