using Match3.ECS;
using Match3.ECS.Extensions;
using Match3.ECS.Listeners;
using Match3.Infrastructure;

namespace Match3.Tests;

public class TurnTests
{
    private sealed class Witness : IMovesListener, ITargetListener, ICheckMovesListener, IGameCompleteListener
    {
        public List<string> Notes { get; } = [];

        public Witness Follow(BoardSample sample)
        {
            var holder = new ListenersHolder(sample.Contexts.listeners);
            holder.Subscribe<IMovesListener>(this);
            holder.Subscribe<ITargetListener>(this);
            holder.Subscribe<IGameCompleteListener>(this);
            return this;
        }

        public void OnMovesChanged(int amount) => Notes.Add($"moves {amount}");

        public void OnMoveMade() => Notes.Add("move");

        public void OnNoMovesLeft() => Notes.Add("no moves");

        public void OnTargetCollected(int targetIndex, System.Numerics.Vector2 itemPosition, IntVector2 size, Target targetType) =>
            Notes.Add($"target {targetIndex} at {itemPosition.X},{itemPosition.Y}");

        public void OnTargetMissed(int targetIndex) => Notes.Add($"missed {targetIndex}");

        public void MovesCheckStateChanged(MoveCheckState state) => Notes.Add(state.ToString());

        public void OnGameComplete(bool isWin) => Notes.Add(isWin ? "won" : "lost");
    }

    /// <summary>Boards without spawners, so that what is left can be read off.</summary>
    [Theory]
    [InlineData("a match", "WWN/NEW", "", "2,0 Down", ".../NEN", 1)]
    [InlineData("no match", "WEN/NEW", "", "2,0 Down", "WEN/NEW", 0)]
    [InlineData("a wall between", "WWN/NEW", "walls 2,0 wall_d", "2,0 Down", "WWN/NEW", 0)]
    [InlineData("off the board", "WWN/NEW", "", "2,0 Up", "WWN/NEW", 0)]
    [InlineData("a chain holds one item and opens", "WWN/NEW", "front_items 0,0 front_chain_1", "2,0 Down", "W../NEN", 1)]
    [InlineData("ice holds one item and melts", "WWN/NEW", "front_items 0,0 front_ice_1", "2,0 Down", "W../NEN", 1)]
    [InlineData("both items match", "WWN/NNW", "", "2,0 Down", ".../...", 1)]
    [InlineData("items fall after a match", "EFE/WWN/NEW", "", "2,1 Down", ".../EFE/NEN", 1)]
    public void A_swap_holds_only_with_a_match(string name, string items, string marks, string drag, string after, int moves)
    {
        string board = string.Concat(items.Select(static sign => sign == '/' ? '/' : '.'));
        using var sample = new BoardSample(board, items, marks);
        var witness = new Witness().Follow(sample);
        string[] words = drag.Split(' ', ',');

        sample.Drag(int.Parse(words[0]), int.Parse(words[1]), words[2] == "Up" ? Direction4.Up : Direction4.Down).Play();

        Assert.True(after == sample.Items, $"{name}: {sample.Items}");
        Assert.Equal(moves, witness.Notes.Count(static note => note == "move"));
        Assert.Empty(sample.Contexts.reactions.GetEntities());
        Assert.Empty(sample.Errors);
    }

    /// <summary>The three gems of the middle row go; what lies beside and below them is hit.</summary>
    [Theory]
    [InlineData("front_items 1,0 front_box_2", 1)]
    [InlineData("front_items 1,0 front_box_2; front_items 1,2 front_box_2", 1)]
    [InlineData("front_items 1,1 front_chain_2", 1)]
    [InlineData("front_items 1,1 front_ice_2", 1)]
    [InlineData("back_items 1,1 back_fog_2", 1)]
    [InlineData("front_items 1,0 front_amber_3", 2)]
    public void A_match_hits_what_lies_beside_and_below_it(string marks, int livesLeft)
    {
        using var sample = new BoardSample("..../..../....", "ENEN/WWFW/ENFE", marks);
        sample.Drag(3, 1, Direction4.Left).Play();
        var contexts = sample.Contexts;
        var hit = contexts.frontItems.GetEntities().Select(static item => item.lives.Value)
            .Concat(contexts.backItems.GetEntities().Select(static item => item.lives.Value))
            .Concat(contexts.itemStates.GetEntities().Select(static state => state.lives.Value)).ToList();
        Assert.NotEmpty(hit);
        Assert.All(hit, lives => Assert.Equal(livesLeft, lives));
        Assert.Empty(sample.Errors);
    }

