using Match3.ECS;
using Match3.Infrastructure;
using Match3.Infrastructure.Logic;
using Newtonsoft.Json;

namespace Match3.Tests;

public class BoardFillTests
{
    [Fact]
    public void Every_level_begins_calm_and_playable_whatever_the_seed()
    {
        using var game = new Engine.Game();
        foreach (var file in Directory.GetFiles(SourceTree.Path("content/configs/match3/levels"), "*.json"))
        {
            var level = new LevelConfig(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(file))!);
            for (int seed = 0; seed < 20; seed++)
            {
                string place = $"{Path.GetFileName(file)}, seed {seed}";
                using var run = Start(level, seed);
                Assert.True(run.IsRunning, place);
                Assert.DoesNotContain(run.Contexts.items.GetGroup(ItemsMatcher.Gem), gem => new MatchUnit(gem).CheckIfFastMatched());
                var tables = run.Contexts.board.AllColors.ToDictionary(color => color, _ => new CellContent[level.Column, level.Row]);
                Matching.RefreshMatchTables(tables);
                Assert.True(tables.Values.Any(Matching.HaveMovePattern), place);

                string board = BoardPrinter.Print(run.Contexts);
                run.Dispose();
                using var again = Start(level, seed);
                Assert.Equal(board, BoardPrinter.Print(again.Contexts));
            }
        }

        static BoardRun Start(LevelConfig level, int seed)
        {
            var run = new BoardRun(level, new LevelRunParams { RandomSeed = seed });
            run.Start();
            return run;
        }
    }

    /// <summary>Recorded games rely on this very board: lotuses, gems, keys and sludgers draw in this order.</summary>
    [Fact]
    public void Chance_draws_in_its_fixed_order()
    {
        using var sample = new BoardSample("vvvvv/...../...../.....", "???k?/?????/??k??/?????",
            "front_items 0,0 front_amber_1; front_items 1,0 front_amber_1; front_items 2,0 front_amber_1; gates 4,3 front_gate_1_1; gates 3,3 front_gate_1_1; "
            + "front_items 0,3 front_sludger; front_items 4,2 front_sludger; sludger_spawn 0,3 sludger_spawn; sludger_spawn 1,3 sludger_spawn; sludger_spawn 4,2 sludger_spawn",
            seed: 5, change: level => (level.Properties.GatesLocks, level.Properties.GateKeysWeight, level.Properties.Target2) = ("1:1", "10,10,10,10,0,0", "lotus,2,0"));

        Assert.Equal("Ya Ya Wa E  N/N  A  E  A  E/E  N  w  E  Wz/Nz W  E  Ng Ag", sample.ToString());
        Assert.Empty(sample.Errors);
    }

    /// <param name="board">What then stands there.</param>
    [Theory]
    [InlineData("1aa.", "WNAE", "", "W  N  A  E", "Out-portal #1 already settled!")]
    [InlineData("11a.", "WNAE", "", "W  N  A  E", "Out-portal for index 1 not settled!")]
    [InlineData("ab..", "WNAE", "", "W  N  A  E", "Not settled 2 in-portals!")]
    [InlineData(".#..", "WNAE", "back_items 1,0 back_fog_1; front_items 1,0 front_chain_1", "W     A  E",
        "Can't place back item FOG at (1,0) - no board cell!", "Can't place mid item GEM at (1,0)", "Can't place front item CHAIN at (1,0)")]
    [InlineData("....", "WNAE", "items 0,0 lotus; items 1,0 book; front_items 1,0 front_ice_1", "Y  B  A  E",
        "lotus without amber at (0,0)", "Ice on unsupported item at cell (1,0)!")]
    [InlineData("....", "WNAE", "gates 2,0 front_gate_1_2", "W  N  Ag E", "'gates_locks' doesn't contains info for index 2")]
    [InlineData("....", "W?AE", "front_items 0,0 front_sludger; front_items 1,0 front_sludger; sludger_spawn 0,0 sludger_spawn; sludger_spawn 1,0 sludger_spawn",
        "W  Ez A  E", "No cell left for 1 sludgers")]
    public void Broken_levels_are_reported_and_filled_all_the_same(string board, string items, string marks, string filled, params string[] errors)
    {
        using var sample = new BoardSample(board, items, marks);

        Assert.Equal(filled, sample.ToString());
        Assert.Equal(errors.Length, sample.Errors.Count);
        Assert.All(errors.Zip(sample.Errors), pair => Assert.Contains(pair.First, pair.Second));
    }
}
