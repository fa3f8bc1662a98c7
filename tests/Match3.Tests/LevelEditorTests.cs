using Engine;
using LevelEditor;
using Match3.ECS;
using Match3.Infrastructure;
using Newtonsoft.Json;

namespace Match3.Tests;

/// <summary>Drawing levels, without the editor's screen.</summary>
public sealed class LevelEditorTests : IDisposable
{
    private readonly Game _game = new();
    private readonly EditorConfiguration _catalogue = Assets.Get<EditorConfiguration>("editor/catalogue")!;
    private readonly EditorTab _tab = new(new(), new(), new(), new(), new(), new(), new());
    private readonly BoardController _controller;

    public LevelEditorTests()
    {
        _catalogue.Init();
        _controller = new BoardController(_tab, _catalogue);
        _tab.Board.Init(M3LevelEditor.BoardSize);
    }

    private Board Board => _tab.Board;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Levels_of_the_game_survive_opening_and_saving()
    {
        foreach (string file in Directory.GetFiles(SourceTree.Path("content/configs/match3/levels"), "*.json"))
        {
            var opened = OpenedLevel.Read(file, _catalogue);
            _controller.BuildBoard(opened.Board);
            _tab.Settings.LoadOtherSettings(opened.Settings);
            opened.BeginEditing(Board, _tab.Settings);
            string name = Path.GetFileName(file);
            Assert.True(opened.Merge(Convert(opened)) == File.ReadAllText(file), $"{name} is not written as it was.");

            // Whatever is changed, the rest stays: gates and masks, too, which can't be drawn.
            _tab.Settings.MovesCount++;
            var changed = JsonConvert.DeserializeObject<JConfigTiledLevel>(opened.Merge(Convert(opened)))!;
            changed.Properties!.MovesCount--;
            var original = JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(file))!;
            Assert.True(Play(original) == Play(changed), $"{name} is another level after a change of its moves and back.");
        }
    }

    [Fact]
    public void A_large_element_covers_its_cells_on_its_own_layer_and_comes_back_where_it_stood()
    {
        Draw("front_golem_3", new(3, 5));
        Assert.Equal("front_golem_3", At(4, 4, Layer.Front));
        Draw("gem_fire", new(4, 4));
        Assert.Equal(("gem_fire", "", "board"), (At(4, 4, Layer.Middle), At(3, 5, Layer.Middle), At(4, 4, Layer.Board)));

        _controller.RemoveElementFromBoard(Board, Layer.Front, false, [new(4, 5)]);
        Assert.Equal("", At(3, 5, Layer.Front));
        _controller.Undo();
        Assert.Equal(["front_golem_3", "front_golem_3"], [At(3, 5, Layer.Front), At(4, 4, Layer.Front)]);
        Assert.Equal("front_golem_3", Board.Elements![3, 5, M3EditorUtils.LayerToInt(Layer.Front)]);

        Draw("front_golem_3", new(10, 4));
        Draw("front_golem_3", new(3, 0));
        Assert.Equal("", At(10, 4, Layer.Board) + At(3, 0, Layer.Board));
    }

    [Fact]
    public void What_is_drawn_brings_and_pushes_away_what_it_must()
    {
        Draw("gem_air", new(2, 2));
        Draw("book", new(2, 2));
        Assert.Equal(("book", "board"), (At(2, 2, Layer.Middle), At(2, 2, Layer.Board)));
        _controller.RemoveElementFromBoard(Board, Layer.Board, false, [new(2, 2)]);
        Assert.Equal("board", At(2, 2, Layer.Board));

        Draw("lotus", new(5, 5));
        Assert.Equal("front_amber_1", At(5, 5, Layer.Front));
        _controller.RemoveElementFromBoard(Board, Layer.Front, false, [new(5, 5)]);
        Assert.Equal("", At(5, 5, Layer.Middle));

        _controller.SetBorder(new(6, 6), BorderSide.None | BorderSide.Right | BorderSide.Bottom);
        Assert.Equal("wall_rd", At(6, 6, Layer.Walls));
    }

    [Fact]
    public void A_stroke_is_one_step_and_histories_outlive_the_editor()
    {
        var brush = new PaintbrushTool(_tab, _controller, _catalogue);
        foreach (var tool in _catalogue.GetTools())
            _tab.Toolbar.AddTool(tool);
        _tab.Toolbar.SelectToolbarElement(ElementType.BOX);
        brush.OnMouseOver(new(1, 1));
        brush.OnMouseDown(0);
        brush.OnMouseOver(new(2, 1));
        brush.OnMouseOver(new(3, 1));
        brush.OnMouseUp(0);
        Draw("gem_fire", new(8, 8));

        var stored = EditorFiles.Read<History>(EditorFiles.Write(_tab.History));
        var board = EditorFiles.Read<Board>(EditorFiles.Write(Board));
        foreach (var command in stored.Pop()!)
            command.Undo(board);
        Assert.Equal("front_box_1", board.GetElement(new(new(3, 1), Layer.Front)));
        foreach (var command in stored.Pop()!)
            command.Undo(board);
        Assert.Empty(Enumerable.Range(1, 3).SelectMany(x => board.GetAllItemsInPosition(new(x, 1))));
        Assert.Null(stored.Pop());

        string foreign = EditorFiles.Write(_tab.History).Replace("LevelEditor.Commands.ChangeBoardElementsCommand, LevelEditor", "System.IO.FileInfo, System.Runtime");
        Assert.Throws<JsonSerializationException>(() => EditorFiles.Read<History>(foreign));
    }

    private static ulong Play(JConfigTiledLevel level)
    {
        using var bot = new LevelBot(new LevelConfig(level), new LevelRunParams { RandomSeed = 5 });
        return bot.Play().Hash;
    }

    private JConfigTiledLevel Convert(OpenedLevel opened) => new EditorToTiledLevelConverter(Board, _tab.Settings, opened).GetConfig();

    private void Draw(string id, IntVector2 cell) => _controller.AddElementToBoard(Board, _catalogue.GetBoardElementById(id), false, [cell]);

    private string At(int x, int y, Layer layer) => Board.GetElement(new(new(x, y), layer));
}
