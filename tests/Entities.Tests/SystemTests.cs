/*
 * Checks how reactive systems collect changed entities between runs, and how a feature passes
 * calls on to the systems in it. Most tests follow one path: a system is built, entities are
 * changed, Execute hands over what was collected, and the recorded runs are compared. A system
 * listens from its construction on, so it has to exist before the changes it should see. The small
 * systems at the end only record what reaches them, and take their filter and work from the test.
 */
namespace Entities.Tests;

public class SystemTests
{
    private readonly Contexts _contexts = new();

    private PlantsContext Plants => _contexts.plants;

    [Fact]
    public void Reactive_system_gets_each_changed_entity_once_in_the_order_of_the_changes()
    {
        // A bare matcher stands beside an explicit trigger here. Giving oak its tree below
        // therefore isn't collected by the second trigger, only taking it away is.
        var system = new Watcher(Plants, PlantsMatcher.Place, PlantsMatcher.Tree.Removed());
        var (rose, tulip, oak) = (Plants.CreateEntity(), Plants.CreateEntity(), Plants.CreateEntity());
        oak.isTree = true;
        tulip.AddPlace(1);
        rose.AddPlace(2);
        tulip.ReplacePlace(3);
        oak.isTree = false;

        system.Execute();
        system.Execute();

        // Tulip changed first and keeps that place when it is replaced, but shows bed 3, its value
        // at the time of the run. Rose follows, then oak. The second Execute had nothing to hand
        // over and so left no run.
        Assert.Equal(["Plants_1(bed 3) Plants_0(bed 2) Plants_2()"], system.Runs);
    }

    [Fact]
    public void Replacing_fires_both_kinds_of_trigger()
    {
        var rose = Plants.CreateEntity();
        rose.AddPlace(1);
        Watcher[] systems =
        [
            new(Plants, PlantsMatcher.Place.Added()),
            new(Plants, PlantsMatcher.Place.Removed()),
            new(Plants, PlantsMatcher.Place.AddedOrRemoved()),
        ];

        // The bed stays 1, yet replacing counts as removing and adding. The system that listens to
        // both still gets only one run.
        rose.ReplacePlace(1);

        foreach (var system in systems)
        {
            system.Execute();
            Assert.Single(system.Runs);
        }
    }

    [Fact]
    public void Destroyed_entities_are_still_collected_and_the_filter_decides()
    {
        var system = new Watcher(Plants, PlantsMatcher.Place);
        // Both systems collect the same two entities. This one drops the destroyed rose because it
        // has lost its place by the time the filter looks.
        var picky = new Watcher(Plants, PlantsMatcher.Place) { Accept = entity => entity.hasPlace };
        var rose = Plants.CreateEntity();
        rose.AddPlace(1);
        rose.Destroy();
        Plants.CreateEntity().AddPlace(2);

        system.Execute();
        picky.Execute();

        Assert.Equal(["Plants_0() Plants_1(bed 2)"], system.Runs);
        Assert.Equal(["Plants_1(bed 2)"], picky.Runs);
    }

    [Fact]
    public void Own_changes_come_in_the_next_run()
    {
        // The work changes the very component that the system listens to. The first run sees bed 1
        // and sets 2, which is collected for the second run and not handled within the first.
        var system = new Watcher(Plants, PlantsMatcher.Place) { Work = entity => entity.ReplacePlace(entity.place.Bed + 1) };
        Plants.CreateEntity().AddPlace(1);

        system.Execute();
        system.Execute();

        Assert.Equal(["Plants_0(bed 1)", "Plants_0(bed 2)"], system.Runs);
    }

    [Fact]
    public void Failure_concerns_only_the_run_it_happens_in()
    {
        // Reads the place without asking for it first, so the destroyed rose makes the filter
        // throw.
        var system = new Watcher(Plants, PlantsMatcher.Place) { Accept = entity => entity.place.Bed > 0 };
        var rose = Plants.CreateEntity();
        rose.AddPlace(1);
        rose.Destroy();
        Assert.Throws<EntityException>(system.Execute);

        Plants.CreateEntity().AddPlace(2);
        // Rose must not come up again here, or the filter would throw a second time. What a failed
        // run had collected is gone.
        system.Execute();

        Assert.Equal(["Plants_1(bed 2)"], system.Runs);
    }

