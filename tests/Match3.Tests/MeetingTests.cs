using Match3.ECS;
using Match3.ECS.Extensions;
using Match3.Infrastructure;

namespace Match3.Tests;

/// <summary>What happens where two elements, or two events, meet in one cell.</summary>
public class MeetingTests
{
    /// <summary>
    /// The first gem of the upper row waits for two others that are on their way. Before they arrive it falls into the lower row,
    /// and something there needs it.
    /// </summary>
    [Fact]
    public void A_gem_belongs_to_one_match_only()
    {
        using var sample = new BoardSample("...../.....");
        var (items, reactions) = (sample.Contexts.items, sample.Contexts.reactions);
        sample.AddGems("WWWWW/WW.WN");
        var waiting = sample.ItemAt(0, 0);
        sample.ItemAt(1, 0).MoveTo(new(1, 0), 5);
        sample.ItemAt(2, 0).MoveTo(new(2, 0), 9);
        sample.Play(2);
        Assert.False(waiting.isMatched);

        waiting.MoveTo(new(2, 1), 20);
        waiting.IsMatchLocked = true;
        var match = reactions.CreateMatch(new(2, 1));
        reactions.CreateMatchCell(new(2, 1), match.match.Id).isWaitItemArrive = match.isWaitItemArrive = true;
        sample.Play(100);
        Assert.True(sample.Contexts.IsBoardCalmed(), sample.ToString());
        Assert.Empty(sample.Errors);
    }
}
