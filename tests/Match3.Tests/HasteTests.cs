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

    [Fact]
    public void No_mixture_of_elements_freezes_the_board()
    {
        using var game = new Game();
        for (int seed = 0; seed < 60; seed++)
        {
            string? fault = RandomGame.Play(MixedLevel.Make(seed), seed);
            Assert.True(fault is null, $"{seed}: {fault}");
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
