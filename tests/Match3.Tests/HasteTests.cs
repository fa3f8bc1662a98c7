using Match3.ECS;
using Match3.ECS.Extensions;
using Match3.ECS.Listeners;
using Match3.Infrastructure;
using Newtonsoft.Json;

namespace Match3.Tests;

/// <summary>Whatever happens, the board comes to rest and listens again. The gallery's page `haste` plays thousands of such games.</summary>
public class HasteTests
{
    [Theory]
    [InlineData(2)]
    [InlineData(6)]
    [InlineData(10)]
    [InlineData(37)]
    [InlineData(39)]
    public void An_impatient_player_never_freezes_the_board(int number)
    {
        using var game = new Game();
        string file = SourceTree.Path($"content/configs/match3/levels/{number}.json");
        var level = new LevelConfig(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(file))!);
        for (int seed = 0; seed < 15; seed++)
            Assert.Null(RandomGame.Play(level, seed));
    }

    /// <summary>Elements of all kinds stand together here, also on a conveyor.</summary>
    [Fact]
    public void No_mixture_of_elements_freezes_the_board()
    {
        using var game = new Game();
        string[] covers =
        [
            "front_chain_2", "front_box_2", "front_ice_2", "front_amber_2", "front_sf_2", "front_sf_1_within", "front_mist", "front_golem_1",
            "front_barrel_2", "front_chest", "front_lantern_1_1", "front_sludger",
        ];
        string[] items = ["gem_random", "gem_random", "gem_random", "gem_random", "gem_random", "gem_random", "coin_dirty", "special_frog_empty"];
        string[] ground = [".", ".", ".", "back_sludge_2", "back_fog_1", "back_paint_pink"];
        for (int seed = 0; seed < 60; seed++)
        {
            var random = new Random(seed);
            string[] itemTiles = random.GetItems(items, 64), coverTiles = [.. Enumerable.Range(0, 64).Select(_ => random.Next(4) == 0 ? random.GetItems(covers, 1)[0] : ".")];
            if (seed % 2 == 1)
            {
                // Eyes and sludgers never meet.
                coverTiles = [.. coverTiles.Select(static tile => tile == "front_sludger" ? "." : tile)];
                (itemTiles[17], coverTiles[17], itemTiles[59], coverTiles[59]) = ("eye_rc", ".", "eye_ct_off", ".");
            }
            var sample = new LevelSample(8, 8);
            sample.Properties.LanternsHits = "9,9,9,9,9,9";
            sample.Layer("items", string.Join(' ', itemTiles));
            sample.Layer("front_items", string.Join(' ', coverTiles));
            sample.Layer("back_items", $"{string.Join(' ', random.GetItems(ground, 48))} conveyor_r{string.Concat(Enumerable.Repeat(" conveyor", 15))}");
            string? fault = RandomGame.Play(new LevelConfig(sample.Record), seed);
            Assert.True(fault is null, fault);
        }
    }

    /// <summary>Gravity marks that lead in a circle, with one gem less than cells.</summary>
    [Fact]
    public void What_falls_in_a_circle_rests_until_something_happens()
    {
        using var sample = new BoardSample("../..", " N/WE", "gravity 0,0 gravity_r; gravity 1,0 gravity; gravity 1,1 gravity_l; gravity 0,1 gravity_u");
        Assert.NotNull(sample.Falling.FindLoop());
        string resting = sample.Open().Play().Items;
        Assert.Equal(resting, sample.Play(200).Items);
        var gem = sample.Contexts.items.GetGroup(ItemsMatcher.Gem).First();
        sample.Contexts.CreateExplosionIn(gem.position.Value, 1, 2, default);
        sample.Play(2).Play();
        Assert.Equal(2, sample.Items.Count(char.IsLetter));
        Assert.Empty(sample.Errors);
    }

    [Fact]
    public void A_listener_may_end_the_subscriptions_of_others()
    {
        using var sample = new BoardSample("...../.....", "WWNWW/NEWEE");
        var (first, second, third) = (new Guest(sample), new Guest(sample), new Guest(sample));
        first.Ends = second;
        sample.Drag(2, 0, Direction4.Down).Play();
        Assert.Equal((1, 0, 1), (first.Moves, second.Moves, third.Moves));
        Assert.Empty(sample.Errors);
    }

    private sealed class Guest : IMovesListener
    {
        private readonly ListenersHolder _holder;

        public Guest(BoardSample sample)
        {
            _holder = new ListenersHolder(sample.Contexts.listeners);
            _holder.Subscribe<IMovesListener>(this);
        }

        public Guest? Ends { get; set; }

        public int Moves { get; private set; }

        public void OnMovesChanged(int amount)
        {
        }

        public void OnMoveMade()
        {
            Moves++;
            Ends?._holder.Dispose();
        }

        public void OnNoMovesLeft()
        {
        }
    }
}
