using Match3.ECS.Extensions;
using Match3.ECS.View;
using Match3.Infrastructure;
using Match3.Infrastructure.View;
using Newtonsoft.Json;

namespace Match3.Tests;

/// <summary>The views of boxes, lanterns, gates and the like, without a window.</summary>
public sealed class ElementsOnScreenTests : IDisposable
{
    private readonly Game _game = new();
    private readonly List<string> _faults = [];

    public ElementsOnScreenTests() => EngineLog.Written += Hear;

    public void Dispose()
    {
        EngineLog.Written -= Hear;
        _game.Dispose();
    }

    /// <summary>The levels that bring something new.</summary>
    [Theory]
    [InlineData(11)]
    [InlineData(13)]
    [InlineData(15)]
    [InlineData(17)]
    [InlineData(19)]
    [InlineData(21)]
    [InlineData(22)]
    [InlineData(25)]
    [InlineData(24)]
    [InlineData(27)]
    [InlineData(28)]
    [InlineData(29)]
    [InlineData(31)]
    [InlineData(33)]
    [InlineData(34)]
    [InlineData(36)]
    [InlineData(38)]
    [InlineData(39)]
    public void Elements_are_seen_at_play(int number)
    {
        var level = new LevelOnScreen(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(SourceTree.Path($"content/configs/match3/levels/{number}.json")))!);
        var contexts = level.Contexts;
        for (int frame = 0; frame < 1500; frame++)
        {
            _game.Step();
            if (contexts.input.IsBlocked() || !contexts.IsBoardCalmed() || MoveAdviser.Find(contexts) is not var (from, to))
                continue;
            Assert.All(contexts.frontItems.Entities, static cover => Assert.True(cover.hasView));
            if (from != to)
                level.Drag(from, to);
            else
                level.Tap(from);
            if (from == to)
                level.Tap(from);
        }
        level.Close();
        Assert.Empty(_faults);
    }

    /// <summary>The second gem comes while the number of the first is still up.</summary>
    [Fact]
    public void A_lantern_does_not_swing_for_gems_that_its_number_has_told()
    {
        var sample = new LevelSample(6, 6).Layer("front_items", "front_lantern_1_1" + string.Concat(Enumerable.Repeat(" .", 35)));
        sample.Properties.LanternsHits = "5,5,5,5,5,5";
        var level = new LevelOnScreen(sample.Record);
        var lantern = level.Contexts.frontItems.Entities.First!;
        for (int frame = 0; frame < 30; frame++)
            _game.Step();
        var swings = new List<double>();
        level.Controller.Owner.GetAllInChildren<LanternView>()[0].Owner.GetInChildren<StateAnimator>()!.StateEntered += state =>
        {
            if (state == "hit")
                swings.Add(Time.Now);
        };
        lantern.ReplaceHits(1);
        for (int frame = 0; frame < 50; frame++)
            _game.Step();
        lantern.ReplaceHits(2);
        for (int frame = 0; frame < 300; frame++)
            _game.Step();
        Assert.Single(swings);
        Assert.Empty(_faults);
    }

    [Fact]
    public void Outlines_follow_their_cells()
    {
        ViewFacade.CellSize = 1;
        var parent = new SceneObject("Elements");
        var gates = new GatesBordersBuilder(parent, rows: 3, columns: 4, Configuration.ViewPrefabs);
        gates.AddCells([new(1, 1), new(2, 1), new(9, 9)]);
        var pieces = gates.RebuildBorders();
        Assert.Equal("GateFrame 0, GateFrame 0, GateFrame 270, GateFrame 90, GateFrame 180, GateFrame 180", Draw());
        Assert.Equal((0.5f, -0.5f), (pieces[1, 1]!.LocalPosition.X, pieces[1, 1]!.LocalPosition.Y));

        // A corner changes only where its cells do.
        var (kept, replaced) = (pieces[1, 1], pieces[3, 1]);
        gates.AddCell(new(3, 1));
        gates.RebuildBorders();
        Assert.Same(kept, pieces[1, 1]);
        Assert.True(replaced!.IsDestroyed);

        gates.Reset();
        Assert.Equal("", Draw());

        string Draw() => string.Join(", ", from y in Enumerable.Range(0, 4)
                                           from x in Enumerable.Range(0, 5)
                                           where pieces[x, y] is not null
                                           select $"{pieces[x, y]!.Name} {MathF.Round(pieces[x, y]!.LocalAngle)}");
    }

    [Fact]
    public void Everything_that_a_level_can_ask_for_has_a_picture() =>
        Assert.All(Enum.GetValues<Target>().Except([Target.NONE]), static target =>
            Assert.NotNull(Configuration.ViewPrefabs.GetTargetSprite(target, target == Target.GEM ? (int)ElementColor.Water : 0)));

    [Fact]
    public void The_board_comes_and_goes_as_a_whole()
    {
        var sample = new LevelSample(6, 6).Layer("front_items", "front_mist front_mist" + string.Concat(Enumerable.Repeat(" .", 34)))
            .Layer("gates", string.Concat(Enumerable.Repeat(". ", 34)) + "front_gate_1_1 front_gate_1_1");
        (sample.Properties.GatesLocks, sample.Properties.GateKeysWeight) = ("1:1", "10,0,0,0,0,0");
        var level = new LevelOnScreen(sample.Record, usesFade: true);
        for (int frame = 0; frame < 10; frame++)
            _game.Step();
        var pictures = Pictures();
        Assert.Superset(new HashSet<string> { "Picture", "GateFrame", "Clouds" }, pictures.Select(static picture => picture.Owner.Name).ToHashSet());
        Assert.All(pictures, static picture => Assert.Equal(0, picture.Alpha));
        for (int frame = 0; frame < 300; frame++)
            _game.Step();
        Assert.All(pictures, static picture => Assert.Equal(1, picture.Alpha));

        var state = level.Contexts.state;
        state.isGameComplete = true;
        // It comes in the very moment in which all others begin to go.
        var items = level.Contexts.items;
        items.GetItemIn(new(2, 2))!.isDestroyed = true;
        items.CreateGem(new(2, 2), ElementColor.Water);
        _game.Step();
        _game.Step();
        Assert.True(state.gameCompleteEntity!.hasDelay);
        for (int frame = 0; frame < 300; frame++)
            _game.Step();
        Assert.False(state.gameCompleteEntity.hasDelay);
        Assert.All(Pictures(), static picture => Assert.Equal(0, picture.Alpha));
        Assert.Empty(_faults);

        List<Graphic> Pictures() =>
            [.. level.Controller.Owner.GetAllInChildren<Graphic>().Where(static picture => picture.Owner.Name is "Tile" or "Picture" or "GateFrame" or "Clouds")];
    }

    private void Hear(LogEntry entry)
    {
        if (entry.Kind != LogKind.Info)
            _faults.Add(entry.Text);
    }
}
