using Match3.ECS;
using Match3.ECS.Components;
using Match3.ECS.Components.State;
using Match3.ECS.Extensions;
using Match3.Infrastructure;

namespace Match3.Tests;

public class BoosterTests
{
    private const int Size = 9;

    /// <summary>
    /// Two neighbours in the middle of a board on which nothing matches; the left one is dragged onto the right one. No
    /// number of cells means that chance decides.
    /// </summary>
    [Theory]
    [InlineData("Bomb", "", 21)]
    [InlineData("RocketRow", "", 9)]
    [InlineData("RocketColumn", "", 9)]
    [InlineData("Frog", "", null)]
    [InlineData("Rainbow", "", null)]
    [InlineData("Bomb", "Bomb", 37)]
    [InlineData("Bomb", "RocketRow", 45)]
    [InlineData("RocketColumn", "Bomb", 45)]
    [InlineData("RocketRow", "RocketRow", 17)]
    [InlineData("RocketRow", "RocketColumn", 17)]
    [InlineData("Frog", "Frog", null)]
    [InlineData("Frog", "Bomb", null)]
    [InlineData("RocketRow", "Frog", null)]
    [InlineData("Rainbow", "Rainbow", 81)]
    [InlineData("Rainbow", "Bomb", null)]
    [InlineData("RocketColumn", "Rainbow", null)]
    [InlineData("Rainbow", "Frog", null)]
    public void Every_pair_goes_off_and_leaves_the_board_open(string dragged, string target, int? cells)
    {
        using var sample = CreateBoard();
        var (items, reactions, input) = (sample.Contexts.items, sample.Contexts.reactions, sample.Contexts.input);
        Replace(sample, new(3, 4), dragged);
        Replace(sample, new(4, 4), target);
        var exploded = new HashSet<IntVector2>();
        reactions.GetGroup(ReactionsMatcher.AllOf(ReactionsMatcher.Explosion, ReactionsMatcher.Position)).EntityAdded +=
            (_, explosion, _, _) => exploded.Add(explosion.position.Value);

        sample.Drag(3, 4, Direction4.Right).Play(900);

        if (cells is { } expected)
            Assert.Equal(expected, exploded.Count);
        else
            Assert.NotEmpty(exploded);
        Assert.Equal(sample.Moves - 1, sample.Contexts.state.moves.Count);
        Assert.True(sample.Contexts.IsBoardCalmed(), sample.ToString());
        Assert.False(input.IsBlocked());
        Assert.DoesNotContain(items.GetEntities(), static item => item.isLocked || item.isSwapBlocked || item.isFallBlocked);
        Assert.Empty(sample.Contexts.cellStates.GetEntities());
        Assert.Equal(Size * Size, items.Count);
        Assert.Empty(sample.Errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_booster_goes_off_by_a_second_tap_but_not_by_a_refused_swap(bool isTapped)
    {
        using var sample = CreateBoard("walls 4,4 wall_r");
        Replace(sample, new(4, 4), "Bomb");
        sample.Drag(0, 0, Direction4.Up).Play(3);
        sample.Contexts.input.CreateClick(new(4, 4));
        sample.Play(3);
        if (isTapped)
            sample.Contexts.input.CreateClick(new(4, 4));
        else
            sample.Drag(4, 4, Direction4.Right);
        sample.Play(5);
        Assert.Equal(isTapped, sample.Contexts.reactions.GetGroup(ReactionsMatcher.Explosion).Count > 0);
        Assert.Equal(isTapped ? sample.Moves - 1 : sample.Moves, sample.Contexts.state.moves.Count);
    }

    /// <summary>Coins under covers must fall and explode like all others.</summary>
    [Fact]
    public void Bonus_time_turns_moves_and_boosters_into_coins()
    {
        using var sample = CreateBoard("front_items 2,2 front_box_2; front_items 6,2 front_chain_1");
        var state = sample.Contexts.state;
        Replace(sample, new(5, 5), "Rainbow");
        foreach (var cell in (IntVector2[])[new(2, 2), new(6, 2)])
        {
            sample.ItemAt(cell.x, cell.y).Destroy();
            sample.Contexts.items.CreateCoin(cell, 3);
        }
        sample.Drag(0, 0, Direction4.Up).Play(2);
        state.ReplaceMoves(4);
        state.isTargetsReached = true;
        state.WaitCalmingFor(CalmWaiter.GameCompletion);

        sample.Play(60 * 30);

        Assert.True(state.isGameComplete, $"{(state.hasBonusTime ? state.bonusTime.Phase : null)}: {sample}");
        Assert.Equal(BonusTimePhase.Complete, state.bonusTime.Phase);
        Assert.Equal(0, state.moves.Count);
        Assert.InRange(state.collectedCoins.Count, 5, 200);
        Assert.DoesNotContain(sample.Contexts.items.GetEntities(), static item => item.isCoin && (item.isLocked || item.isFallBlocked));
        Assert.Empty(sample.Errors);
    }

    /// <summary>Whatever holds them, the player gets the coins for all.</summary>
    [Theory]
    [InlineData("front_box_3")]
    [InlineData("front_chain_2")]
    [InlineData("front_ice_2")]
    [InlineData("front_amber_3")]
    [InlineData("front_mist")]
    [InlineData("front_sf_2")]
    [InlineData("front_barrel_2")]
    public void No_booster_stays_behind_in_bonus_time(string cover)
    {
        using var sample = CreateBoard(
            $"items 2,5 special_bomb; front_items 2,5 {cover}; items 5,2 special_rainbow; front_items 5,2 {cover}; items 7,7 special_rainbow_empty").Open();
        var state = sample.Contexts.state;
        state.ReplaceMoves(1);
        state.isTargetsReached = true;
        state.WaitCalmingFor(CalmWaiter.GameCompletion);
        sample.Play(60 * 30);
        Assert.True(state.isGameComplete);
        Assert.Empty(sample.Contexts.items.GetGroup(ItemsMatcher.Booster));
        Assert.Empty(sample.Errors);
    }

    [Fact]
    public void Start_boosters_land_one_after_the_other_and_the_wand_costs_no_move()
    {
        using var sample = CreateBoard(runParams: new LevelRunParams
        {
            RandomSeed = 3,
            StartBoosters = new([BOOSTER_TYPE.BEGIN_2FROGS_BREAKER, BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER, BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER]),
        });
        var boosters = sample.Contexts.items.GetGroup(ItemsMatcher.Booster);
        sample.Drag(0, 0, Direction4.Up).Play(1);
        Assert.True(boosters.Count < 2);
        sample.Play(120);
        Assert.Equal([BoosterType.Bomb, BoosterType.Frog, BoosterType.Frog, BoosterType.Rainbow],
            boosters.Select(static booster => booster.booster.Type).Where(static type => type is not (BoosterType.RocketRow or BoosterType.RocketColumn)).Order());
        Assert.Equal(5, boosters.Count);

        var gem = sample.Contexts.items.GetFreeGems().First();
        sample.Contexts.state.isWandSelected = true;
        sample.Contexts.input.CreateClick(gem.position.Value);
        sample.Play(300);
        Assert.False(gem.IsEnabled);
        Assert.Equal(sample.Moves, sample.Contexts.state.moves.Count);
    }

    /// <summary>The move that is hinted at may need the gem that becomes a booster.</summary>
    [Fact]
    public void A_move_is_looked_for_anew_when_a_booster_has_landed()
    {
        using var sample = new BoardSample("..../....", "WWNE/FEWN", change: static level => level.Properties.Target1 = "gem,999,1");
        sample.Open().Play(200);
        var move = MovesChecker.FoundMove;
        Assert.Contains(IntVector2.Zero, move!.GetPositions());
        sample.Contexts.reactions.CreateBoosterInjection(IntVector2.Zero, BoosterType.Bomb, 1);
        sample.Play(200);
        Assert.True(sample.ItemAt(0, 0).IsBomb);
        Assert.NotEqual(move, MovesChecker.FoundMove);
    }

    /// <summary>Otherwise gems would fall into the cell that the cover still hides.</summary>
    [Theory]
    [InlineData("front_box_3")]
    [InlineData("front_chain_2")]
    [InlineData("front_ice_2")]
    public void The_wand_sets_a_rainbow_off_only_when_nothing_holds_it(string cover)
    {
        using var sample = CreateBoard($"items 2,5 special_rainbow; front_items 2,5 {cover}; items 5,5 special_rainbow").Open();
        var (held, free) = (sample.ItemAt(2, 5), sample.ItemAt(5, 5));
        var target = sample.Contexts.state.CreateTarget(Target.RAINBOW, ItemsComponentsLookup.BoosterReadyToCollect, ItemLayer.Middle, 2, 1);
        foreach (int x in (int[])[2, 5])
        {
            sample.Contexts.reactions.CreateWandUse(new(x, 5));
            sample.Play(400);
        }
        Assert.True(held.IsEnabled);
        Assert.False(free.IsEnabled);
        Assert.Equal(1, target.counter.Value);
        Assert.Empty(sample.Errors);
    }

    /// <summary>It can be matched meanwhile. Then it counts once, and the booster is not lost.</summary>
    [Fact]
    public void A_booster_whose_gem_has_gone_lands_on_another()
    {
        using var sample = CreateBoard();
        var water = sample.Open().ItemAt(2, 3);
        sample.Contexts.reactions.CreateBoosterInjection(water.position.Value, BoosterType.Bomb, 5);
        water.StartDestroy(20);
        sample.Play(60);
        Assert.True(Assert.Single(sample.Contexts.items.GetGroup(ItemsMatcher.Booster)).IsBomb);
        Assert.Equal(1, sample.Contexts.state.GetTargetsSortedByPriority()[0].counter.Value);
        Assert.Empty(sample.Errors);
    }

    /// <summary>Bonus time takes all gems away.</summary>
    [Fact]
    public void The_end_of_a_level_waits_for_boosters_in_the_air()
    {
        using var sample = CreateBoard();
        var state = sample.Open().Contexts.state;
        state.PrepareInGameBooster(BoosterType.Bomb, allowBoosterSpawnPoints: false);
        state.PrepareInGameBooster(BoosterType.Frog, allowBoosterSpawnPoints: false);
        state.isTargetsReached = true;
        state.WaitCalmingFor(CalmWaiter.GameCompletion);
        while (!state.hasBonusTime)
            sample.Play(1);
        Assert.Equal([BoosterType.Bomb, BoosterType.Frog], sample.Contexts.items.GetGroup(ItemsMatcher.Booster).Select(static booster => booster.booster.Type).Order());
        sample.Play(60 * 30);
        Assert.True(state.isGameComplete);
        Assert.Empty(sample.Errors);
    }

    [Fact]
    public void A_booster_counts_also_when_a_piece_of_amethyst_crushes_it()
    {
        using var sample = new BoardSample("...../...../.....", "WNAEW/AE@AE/WNAEW", change: static level => level.Properties.Target1 = "bomb,1");
        sample.Open().Contexts.frontItems.CreateAmethyst(new(2, 1), IntVector2.One).AddPreviousPosition(new(0, 0));
        sample.Play();
        Assert.True(sample.Contexts.state.isTargetsReached);
        Assert.Empty(sample.Errors);
    }

    [Fact]
    public void Boosters_prefer_the_cells_that_a_level_keeps_for_them()
    {
        using var sample = CreateBoard("booster_spawn_points 4,4 booster_spawn_point", new LevelRunParams { RandomSeed = 3, StartBoosters = new([BOOSTER_TYPE.BEGIN_2FROGS_BREAKER]) });
        sample.Open().Play(120);
        Assert.True(sample.ItemAt(4, 4).IsFrog);
        Assert.Equal(2, sample.Contexts.items.GetGroup(ItemsMatcher.Booster).Count);
        Assert.Empty(sample.Errors);
    }

    /// <summary>It comes free like everything that lies there, and nothing stays locked.</summary>
    [Theory]
    [InlineData("front_box_1")]
    [InlineData("front_chain_1")]
    [InlineData("front_ice_1")]
    [InlineData("front_amber_1")]
    [InlineData("front_mist")]
    [InlineData("front_sf_1")]
    public void What_holds_a_gem_holds_the_booster_that_lands_on_it(string cover)
    {
        using var sample = CreateBoard($"booster_spawn_points 4,4 booster_spawn_point; front_items 4,4 {cover}").Open();
        sample.Contexts.state.PrepareInGameBooster(BoosterType.Rainbow, allowBoosterSpawnPoints: true);
        sample.Play(200);
        var booster = sample.ItemAt(4, 4);
        Assert.True(booster.IsRainbow);
        Assert.False(booster.CanSwap());

        sample.Contexts.reactions.CreateWandUse(new(4, 4));
        sample.Play(200);
        Assert.True(booster.CanSwap());
        Assert.DoesNotContain(sample.Contexts.items.GetEntities(), static item => item.isLocked || item.isSwapBlocked || item.isFallBlocked);
        Assert.Empty(sample.Errors);
    }

    /// <summary>In the tick of the landing both the gem and the booster lie there.</summary>
    [Theory]
    [InlineData("front_box_1")]
    [InlineData("front_chain_1")]
    [InlineData("front_ice_1")]
    [InlineData("front_amber_1")]
    public void A_booster_comes_free_when_its_cover_breaks_as_it_lands(string cover)
    {
        int flight = (int)(Configuration.Settings.InGameBoosterFlyDuration * Configuration.Settings.TickRate);
        for (int ticks = flight - 2; ticks <= flight + 2; ticks++)
        {
            using var sample = CreateBoard($"booster_spawn_points 4,4 booster_spawn_point; front_items 4,4 {cover}").Open();
            sample.Contexts.state.PrepareInGameBooster(BoosterType.Rainbow, allowBoosterSpawnPoints: true);
            sample.Play(ticks).Contexts.CreateExplosionIn(new(4, 4), 1, 2, default);
            sample.Play(200);
            Assert.Contains(sample.Contexts.items.GetEntities(), static item => item.IsRainbow);
            Assert.DoesNotContain(sample.Contexts.items.GetEntities(), static item => item.isLocked || item.isSwapBlocked || item.isFallBlocked);
        }
    }

    /// <summary>The row of four waits for its last gem, and no other gem is free.</summary>
    [Fact]
    public void No_booster_lands_in_a_match_that_is_not_complete()
    {
        using var sample = new BoardSample("vvvv", change: static level => level.Properties.Target1 = "gem,999,1");
        sample.Open().AddGems("WWWW");
        sample.ItemAt(3, 0).MoveTo(new(3, 0), 30);
        sample.Contexts.reactions.CreateBoosterInjection(new(3, 0), BoosterType.Frog, 10);
        sample.Play().Play(60);
        var boosters = sample.Contexts.items.GetGroup(ItemsMatcher.Booster);
        Assert.Single(boosters, static booster => booster.IsFrog);
        Assert.Single(boosters, static booster => booster.IsRocket);
        Assert.Empty(sample.Errors);
    }

    [Fact]
    public void A_booster_without_any_gem_lands_in_the_gap()
    {
        using var sample = new BoardSample("..", "W", change: static level => level.Properties.Target1 = "gem,999,1");
        sample.Open().Contexts.reactions.CreateBoosterInjection(new(1, 0), BoosterType.Bomb, 5);
        sample.ItemAt(0, 0).isLocked = true;
        sample.Play(60);
        Assert.True(sample.ItemAt(1, 0).IsBomb);
        Assert.Empty(sample.Errors);
    }

    [Fact]
    public void A_booster_follows_its_gem_on_a_conveyor()
    {
        using var sample = new BoardSample("../..", "WN/EF", "back_items 0,0 conveyor_r; back_items 1,0 conveyor; back_items 1,1 conveyor; back_items 0,1 conveyor");
        var (items, state) = (sample.Open().Contexts.items, sample.Contexts.state);
        state.PrepareInGameBooster(BoosterType.Bomb, allowBoosterSpawnPoints: false);
        sample.Play(1);
        var chosen = items.GetEntities().Single(static gem => gem.isLocked);
        state.CreatePlayerMove();
        sample.Play(200);
        Assert.False(chosen.IsEnabled);
        Assert.DoesNotContain(items.GetEntities(), static item => item.isLocked);
    }

    /// <summary>Colours in a pattern without matches, spawners on top.</summary>
    private static BoardSample CreateBoard(string marks = "", LevelRunParams? runParams = null)
    {
        string items = string.Join('/', Enumerable.Range(0, Size).Select(static y => string.Concat(Enumerable.Range(0, Size).Select(x => "WNEF"[(x + (2 * y)) % 4]))));
        string board = string.Join('/', Enumerable.Range(0, Size).Select(static y => new string(y == 0 ? 'v' : '.', Size)));
        return new BoardSample(board, items, marks, change: static level => level.Properties.Target1 = "gem,999,1", runParams: runParams);
    }

    private static void Replace(BoardSample sample, IntVector2 cell, string booster)
    {
        if (booster.Length == 0)
            return;
        sample.ItemAt(cell.x, cell.y).Destroy();
        sample.Contexts.items.CreateBooster(cell, Enum.Parse<BoosterType>(booster));
    }
}
