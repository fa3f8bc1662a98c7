/*
 * Checks the contexts generated from the garden's components: the order of component slots, unique
 * components, the index by place, warming up and resetting. Each test works on a fresh set of
 * contexts, since xUnit creates the class anew for each one. Sets and groups fetched early are
 * kept and read again after changes, because they must follow the context and not be copies.
 */
namespace Entities.Tests;

public class ContextTests
{
    private readonly Contexts _contexts = new();

    [Fact]
    public void Slots_follow_the_full_type_names()
    {
        // A component's position here is its index within that context, so Place is 4 for plants
        // but 1 for animals.
        Assert.Equal(["Flower", "Frost", "Gone", "Height", "Place", "Season", "Tree"], PlantsComponentsLookup.componentNames);
        Assert.Equal(["Gone", "Place"], AnimalsComponentsLookup.componentNames);
        Assert.Equal([_contexts.animals, _contexts.plants], _contexts.allContexts);
    }

    [Fact]
    public void Unique_component_lives_on_an_entity_of_its_own()
    {
        var plants = _contexts.plants;
        Assert.False(plants.hasSeason);
        plants.ReplaceSeason("spring");
        // The first call creates the entity, the second only changes its component, so the count
        // stays at 1.
        plants.ReplaceSeason("summer");
        Assert.Equal((1, "summer"), (plants.Count, plants.season.Name));

        var exception = Assert.Throws<EntityException>(() => plants.SetSeason("autumn"));
        Assert.Equal("Could not set Season!\nPlants already has an entity with Entities.Tests.SeasonComponent!", exception.Message);
        Assert.Equal("You should check if the context already has a seasonEntity before setting it or use context.ReplaceSeason().", exception.Hint);
        // The refused call must have left neither a second entity nor a changed name.
        Assert.Equal((1, "summer"), (plants.Count, plants.season.Name));

        plants.seasonEntity!.AddPlace(1);
        // Removing a unique component destroys its whole entity, even though that also has a place
        // by now.
        plants.RemoveSeason();
        Assert.Equal(0, plants.Count);

        plants.isFrost = true;
        plants.isFrost = true;
        Assert.Equal((1, true), (plants.Count, plants.isFrost));
        // For a unique flag, true creates the entity unless it exists, and false destroys it.
        plants.isFrost = false;
        Assert.Equal((0, false), (plants.Count, plants.isFrost));
    }

    [Fact]
    public void Index_follows_every_change()
    {
        var plants = _contexts.plants;
        // Fetched while still empty: the same set must fill and empty along with the changes
        // below.
        var bed = plants.GetEntitiesWithPlace(4);
        Assert.Empty(bed);

        var (rose, tulip) = (plants.CreateEntity(), plants.CreateEntity());
        rose.AddPlace(4);
        tulip.AddPlace(4);
        // Each context has an index of its own, so this animal in bed 4 must not appear among the
        // plants.
        _contexts.animals.CreateEntity().AddPlace(4);
        Assert.Equal([rose, tulip], bed);

        rose.ReplacePlace(5);
        Assert.Equal([tulip], bed);
        Assert.Equal([rose], plants.GetEntitiesWithPlace(5));

        tulip.Destroy();
        rose.RemovePlace();
        Assert.Same(bed, plants.GetEntitiesWithPlace(4));
        Assert.Empty(bed);
        Assert.Empty(plants.GetEntitiesWithPlace(5));
    }

    [Fact]
    public void Warm_up_leaves_no_trace()
    {
        var plants = _contexts.plants;
        plants.WarmUp(20);

        Assert.Equal(0, plants.Count);
        // The array is needed: a lazy query would create new entities each time it is read.
        var entities = Enumerable.Range(0, 3).Select(_ => plants.CreateEntity()).ToArray();
        // Prepared entities must be numbered from 0 and listed in the order of creation, as if
        // nothing had been warmed up.
        Assert.Equal([0, 1, 2], entities.Select(entity => entity.CreationIndex));
        Assert.Equal(entities, plants.Entities);
    }

    [Fact]
    public void Reset_starts_the_count_anew()
    {
        var plants = _contexts.plants;
        // The group is fetched before the reset and must be emptied by it, not merely replaced by
        // a new one.
        var trees = plants.GetGroup(PlantsMatcher.Tree);
        for (var i = 0; i < 3; i++)
            plants.CreateEntity().isTree = true;

        plants.Reset();

        Assert.Empty(trees);
        Assert.Equal(0, plants.CreateEntity().CreationIndex);
    }
}
