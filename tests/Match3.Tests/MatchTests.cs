using Match3.ECS;

namespace Match3.Tests;

public class MatchTests
{
    /// <param name="items">Gems; c is one in a chain, l one that is locked.</param>
    /// <param name="cell">Its item is asked for its match.</param>
    /// <param name="matched">The matched cells are marked with *; null when there is no match.</param>
    [Theory]
    [InlineData("WWW", "1,0", BoosterType.Undefined, "***")]
    [InlineData("WW./..W", "0,0", BoosterType.Undefined, null)]
    [InlineData("WWNW", "0,0", BoosterType.Undefined, null)]
    [InlineData("WWWW", "3,0", BoosterType.RocketColumn, "****")]
    [InlineData("W/W/W/W", "0,0", BoosterType.RocketRow, "*/*/*/*")]
    [InlineData("WW/WW", "0,0", BoosterType.Frog, "**/**")]
    [InlineData("WWW/WW.", "0,0", BoosterType.Frog, "***/**.")]
    [InlineData("WWW/..W/..W", "2,0", BoosterType.Bomb, "***/..*/..*")]
    [InlineData("WWWWW", "0,0", BoosterType.Rainbow, "*****")]
    [InlineData("WWWWW/..W../..W..", "2,2", BoosterType.Rainbow, "*****/..*../..*..")]
    [InlineData("WWW./..WW", "0,0", BoosterType.Undefined, "***./....")]
    [InlineData("WWW./..WW", "3,1", BoosterType.Undefined, null)]
    [InlineData("WcWW", "0,0", BoosterType.RocketColumn, "****")]
    [InlineData("WlWW", "2,0", BoosterType.Undefined, null)]
    public void Items_find_their_best_match(string items, string cell, BoosterType reward, string? matched)
    {
        string board = string.Concat(items.Select(sign => sign == '/' ? '/' : '.'));
        string marks = items.IndexOf('c') is var chained and >= 0 ? $"front_items {chained},0 front_chain_1" : "";
        using var sample = new BoardSample(board, marks: marks).AddGems(items.Replace('c', 'W').Replace('l', 'W'));
        if (items.IndexOf('l') is var locked and >= 0)
            sample.ItemAt(locked, 0).isLocked = true;
        int[] place = [.. cell.Split(',').Select(int.Parse)];
        var unit = new MatchUnit(sample.ItemAt(place[0], place[1]));

        bool found = unit.CheckIfMatched();

        Assert.Equal(matched is not null, found);
        if (!found)
            return;
        var cells = new List<IntVector2>();
        unit.FillMatchPositionsTo(cells);
        Assert.Equal(matched, sample.Draw(position => cells.Contains(position) ? '*' : '.'));
        Assert.Equal(reward, unit.GetCurrentMatchReward());
        Assert.True(new MatchUnit(sample.ItemAt(place[0], place[1])).CheckIfFastMatched());
    }

    [Fact]
    public void Every_move_pattern_leads_to_the_match_that_it_promises()
    {
        Assert.Equal(68, MatchCombinations.MovePatterns.Length);
        foreach (var reward in Enum.GetValues<BoosterType>())
        {
            foreach (var move in MatchCombinations.GetRewardMovePatterns(reward))
            {
                var before = new CellContent[move.GetLength(0), move.GetLength(1)];
                var after = new CellContent[move.GetLength(0), move.GetLength(1)];
                var target = IntVector2.Zero;
                for (int x = 0; x < move.GetLength(0); x++)
                {
                    for (int y = 0; y < move.GetLength(1); y++)
                    {
                        byte code = move[x, y];
                        before[x, y] = code is 1 or 2 ? CellContent.TargetColor : CellContent.OtherColor;
                        after[x, y] = code is 1 or 3 ? CellContent.TargetColor : CellContent.OtherColor;
                        if (code == 3)
                            target = new(x, y);
                    }
                }

                Assert.True(Matching.HaveMovePattern(before));
                Assert.True(Matching.TestPatternsOn(after, target, out var match, out _, out _, MatchCombinations.Patterns));
                int index = Array.IndexOf(MatchCombinations.Patterns, match);
                var earned = MatchCombinations.PatternRewards.ElementAtOrDefault(index);
                Assert.Equal(Kind(reward), Kind(earned));
            }
        }

        // A line of four gives a rocket across its own direction; a move promises either.
        static BoosterType Kind(BoosterType type) => type == BoosterType.RocketColumn ? BoosterType.RocketRow : type;
    }

    [Fact]
    public void A_search_tells_what_it_has_looked_at()
    {
        using var sample = new BoardSample("..../....").AddGems("NWWW/NNNF");
        var unit = new MatchUnit(sample.ItemAt(1, 0));
        Assert.True(unit.CheckIfMatched());
        Assert.Equal("pattern rect: [(1, 0) - (3, 0)], shift: (0, 0)\n    [ 1  1  1 ]\npossible match[3]: (1,0), (2,0), (3,0)\n", unit.GetDebugString());
    }
}
