using Entities;
using Match3.ECS;
using Match3.ECS.Components;
using Match3.ECS.Components.Reactions;
using Match3.ECS.Extensions;
using Match3.ECS.RelationSorter;
using Match3.ECS.Spawn;
using Match3.ECS.Systems;
using Match3.Infrastructure;
using Match3.Infrastructure.Logic;

namespace Match3.Tests;

public class BoardRunTests
{
    [Fact]
    public void No_run_changes_the_next()
    {
        using var game = new Game();
        var level = new LevelConfig(new LevelSample().Record);
        float acceleration = Configuration.Settings.FallAcceleration;
        Assert.Equal(24, Configuration.Settings.RainbowProjectileFlyDurationTicks);
        using (var first = new BoardRun(level))
        {
            first.Logic.Settings.TickRate = 30;
            first.Logic.Settings.FallAcceleration = 1;
            Assert.Same(first.Logic.Settings, Configuration.Settings);
            first.Start();
            Assert.Equal(1, first.Contexts.state.tick.Current);
            first.Tick();
            Assert.Equal(2, first.Contexts.state.tick.Current);
        }

        var second = new BoardRun(level);
        Assert.Equal((60, acceleration), (second.Logic.Settings.TickRate, second.Logic.Settings.FallAcceleration));
        Assert.Equal(0, second.Contexts.items.Count);

        // Not even when somebody fails at the news of its end.
        second.Start();
        second.Contexts.items.Entities.First!.ComponentRemoved += static (_, _, _) => throw new InvalidOperationException("A fault in a listener");
        Assert.Throws<InvalidOperationException>(second.Dispose);
        Assert.Equal(0, Contexts.sharedInstance.items.Count);
        Assert.NotSame(second.Logic.Settings, Configuration.Settings);
    }

    [Fact]
    public void A_fault_ends_one_systems_turn_but_not_the_game()
    {
        using var game = new Game();
        var contexts = new Contexts();
        var (faulty, sound) = (new Collecting(contexts, fails: true), new Collecting(contexts, fails: false));
        var runner = RunnerOf(faulty, sound);
        runner.ExecuteSystems();
        // What was collected before the board stands is no news.
        contexts.items.CreateEntity().isGem = true;
        runner.Init();
        for (int tick = 0; tick < 2; tick++)
        {
            contexts.items.CreateEntity().isGem = true;
            runner.ExecuteSystems();
        }
        runner.TearDown();
        contexts.items.CreateEntity().isGem = true;
        runner.ExecuteSystems();
        Assert.Equal((2, 2), (faulty.Turns, sound.Turns));

        var dead = RunnerOf(new Broken(), sound);
        dead.Init();
        Assert.False(dead.IsRunning);
    }

    /// <summary>Whoever hears of a change can fail. Others whose time has come then end a tick later, not never.</summary>
    [Fact]
    public void A_failing_listener_holds_up_nobody_for_ever()
    {
        using var sample = new BoardSample("....", "WNFL");
        var (first, second) = (sample.ItemAt(0, 0), sample.ItemAt(1, 0));
        first.ComponentRemoved += static (_, _, component) => FailAt<DelayComponent>(component);
        first.ComponentAdded += static (_, _, component) => FailAt<DestroyedComponent>(component);
        first.StartDelay(1);
        second.StartDelay(1);
        sample.Play(3);
        Assert.False(second.hasDelay);

        first.StartDestroy(1);
        second.StartDestroy(1);
        sample.Play(3);
        Assert.False(second.IsEnabled);

        static void FailAt<T>(IComponent component)
        {
            if (component is T)
                throw new InvalidOperationException("A fault in a listener");
        }
    }

    [Fact]
    public void A_destruction_is_brought_forward_but_never_put_off()
    {
        using var sample = new BoardSample("..", "WN");
        var (first, second) = (sample.ItemAt(0, 0), sample.ItemAt(1, 0));
        first.StartDestroy(5);
        first.StartDestroy(50);
        second.StartDestroy(50);
        second.StartDestroy(5);
        sample.Play(6);
        Assert.Equal((false, false), (first.IsEnabled, second.IsEnabled));
    }

    /// <summary>Both reach the board through the same places.</summary>
    [Fact]
    public void A_run_that_has_ended_leaves_the_next_board_alone()
    {
        using var game = new Game();
        var level = new LevelConfig(new LevelSample(6, 6).Record);
        var undisturbed = Play(former: null);

        // It ends in the middle of a blast, and whoever still holds it goes on.
        var former = Begin();
        former.Contexts.CreateExplosionIn(new(2, 2), 10, 20, default);
        former.Tick();
        former.Dispose();
        Assert.Equal(undisturbed, Play(former));

        string Play(BoardRun? former)
        {
            using var run = Begin();
            for (int tick = 0; tick < 100; tick++)
            {
                run.Tick();
                former?.Tick();
                if (tick == 20)
                    run.Contexts.CreateExplosionIn(new(3, 4), 1, 2, default);
            }
            return $"{run.Contexts.state.tick.Current} {BoardPrinter.PrintLayers(run.Contexts)}";
        }

        BoardRun Begin()
        {
            var run = new BoardRun(level, new LevelRunParams { RandomSeed = 3 });
            run.Start();
            return run;
        }
    }