    [Fact]
    public void System_over_several_contexts_gets_each_entity_once()
    {
        var system = new Gardener(_contexts);
        var (rose, mole) = (Plants.CreateEntity(), _contexts.animals.CreateEntity());
        rose.AddPlace(1);
        rose.isGone = true;
        mole.isGone = true;

        system.Execute();

        // Rose changed first, but mole leads because the animals' collector is the first in
        // GetTrigger. Rose is in two collectors, for Gone and for Place, and still appears once.
        Assert.Equal([mole, rose], system.Seen);
    }

    [Fact]
    public void Feature_runs_its_systems_by_kind_in_order()
    {
        var log = new List<string>();
        var reactive = new Watcher(Plants, PlantsMatcher.Place) { Work = _ => log.Add("reactive") };
        // The reactive system sits in a nested feature between the two loggers, so its entry has
        // to show up between "run a" and "run b".
        var feature = new Feature("all").Add(new Logger("a", log)).Add(new Feature("inner").Add(reactive)).Add(new Logger("b", log));
        Plants.CreateEntity().AddPlace(1);

        // Forgets the entity created just above. That is why the first Execute logs only "run a,
        // run b".
        feature.ClearReactiveSystems();
        feature.Initialize();
        feature.Execute();
        Plants.CreateEntity().AddPlace(2);
        feature.Execute();
        feature.Cleanup();
        // Bed 3 is added while the system is switched off and is not made up for later: after the
        // activation only bed 4 is reported, as a single "reactive".
        feature.DeactivateReactiveSystems();
        Plants.CreateEntity().AddPlace(3);
        feature.Execute();
        feature.ActivateReactiveSystems();
        Plants.CreateEntity().AddPlace(4);
        feature.Execute();
        feature.TearDown();

        Assert.Equal("start a, start b, run a, run b, run a, reactive, run b, clean a, clean b, run a, run b, run a, reactive, run b, stop a, stop b",
            string.Join(", ", log));
    }

    /// <summary>
    /// Records each run as one string and leaves filter and work to the test. Without them it
    /// accepts every entity and does nothing with it.
    /// </summary>
    private sealed class Watcher(PlantsContext plants, params Trigger<PlantsEntity>[] triggers) : ReactiveSystem<PlantsEntity>(plants)
    {
        public List<string> Runs { get; } = [];

        public Predicate<PlantsEntity> Accept { get; init; } = _ => true;

        public Action<PlantsEntity> Work { get; init; } = _ => { };

        protected override Collector<PlantsEntity> GetTrigger(Context<PlantsEntity> context) => context.CreateCollector(triggers);

        protected override bool Filter(PlantsEntity entity) => Accept(entity);

        protected override void Execute(List<PlantsEntity> entities)
        {
            // The text is made before the work is done, so a run shows the entities as they
            // arrived, even if the work then changes them.
            Runs.Add(string.Join(" ", entities));
            entities.ForEach(Work.Invoke);
        }
    }

    private sealed class Gardener(Contexts contexts) : MultiReactiveSystem<IGone, Contexts>(contexts)
    {
        public List<IGone> Seen { get; } = [];

        /// <summary>
        /// The order of the collectors decides the order of the entities, and the two for plants
        /// overlap on purpose: an entity with both components has to be merged into one.
        /// </summary>
        protected override ICollector[] GetTrigger(Contexts all) =>
        [
            all.animals.CreateCollector(AnimalsMatcher.Gone),
            all.plants.CreateCollector(PlantsMatcher.Gone),
            all.plants.CreateCollector(PlantsMatcher.Place),
        ];

        protected override bool Filter(IGone entity) => entity.isGone;

        protected override void Execute(List<IGone> entities) => Seen.AddRange(entities);
    }

    private sealed class Logger(string name, List<string> log) : IInitializeSystem, IExecuteSystem, ICleanupSystem, ITearDownSystem
    {
        public void Initialize() => log.Add("start " + name);

        public void Execute() => log.Add("run " + name);

        public void Cleanup() => log.Add("clean " + name);

        public void TearDown() => log.Add("stop " + name);
    }
}
