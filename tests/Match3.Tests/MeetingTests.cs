using Match3.ECS;
using Match3.ECS.Extensions;
using Match3.ECS.Systems;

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

    /// <summary>For a moment the broken barrel stands in the cell too.</summary>
    [Fact]
    public void A_booster_out_of_a_barrel_can_be_swapped_at_once()
    {
        using var sample = new BoardSample("..../....", "WN|E/EWNA", "front_items 2,0 front_barrel_1");
        var items = sample.Contexts.items;
        // The barrel comes into its cell after somebody else, so that the booster is found there before it, and what is swapped with that after it.
        var (barrel, other) = (sample.ItemAt(2, 0), items.CreateCoin(new(2, 0), 1));
        barrel.ReplacePosition(new(0, 0));
        other.Destroy();
        barrel.ReplacePosition(new(2, 0));
        sample.Open().Contexts.CreateExplosionIn(new(2, 0), 1, 2, default);
        while (items.GetEntitiesWithPosition(new(2, 0)).Count < 2)
            sample.Play(1);
        sample.Drag(3, 0, Direction4.Left).Play();
        Assert.DoesNotContain(items.GetEntities(), static item => item.hasSwapping);
        Assert.Empty(sample.Errors);
    }

    /// <summary>It finds the row of four complete while the swapped gem is still on its way.</summary>
    [Fact]
    public void A_swap_costs_its_move_when_a_gem_that_lands_begins_the_match()
    {
        using var sample = new BoardSample("..../....", "WWNW/EEWE").Open();
        sample.ItemAt(0, 0).MoveTo(new(0, 0), 5);
        sample.Drag(2, 1, Direction4.Up).Play(8);
        Assert.True(sample.ItemAt(2, 0) is { hasMoving: true, isMatched: true });
        Assert.Equal(sample.Moves - 1, sample.Contexts.state.moves.Count);
    }

    /// <summary>The row of four becomes a rocket while the coin is on its way to the same cell.</summary>
    [Fact]
    public void No_coin_lands_under_a_booster()
    {
        for (int landing = 1; landing < 60; landing++)
        {
            using var sample = new BoardSample("..../....", "WWNW/EEWE");
            var items = sample.Contexts.items;
            sample.Drag(2, 1, Direction4.Up).Contexts.reactions.CreateCofferDrop(default, new(2, 0), coinLives: 1, landing).ReplaceCofferDrop(default, 1, true);
            sample.Play().Play(60);
            Assert.True(items.Count == items.GetEntities().DistinctBy(static item => item.position.Value).Count(), $"{landing}: {sample}");
        }
    }

    [Fact]
    public void The_cell_behind_a_pass_through_is_taken_while_an_item_is_on_its_way_there()
    {
        using var sample = new BoardSample("./:/.", "W");
        sample.Open();
        while (sample.ItemAt(0, 2) is null)
            sample.Play(1);
        Assert.True(sample.Contexts.cellStates.IsOccupied(new(0, 2)));
        sample.Play();
        Assert.False(sample.Contexts.cellStates.IsOccupied(new(0, 2)));
    }

    /// <summary>Also where no coin takes their place.</summary>
    [Fact]
    public void No_gem_falls_while_only_coins_may()
    {
        using var sample = new BoardSample("v/.", " /W");
        var (contexts, state) = (sample.Contexts, sample.Contexts.state);
        state.isSpawnOnlyCoins = true;
        var spawning = new GemsSpawnSystem(contexts, sample.Falling, new RandomProvider(1));
        contexts.items.CreateCoin(new(0, 1), 1).isDestroyed = true;
        spawning.Execute();
        Assert.Null(sample.ItemAt(0, 0));
        state.isSpawnOnlyCoins = false;
        contexts.items.CreateCoin(new(0, 1), 1).isDestroyed = true;
        spawning.Execute();
        Assert.NotNull(sample.ItemAt(0, 0));
    }

    [Fact]
    public void A_mask_leaves_a_gem_in_chains()
    {
        using var sample = new BoardSample("...", "WNE", "back_items_masks 0,0 mask_2_1; back_items 0,0 back_fog_1; front_items 1,0 front_chain_2");
        sample.Open().Contexts.CreateExplosionIn(new(0, 0), 1, 2, default);
        sample.Play();
        Assert.Equal(".NE", sample.Items);
    }

    /// <summary>The blast of a rainbow beside them breaks a box behind a gate.</summary>
    [Theory]
    [InlineData("WN")]
    [InlineData("W ")]
    public void A_gate_keeps_its_cell_closed_when_the_box_behind_it_breaks(string items)
    {
        using var sample = new BoardSample("v./..", items + "/EA", "gates 1,0 front_gate_1_1; front_items 1,0 front_box_1", change: static level => level.Properties.GatesLocks = "1:1");
        var (covers, contexts) = (sample.Open().Contexts.frontItems, sample.Contexts);
        covers.GetEntities().Single(static cover => cover.isBox).DecreaseLives(1);
        sample.Play();
        Assert.DoesNotContain(covers.GetEntities(), static cover => cover.isBox);
        Assert.True(sample.ItemAt(1, 0) is { IsCoverLocked: true } || contexts.cellStates.IsOccupied(new(1, 0)));

        covers.GetEntities().Single(static cover => cover.isGateMainPart).DecreaseLives(1);
        sample.Play();
        Assert.False(sample.ItemAt(1, 0) is { isLocked: true } || contexts.cellStates.IsOccupied(new(1, 0)));
        Assert.Empty(sample.Errors);
    }

    /// <summary>No blast gets through to the gate itself, and keys of another colour don't help.</summary>
    [Fact]
    public void A_frog_goes_for_the_keys_of_a_gate()
    {
        using var sample = new BoardSample("....../....../......", "WNAEWN/AEWNAE/WNAEWN",
            "gates 5,2 front_gate_1_1; items 0,2 gate_key_1; items 4,0 gate_key_1; items 2,2 gate_key_2",
            change: static level => (level.Properties.GatesLocks, level.Properties.Target1) = ("1:2", "gate,1"));
        sample.Open().Contexts.reactions.CreateFrogJump(new(1, 0));
        sample.Play();
        Assert.True(sample.Contexts.state.isTargetsReached, sample.ToString());
    }

    [Fact]
    public void A_sludger_does_not_climb_a_cauldron()
    {
        using var sample = new BoardSample("...../.....", "WNE../ENW..", "items 3,1 cauldron; front_items 2,1 front_sludger; back_items 0,0 back_sludge_2; walls 2,1 wall_lt");
        for (int turn = 0; turn < 3; turn++)
        {
            sample.Open().Contexts.state.WaitCalmingFor(CalmWaiter.SludgerAndDarkness);
            sample.Contexts.input.Block(InputBlocker.Sludger);
            sample.Play();
        }
        Assert.Equal(new IntVector2(2, 1), sample.Contexts.frontItems.GetEntities().Single(static item => item.isMrSludger).position.Value);
    }

    /// <summary>It is paid for, and the second blow could only reach what lies below.</summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("back_items 1,1 back_sludge_1", true)]
    public void The_wand_stuns_a_sludger_only_once(string ground, bool isSecondTaken)
    {
        using var sample = new BoardSample("..../....", "WNAE/AEWN", $"front_items 1,1 front_sludger; {ground}").Open();
        Assert.True(sample.Contexts.CanUseWandAt(new(1, 1)));
        sample.Contexts.reactions.CreateWandUse(new(1, 1));
        sample.Play();
        Assert.Equal(isSecondTaken, sample.Contexts.CanUseWandAt(new(1, 1)));
    }

    /// <summary>A conveyor carries single cells: the rest of a larger piece would stay behind and close its cell for good.</summary>
    [Fact]
    public void Large_pieces_of_amethyst_land_beside_conveyors()
    {
        for (int seed = 0; seed < 10; seed++)
        {
            using var sample = new BoardSample("vvvvvv/....../....../......", "WNAEWN/AEWNAE/  AEWN/  WNAE",
                "front_items 0,3 front_golem_3; back_items 0,1 conveyor_r; " + string.Join("; ", Enumerable.Range(1, 5).Select(static x => $"back_items {x},1 conveyor")), seed);
            var covers = sample.Open().Contexts.frontItems;
            sample.Contexts.CreateExplosionIn(new(0, 3), 1, 2, default);
            sample.Play(100);
            var halves = covers.GetGroup(FrontItemsMatcher.Amethyst).GetEntities();
            Assert.Equal(2, halves.Length);
            Assert.DoesNotContain(halves.SelectMany(static half => half.CoveredPositions()), static cell => cell.y == 1);
        }
    }

    /// <summary>It may have been paid for.</summary>
    [Theory]
    [InlineData('@')]
    [InlineData('*')]
    public void A_booster_goes_off_under_a_piece_of_amethyst(char booster)
    {
        using var sample = new BoardSample("...../...../.....", $"WNAEW/AE{booster}AE/WNAEW", change: static level => level.Properties.Target1 = "gem,999,0");
        sample.Open().Contexts.frontItems.CreateAmethyst(new(2, 1), IntVector2.One).AddPreviousPosition(new(0, 0));
        sample.Play().Play(200);
        Assert.InRange(sample.Contexts.state.GetTargetsSortedByPriority()[0].counter.Value, 2, 14);
        Assert.False(sample.Contexts.input.IsBlocked());
        Assert.Empty(sample.Errors);
    }
}