    [Theory]
    [InlineData("batch>Z X>batch", "X b a Z")]
    [InlineData("sequence>batch", "s t a b")]
    [InlineData("a>X X>b", null)]
    public void Relations_order_groups_as_a_whole(string relations, string? order)
    {
        using var sorter = new Sorter(relations);
        if (order is null)
            Assert.Throws<RelationSortLoopException>(sorter.GetSortedObjects);
        else
            Assert.Equal(order, string.Join(' ', sorter.GetSortedObjects()));
    }

    [Fact]
    public void An_order_tells_how_it_came_about()
    {
        using var sorter = new Sorter("batch>Z X>batch");
        var log = new List<string>();
        sorter.SetLoggerAction(log.Add);
        Assert.Throws<RelationSortException>(sorter.GetSortedTypes);
        var objects = sorter.GetSortedObjects();
        Assert.Equal(objects.Select(static sorted => sorted.GetType()), sorter.GetSortedTypes());
        Assert.Equal(2, sorter.GetRelations().Count);
        var batch = sorter.GetRawTypes().First();
        Assert.Equal([objects[0].GetType(), objects[^1].GetType()], sorter.DependentTypesOf(batch));
        Assert.StartsWith("Binary relations:\n", log[0]);
        Assert.Contains("Forward graph paths:\nA -> B -> Z\nZ\nX -> A -> B -> Z", log);
        Assert.Contains("\n - move A items from 0 to 4\n", log[^1]);
    }

    /// <summary>Weights belong to the colours in play, whatever their numbers.</summary>
    [Fact]
    public void Gate_keys_get_the_weights_of_their_colours()
    {
        using var sample = new BoardSample("..", marks: "gates 0,0 front_gate_2_1; gates 1,0 front_gate_6_2", change: level =>
            (level.Properties.Gems, level.Properties.GemsWeight, level.Properties.GateKeysWeight, level.Properties.GatesLocks)
            = ("0,1,0,0,0,1", "0,20,0,0,0,20", "0,0,0,0,0,1000", "1:1,2:1"));
        var spawner = new RandomGateKeySpawner(sample.Contexts, new RandomProvider(1));

        Assert.Equal(ElementColor.Love, spawner.GetSpawnColor());
        Assert.Equal(ElementColor.Nature, spawner.GetSpawnColor([ElementColor.Love]));
        Assert.Null(spawner.GetSpawnColor([ElementColor.Love, ElementColor.Nature]));
    }

    [Fact]
    public void Durations_are_cut_to_whole_ticks_one_by_one()
    {
        var settings = new M3Settings();
        Assert.Equal((62, 9, 13, 40, 102), (settings.DoubleRainbowExplosionDelayTicks, settings.SludgerMoveTicks, settings.AmberWeakHitResistanceTicks,
            settings.GameFinalDelay, settings.GetLanternHitsUpdateDurationTicks(6)));
        settings.TickRate = 30;
        Assert.Equal((5, 52, 45), (settings.SwapTicks, settings.ShuffleGemsDelayTicks, settings.FrogJump1stTotalTicks));
        Assert.Equal((0, 1), (Infrastructure.View.M3ViewHabits.Frame2Sec(1, 30), Infrastructure.View.M3ViewHabits.Frame2Sec(31, 30)));
    }

    private static SystemsRunner RunnerOf(params ISystem[] systems)
    {
        var feature = new Feature("Game");
        foreach (var system in systems)
            feature.Add(system);
        return new SystemsRunner(feature);
    }

    private sealed class Collecting(Contexts contexts, bool fails) : SafeReactiveSystem<ItemsEntity>(contexts.items)
    {
        public int Turns { get; private set; }

        protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(ItemsMatcher.Gem.Added());

        protected override bool Filter(ItemsEntity entity) => entity.isGem;

        protected override void SafeExecute(List<ItemsEntity> entities)
        {
            Turns++;
            if (fails)
                throw new InvalidOperationException("A fault in a system");
        }
    }

    private sealed class Broken : IInitializeSystem
    {
        public void Initialize() => throw new InvalidOperationException("A fault at the start");
    }

    private sealed class Sorter : RelationsProvider
    {
        private static readonly Dictionary<string, Type> Types = new()
        {
            ["a"] = typeof(A),
            ["b"] = typeof(B),
            ["X"] = typeof(X),
            ["Z"] = typeof(Z),
            ["batch"] = typeof(Batch),
            ["sequence"] = typeof(Sequence),
        };

        private readonly string _relations;

        public Sorter(string relations)
        {
            _relations = relations;
            Add(new Batch { new A(), new B() });
            if (relations.Contains("sequence"))
                Add(new Sequence { new S(), new T() });
            if (relations.Contains('X'))
                Add(new X());
            if (relations.Contains('Z'))
                Add(new Z());
        }

        protected override IEnumerable<SortRelation> CollectRelations() => _relations.Split(' ').Select(relation =>
            relation.Split('>').Aggregate(SortRelation.Create(relation), (order, name) => order.Add(Types[name])));

        private class Named
        {
            public override string ToString() => GetType().Name is { Length: 1 } name && name is not ("X" or "Z") ? name.ToLowerInvariant() : GetType().Name;
        }

        private sealed class A : Named;

        private sealed class B : Named;

        private sealed class S : Named;

        private sealed class T : Named;

        private sealed class X : Named;

        private sealed class Z : Named;

        private sealed class Batch : SortBatch<object>;

        private sealed class Sequence : SortSequence<object>;
    }
}