    [Fact]
    public void The_last_move_asks_for_more_and_the_game_goes_on()
    {
        using var sample = new BoardSample("...../.....", "WWNWW/NEWEE", change: static level => level.Properties.MovesCount = 1);
        var witness = new Witness().Follow(sample);
        var (state, input) = (sample.Contexts.state, sample.Contexts.input);

        sample.Drag(2, 0, Direction4.Down).Play().Play(5);
        Assert.Equal(["move", "moves 0", "no moves"], witness.Notes.Where(static note => note.Contains("move")));
        Assert.True(input.IsBlockedBy(InputBlocker.NoMovesLeft));

        state.ReplaceMoves(5);
        sample.Play(2);
        Assert.False(input.IsBlocked());
        Assert.Equal("moves 5", witness.Notes[^1]);
    }

    /// <summary>The gem that the swap brings onto the paint makes the line of three. The level ends when that has gone, and once.</summary>
    [Fact]
    public void A_match_that_paint_makes_after_the_last_move_still_wins()
    {
        using var sample = new BoardSample("...../.....", "WWNWW/NEWLL", "back_items 2,1 back_paint_pink", change: static level =>
            (level.Properties.MovesCount, level.Properties.Target1, level.Properties.Gems, level.Properties.GemsWeight) = (1, "gem,3,6", "1,1,0,1,0,1", "20,20,0,20,0,20"));
        var witness = new Witness().Follow(sample);
        sample.Drag(2, 0, Direction4.Down).Play().Play(2000);
        Assert.DoesNotContain("no moves", witness.Notes);
        Assert.Equal("won", witness.Notes[^1]);
        Assert.Empty(sample.Errors);
    }

    [Fact]
    public void Two_quick_swaps_on_the_last_move_leave_no_debt()
    {
        using var sample = new BoardSample("...../.....", "WWNWW/NEWEE", change: static level => level.Properties.MovesCount = 1);
        var state = sample.Contexts.state;
        state.CreatePlayerMove();
        state.CreatePlayerMove();
        sample.Play(1);
        Assert.Equal(0, state.moves.Count);
    }

    [Fact]
    public void Collected_targets_win_the_level()
    {
        using var sample = new BoardSample("...../.....", "WWNWW/NEWEE", change: static level => level.Properties.Target1 = "gem,4,1");
        var witness = new Witness().Follow(sample);
        sample.Contexts.state.isBonusTimeNeeded = false;
        sample.Drag(2, 0, Direction4.Down).Play().Play(5);
        Assert.Equal(4, witness.Notes.Count(static note => note.StartsWith("target 0 at", StringComparison.Ordinal)));
        Assert.Equal("won", witness.Notes[^1]);
    }

    /// <summary>Sludge and darkness can do so in the last turn.</summary>
    [Fact]
    public void A_target_that_grows_once_more_ends_the_level_only_once()
    {
        using var sample = new BoardSample("...../.....", "WWNWW/NEWEE", change: static level => level.Properties.Target1 = "gem,4,1");
        var state = sample.Drag(2, 0, Direction4.Down).Play(60).Contexts.state;
        Assert.True(state.hasBonusTime);
        var target = state.GetTargetsSortedByPriority()[0];
        sample.Contexts.MissTarget(target);
        sample.Play(1);
        target.ReplaceCounter(4);
        sample.Play(60 * 20);
        Assert.True(state.isGameComplete);
        Assert.Empty(sample.Errors);
    }

