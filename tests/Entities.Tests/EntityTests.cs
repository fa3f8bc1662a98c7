/*
 * Checks the life of a single entity: adding, replacing and removing components, the events this
 * raises, destruction and the messages of wrong calls. Events carry the index of the component's
 * slot, and slots follow the type names, so Flower is 0 and Place is 4. Some tests change the
 * entity from within its own listeners, since that is where reuse of component objects could show
 * wrong values.
 */
namespace Entities.Tests;

public class EntityTests
{
    private readonly PlantsContext _plants = new Contexts().plants;

    [Fact]
    public void Flag_is_one_shared_object_and_its_value_changes_only_once()
    {
        var events = new List<string>();
        var (rose, tulip) = (_plants.CreateEntity(), _plants.CreateEntity());
        rose.ComponentAdded += (_, index, _) => events.Add("+" + index);
        rose.ComponentRemoved += (_, index, _) => events.Add("-" + index);

        rose.isFlower = tulip.isFlower = true;
        // Setting a flag to the value it already has must raise no event; the same goes for the
        // second false below.
        rose.isFlower = true;
        Assert.Same(rose.GetComponent(PlantsComponentsLookup.Flower), tulip.GetComponent(PlantsComponentsLookup.Flower));

        rose.isFlower = false;
        rose.isFlower = false;
        Assert.False(rose.isFlower);
        Assert.True(tulip.isFlower);
        Assert.Equal(["+0", "-0"], events);
    }

    [Fact]
    public void Removed_component_serves_again_with_all_members_written()
    {
        var rose = _plants.CreateEntity();
        rose.AddHeight(1.5f, "pruned");
        var component = rose.height;
        rose.RemoveHeight();

        // Replacing a component that is missing adds it, using the removed object again. The note
        // must be overwritten even with null, or "pruned" would come back. Code must therefore not
        // hold on to a component after its removal.
        rose.ReplaceHeight(0.5f, null);

        Assert.Same(component, rose.height);
        Assert.Equal((0.5f, null), (rose.height.Metres, rose.height.Note));
    }

    [Fact]
    public void Listeners_read_the_replaced_component_until_the_last_one_has_run()
    {
        var rose = _plants.CreateEntity();
        rose.AddHeight(1, null);
        var seen = new List<string>();
        // The first listener changes the component again, while the second still waits for the first change.
        rose.ComponentReplaced += (_, _, _, current) =>
        {
            if (((HeightComponent)current).Metres == 2)
            {
                // These calls raise their own events before the second listener has heard of the
                // change from 1 to 2.
                rose.ReplaceHeight(3, null);
                rose.ReplaceHeight(4, null);
            }
        };
        rose.ComponentReplaced += (_, _, previous, current) =>
            seen.Add($"{((HeightComponent)previous).Metres}>{((HeightComponent)current).Metres}");

        rose.ReplaceHeight(2, null);

        // The nested changes are reported first, the outer one last. It still reads 1 and 2, so
        // neither object may be used again while the outer event is running, or its numbers would
        // have been overwritten.
        Assert.Equal(["2>3", "3>4", "1>2"], seen);
    }

    [Fact]
    public void Destroyed_entity_tells_of_its_components_and_then_has_nothing()
    {
        var rose = _plants.CreateEntity();
        rose.AddPlace(3);
        rose.isFlower = true;
        var removed = new List<string>();
        // Records the component's text together with the state of the entity at the moment of the
        // event.
        rose.ComponentRemoved += (entity, _, component) => removed.Add($"{component} {entity.IsEnabled}");

        rose.Destroy();

        // The entity counts as disabled before the first event, while the components still hold
        // their values. They go in the order of their slots, so Flower comes first although Place
        // was added earlier.
        Assert.Equal(["Entities.Tests.FlowerComponent False", "bed 3 False"], removed);
        Assert.False(rose.IsEnabled);
        Assert.False(rose.hasPlace);
        Assert.Equal(0, _plants.Count);
        // The destroyed object must not be handed out as the next entity, since this test still
        // holds it.
        Assert.NotSame(rose, _plants.CreateEntity());
    }

    [Fact]
    public void Listener_that_fails_leaves_no_half_destroyed_entity()
    {
        var placed = _plants.GetGroup(PlantsMatcher.Place);
        var rose = _plants.CreateEntity();
        rose.isFlower = true;
        rose.AddPlace(3);
        // Throws at the flower, the first slot, when the place has not had its turn yet.
        rose.ComponentRemoved += (_, _, _) => throw new InvalidOperationException("thorn");

        Assert.Throws<InvalidOperationException>(rose.Destroy);
        // The exception reaches the caller, yet the entity must be gone from its groups and from
        // the context.
        Assert.Empty(placed);
        Assert.Equal(0, _plants.Count);
    }

    [Fact]
    public void Wrong_use_is_named()
    {
        var rose = _plants.CreateEntity();
        var gone = _plants.CreateEntity();
        gone.Destroy();
        (Action Use, string Message)[] cases =
        [
            (() => _ = rose.height, "Cannot read Height of Plants_0(): it does not have it."),
            (rose.RemoveHeight, "Cannot remove Height of Plants_0(): it does not have it."),
            (() => gone.ReplacePlace(1), "Cannot add Place of Plants_1(): it is destroyed."),
            (gone.Destroy, "Cannot destroy Plants_1(): it is destroyed already."),
            (() => _plants.GetEntityIndex("Colour"), "The Plants context has no index named Colour."),
        ];
        foreach (var (use, message) in cases)
            Assert.Equal(message, Assert.Throws<EntityException>(use).Message);

        rose.AddPlace(2);
        rose.isTree = true;
        // A component that writes its own text is shown by it, a flag by its short name, in the
        // order of the slots.
        Assert.Equal("Cannot add Place of Plants_0(bed 2, Tree): it already has it.",
            Assert.Throws<EntityException>(() => rose.AddPlace(3)).Message);
    }
}
