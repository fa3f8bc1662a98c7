using Match3.ECS.Components.Reactions;
using Match3.ECS.Extensions;
using Match3.ECS.Systems;
using Match3.Infrastructure;

namespace Match3.Tests;

public class DevToolsTests
{
    /// <summary>On a gem, on a bomb, and on a box.</summary>
    [Theory]
    [InlineData(DevBoardAction.SpawnRainbow, "rainbow", "bomb", "box 1")]
    [InlineData(DevBoardAction.Destroy, "", "", "")]
    [InlineData(DevBoardAction.SpawnBox, "gem, box 1", "bomb, box 1", "box 2")]
    public void A_tool_changes_only_what_it_may_and_is_recorded(DevBoardAction tool, params string[] expected)
    {
        using var board = new BoardSample(".../...", "W@ /NFN", "front_items 2,0 front_box_1");
        var tools = new ProcessDevToolsSystem(board.Contexts);
        for (int x = 0; x < 3; x++)
            board.Contexts.reactions.CreateDevTool(new(x, 0), tool);
        tools.Execute();
        Assert.Equal(expected, Enumerable.Range(0, 3).Select(x => Describe(board.Contexts, new(x, 0))));
        Assert.Equal(3, GameRecordHandler.GetCurrentData().DevTools!.Count);
    }

    private static string Describe(Contexts contexts, IntVector2 cell) => string.Join(", ",
    [
        .. contexts.items.GetEntitiesWithPosition(cell).Where(static item => item is { isDestroyed: false, hasDestroying: false })
            .Select(static item => item.IsRainbow ? "rainbow" : item.IsBomb ? "bomb" : "gem"),
        .. contexts.frontItems.GetItemsIn(cell).Where(static cover => !cover.isDestroyed).Select(static cover => $"box {cover.lives.Value}"),
    ]);

    /// <summary>Levels that ask for a pair would never be won otherwise.</summary>
    [Theory]
    [InlineData("rocket_bomb", "W@-NWWEW", "(1,0) (2,0)")]
    [InlineData("rocket_bomb", "W@NNWWEW", "(6,0) (7,0)")]
    [InlineData("rocket_rocket", "W@NNWNEW", "(1,0) (1,0)")]
    [InlineData("rainbow_booster", "N%*NWWEW", "(1,0) (2,0)")]
    [InlineData("rainbow_booster", "NW*NWWEW", "(6,0) (7,0)")]
    public void The_bot_keeps_boosters_for_the_pairs_that_a_level_wants(string target, string items, string move)
    {
        using var sample = new BoardSample("vvvvvvvv", items, change: level => level.Properties.Target1 = $"{target},1");
        var (from, to) = MoveAdviser.Find(sample.Open().Contexts)!.Value;
        Assert.Equal(move, $"{from} {to}");
    }
}
