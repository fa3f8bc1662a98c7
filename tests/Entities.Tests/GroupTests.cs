/*
 * Pins down when entities enter and leave a group, which events this raises, and which matchers
 * are refused. Each test asks the context for a group by a matcher, then changes components of an
 * entity and checks the group's content or the calls its listeners got. Groups are live: none is
 * asked for again after a change, since the one already held has to follow by itself.
 */
namespace Entities.Tests;

public class GroupTests
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test, so every test starts with an empty
    /// context, and no group or entity carries over.
    /// </summary>
    private readonly PlantsContext _plants = new Contexts().plants;

    [Fact]
    public void Equal_matchers_share_one_group_which_takes_in_what_exists()
    {
        var tree = _plants.CreateEntity();
        tree.isTree = true;
        tree.AddPlace(1);

        var group = _plants.GetGroup(PlantsMatcher.AllOf(PlantsMatcher.Tree, PlantsMatcher.Place).NoneOf(PlantsMatcher.Gone));

        // The same question put with component indices and in the other order. It has to yield the
        // very same object, so matchers are compared by content.
        Assert.Same(group, _plants.GetGroup(PlantsMatcher.AllOf(PlantsComponentsLookup.Place, PlantsComponentsLookup.Tree).NoneOf(PlantsComponentsLookup.Gone)));
        Assert.NotSame(group, _plants.GetGroup(PlantsMatcher.AllOf(PlantsMatcher.Tree, PlantsMatcher.Place)));
        Assert.Equal([tree], group);
        Assert.Equal("Group(AllOf(Place, Tree).NoneOf(Gone))", group.ToString());
    }

    [Fact]
    public void Entities_come_and_go_with_their_components()
    {
        var group = _plants.GetGroup(PlantsMatcher.AnyOf(PlantsMatcher.Tree, PlantsMatcher.Flower).NoneOf(PlantsMatcher.Gone));
        var entity = _plants.CreateEntity();
        (Action Change, bool IsIn)[] steps =
        [
            (() => entity.AddPlace(1), false),
            (() => entity.isTree = true, true),
            (() => entity.isFlower = true, true),
            (() => entity.isTree = false, true),
            (() => entity.isGone = true, false),
            (() => entity.isGone = false, true),
            (() => entity.isGone = true, false),
            // While the entity dies it loses Gone first, but must not come back for that.
            (entity.Destroy, false),
        ];
        // Counts real entries only. Of the steps above, isTree = true and isGone = false bring the
        // entity in, which makes 2. Gaining Flower or losing Tree while the other remains raises
        // nothing.
        var entries = 0;
        group.EntityAdded += (_, _, _, _) => entries++;
        foreach (var (change, isIn) in steps)
        {
            change();
            Assert.Equal(isIn, group.Contains(entity));
        }

        Assert.Equal(2, entries);
    }

    [Fact]
    public void Replacing_counts_as_leaving_and_coming_back()
    {
        var events = new List<string>();
        var entity = _plants.CreateEntity();
        entity.AddPlace(1);
        entity.isTree = true;
        var group = _plants.GetGroup(PlantsMatcher.AllOf(PlantsMatcher.Place, PlantsMatcher.Tree));
        group.EntityRemoved += (_, _, _, component) => events.Add("- " + component);
        group.EntityAdded += (_, _, _, component) => events.Add("+ " + component);

        entity.ReplacePlace(2);
        // Puts the same component object back. This still has to count as leaving and returning,
        // hence "- bed 2" and "+ bed 2".
        entity.ReplaceComponent(PlantsComponentsLookup.Place, entity.place);
        // Height is not named by the matcher, so this change must leave the list of events as it
        // is.
        entity.ReplaceHeight(1, null);

        Assert.Equal(["- bed 1", "+ bed 2", "- bed 2", "+ bed 2"], events);
    }

    [Fact]
    public void All_groups_are_current_before_the_first_listener_hears()
    {
        var trees = _plants.GetGroup(PlantsMatcher.Tree);
        var placedTrees = _plants.GetGroup(PlantsMatcher.AllOf(PlantsMatcher.Tree, PlantsMatcher.Place));
        var entity = _plants.CreateEntity();
        entity.AddPlace(1);
        // Starts at -1, so that a listener that is never called can't be mistaken for one that saw
        // an empty group.
        var seen = -1;
        trees.EntityAdded += (_, _, _, _) => seen = placedTrees.Count;

        entity.isTree = true;

        Assert.Equal(1, seen);
    }

    [Fact]
    public void Single_entity_is_the_only_one()
    {
        var group = _plants.GetGroup(PlantsMatcher.Tree);
        Assert.Null(group.GetSingleEntity());
        var tree = _plants.CreateEntity();
        tree.isTree = true;
        Assert.Same(tree, group.GetSingleEntity());
        _plants.CreateEntity().isTree = true;
        Assert.Throws<EntityException>(group.GetSingleEntity);
    }

    [Fact]
    public void Matchers_that_cannot_be_answered_are_refused()
    {
        // An AnyOf over two components can't be folded into an AllOf. The next line refuses a
        // matcher that only excludes.
        Assert.Throws<EntityException>(() => PlantsMatcher.AllOf(PlantsMatcher.AnyOf(PlantsMatcher.Tree, PlantsMatcher.Flower)));
        Assert.Throws<EntityException>(() => _plants.GetGroup(PlantsMatcher.AllOf(Array.Empty<int>()).NoneOf(PlantsMatcher.Gone)));
    }
}
