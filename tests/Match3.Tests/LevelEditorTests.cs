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

    public void Dispose()
    {
        EditorLevelSaver.Opened = null;
        _game.Dispose();
    }

    [Fact]
    public void Levels_of_the_game_survive_opening_and_saving()
    {
        foreach (string file in Directory.GetFiles(SourceTree.Path("content/configs/match3/levels"), "*.json"))
        {
            var opened = OpenedLevel.Read(file, _catalogue);
            Assert.DoesNotContain(opened.ForeignTiles, static tile => tile.Layer != "booster_spawn_points");
            var original = JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(file))!;
            bool isListed = Enum.IsDefined(original.Properties!.GetTargets()[0].type);
            Assert.Equal(isListed, opened.Settings.Target1.Target != LevelEditor.Target.NONE);
            _controller.BuildBoard(opened.Board);
            _tab.Settings.LoadOtherSettings(opened.Settings);
            opened.BeginEditing(Board, _tab.Settings);
            string name = Path.GetFileName(file);
            Assert.True(opened.Merge(Convert(opened)) == File.ReadAllText(file), $"{name} is not written as it was.");

            // Whatever is changed, the rest stays.
            _tab.Settings.MovesCount++;
            var changed = JsonConvert.DeserializeObject<JConfigTiledLevel>(opened.Merge(Convert(opened)))!;
            changed.Properties!.MovesCount--;
            ulong hash = Play(original);
            Assert.True(hash == Play(changed), $"{name} is another level after a change of its moves and back.");

            _tab.Settings.MovesCount--;
            EditorLevelSaver.Opened = opened;
            Assert.True(hash == Play(EditorLevelSaver.Convert(Board, _tab.Settings)), $"{name} is another level when the editor plays it.");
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
    public void Large_elements_stand_side_by_side_in_a_selection()
    {
        Draw("gem_fire", new(5, 4));
        _controller.AddElementToBoard(Board, _catalogue.GetBoardElementById("cauldron"), false, [.. Board.Cells.Where(static cell => cell is { x: >= 1 and <= 5, y: >= 2 and <= 4 })]);
        Assert.Equal([new(1, 4), new(3, 4)], Board.AllElements.Where(static element => element.Id == "cauldron").Select(static element => element.Pointer.Position));
        Assert.Equal("gem_fire", At(5, 4, Layer.Middle));
        _controller.Undo();
        Assert.Equal("gem_fire", Assert.Single(Board.AllElements, static element => element.Pointer.Layer == Layer.Middle).Id);
    }

    [Fact]
    public void Gates_cover_what_lies_there_and_masks_lie_under_it()
    {
        Draw("front_box_1", new(4, 4));
        Draw("back_fog_1", new(4, 4));
        Draw("mask_3_2", new(3, 5));
        Draw("front_gate_5_1", new(4, 4));
        Assert.Equal(["front_box_1", "back_fog_1", "mask_3_2", "front_gate_5_1"],
            [At(4, 4, Layer.Front), At(4, 4, Layer.Back), At(4, 4, Layer.Masks), At(4, 4, Layer.Gates)]);
        Draw("front_gate_1_2", new(4, 4));
        Draw("mask_2_2", new(2, 4));
        Assert.Equal(("front_gate_1_2", "", "mask_2_2"), (At(4, 4, Layer.Gates), At(5, 5, Layer.Masks), At(3, 3, Layer.Masks)));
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

    [Fact]
    public void Whoever_counts_elements_hears_of_each_that_comes_and_goes()
    {
        var heard = new Dictionary<string, int>();
        Board.OnElementAdded += (_, id) => heard[id] = heard.GetValueOrDefault(id) + 1;
        Board.OnElementRemoved += (_, id) => heard[id] = heard.GetValueOrDefault(id) - 1;
        Draw("front_lantern_1_1", new(4, 4));
        _controller.ScrollElementOnBoard(1, Layer.Front, [new(4, 4)]);
        string next = At(4, 4, Layer.Front);
        Assert.NotEqual("front_lantern_1_1", next);
        Assert.Equal((0, 1), (heard["front_lantern_1_1"], heard[next]));
        _controller.Undo();
        Assert.All(heard.Values, static count => Assert.Equal(0, count));
    }

    [Fact]
    public void A_straight_belt_is_one_step()
    {
        foreach (var tool in _catalogue.GetTools())
            _tab.Toolbar.AddTool(tool);
        _tab.Toolbar.SelectToolbarElement(ElementType.CONVEYOR);
        var way = ((DirectionElement)_tab.Toolbar.SelectedToolbarElement.ToolbarItem.Elements[0]).Elements[0].Direction;
        var brush = new PaintbrushTool(_tab, _controller, _catalogue);
        brush.OnMouseOver(new(5, 5));
        brush.OnMouseDown(0);
        for (int i = 1; i <= 3; i++)
            brush.OnMouseOver(new(5 + way.x * i, 5 - way.y * i));
        brush.OnMouseUp(0);
        Assert.NotEqual("", At(5 + way.x * 3, 5 - way.y * 3, Layer.Back));
        _controller.Undo();
        Assert.Equal("", At(5, 5, Layer.Back));
    }

    [Fact]
    public void Filling_follows_the_pointer_inside_the_marked_patch_and_forgets_it_with_a_large_element()
    {
        foreach (var type in (ElementType[])[ElementType.GEM, ElementType.CAULDRON])
            _tab.Toolbar.AddTool(_catalogue.GetElementOfType(type)!);
        _tab.Toolbar.SelectToolbarElement(ElementType.GEM);
        Draw("gem_earth", new(1, 1));
        Draw("gem_earth", new(2, 1));
        int marked = 0;
        _tab.ElementConflicts.OnElementMarkedAsConflict += _ => marked++;
        _tab.ElementConflicts.OnElementUnmarkedAsConflict += _ => marked--;
        var fill = new FillTool(_tab, _controller, _catalogue);
        fill.OnMouseOver(new(1, 1));
        Assert.Equal(2, marked);

        fill.OnMouseOver(new(2, 1));
        fill.OnMouseScroll(1);
        Assert.Equal("gem_earth", Board.GetElement(new(new(1, 1), Layer.Middle)));
        Assert.Equal("gem_fire", Board.GetElement(new(new(2, 1), Layer.Middle)));

        _tab.Toolbar.SelectToolbarElement(ElementType.CAULDRON);
        _tab.Markers.ClearMarkers();
        fill.OnMouseOver(new(1, 1));
        Assert.Equal(0, marked);
    }

    [Fact]
    public void A_level_is_not_shifted_out_of_memory()
    {
        Draw("gem_air", new(2, 2));
        _tab.Settings.Shift = new(int.MinValue, int.MaxValue);
        Assert.Throws<LevelFaultException>(() => EditorLevelSaver.Convert(Board, _tab.Settings));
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