    [Fact]
    public void The_board_serves_those_who_wait_for_it_one_by_one_in_their_order()
    {
        using var sample = new BoardSample("...", "WEN");
        var state = sample.Contexts.state;
        var calmed = state.CreateCollector(StateMatcher.Calmed.Added());
        var served = new List<CalmWaiter>();
        foreach (var waiter in (CalmWaiter[])[CalmWaiter.StoningEye, CalmWaiter.Conveyor, CalmWaiter.PaintPink, CalmWaiter.StoningEye])
            state.WaitCalmingFor(waiter);
        state.GetGroup(StateMatcher.Calmed).EntityAdded += (_, notice, _, _) => served.Add(notice.calmed.Waiter);
        var busy = sample.Contexts.reactions.CreateBusy(new(0, 0), 3);
        sample.Play(3);
        Assert.Empty(served);
        sample.Play(10);
        Assert.Equal([CalmWaiter.PaintPink, CalmWaiter.Conveyor, CalmWaiter.StoningEye], served);
        Assert.False(busy.IsEnabled);
        Assert.Equal(3, calmed.Count);
    }

    /// <summary>Input that comes while the board does not listen must not act later.</summary>
    [Fact]
    public void What_the_player_does_to_a_blocked_board_is_forgotten()
    {
        using var sample = new BoardSample("../..", "WN/NE");
        var input = sample.Contexts.input;
        input.CreateDrag(new(0, 0), Direction4.Right);
        input.CreateClick(new(0, 0));
        sample.Play(1);
        Assert.Empty(input.GetEntities(InputMatcher.Position));
        sample.Contexts.state.isGameplayStarted = true;
        sample.Play(30);
        Assert.Equal("WN/NE", sample.Items);

        foreach (var cell in (IntVector2[])[new(0, 0), new(1, 1), new(1, 0)])
        {
            input.CreateClick(cell);
            sample.Play(1);
        }
        sample.Play(6);
        Assert.True(sample.ItemAt(1, 0).hasMoving, "Taps on two neighbours swap them.");
    }

    /// <summary>Without a move the colours are dealt anew, each as often as before.</summary>
    [Theory]
    [InlineData("WENWE/NWENW/EWNEW/WNEWN", MoveCheckState.Found)]
    [InlineData("WEN", MoveCheckState.DeadEnd)]
    public void A_board_without_moves_is_shuffled(string items, MoveCheckState outcome)
    {
        using var sample = new BoardSample(string.Concat(items.Select(static sign => sign == '/' ? '/' : '.')), items);
        var state = sample.Contexts.state;
        state.isGameplayStarted = true;
        sample.Play(2);
        state.ReplaceMoveAvailability(MoveCheckState.NeedShuffle);
        state.moveAvailabilityEntity!.StartDelay(1);
        sample.Play(2);
        Assert.Equal(outcome, state.moveAvailability.State);
        Assert.Equal(items.Replace("/", "").Order(), sample.Items.Replace("/", "").Order());
        Assert.Empty(sample.Errors);
    }

    /// <summary>The row below waits for the last of its four gems while a coin from a coffer, or a booster, lands on one of them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Something_may_land_in_the_middle_of_a_match(bool isBooster)
    {
        for (int landing = 1; landing < 60; landing++)
        {
            for (int x = 0; x < 4; x++)
            {
                using var sample = new BoardSample("..../..../..../....", "EAEA/AEAW/EAWN/WWNN");
                var (contexts, items) = (sample.Contexts, sample.Contexts.items);
                sample.Open();
                foreach (var cell in (IntVector2[])[new(2, 3), new(3, 3), new(3, 2)])
                    contexts.CreateExplosionIn(cell, 1, 2, default);
                if (isBooster)
                    contexts.reactions.CreateBoosterInjection(new(x, 3), BoosterType.Frog, landing);
                else
                    contexts.reactions.CreateCofferDrop(default, new(x, 3), coinLives: 1, landing).ReplaceCofferDrop(default, 1, true);
                sample.Play(200);
                Assert.Empty(sample.Errors);
                Assert.True(contexts.IsBoardCalmed(), $"{landing}: {sample}");
                Assert.Equal(items.Count, items.GetEntities().DistinctBy(static item => item.position.Value).Count());
            }
        }
    }
}
