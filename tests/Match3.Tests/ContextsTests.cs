using Match3.ECS.Components.Items.Elements;

namespace Match3.Tests;

public sealed class ContextsTests : IDisposable
{
    private readonly Contexts _contexts = Contexts.sharedInstance;

    public void Dispose() => Contexts.sharedInstance = null;

    [Fact]
    public void Shared_contexts_stay_until_they_are_dropped()
    {
        _contexts.items.CreateEntity();
        Assert.Same(_contexts, Contexts.sharedInstance);

        Contexts.sharedInstance = null;
        Assert.NotSame(_contexts, Contexts.sharedInstance);
        Assert.Equal(0, Contexts.sharedInstance.items.CreateEntity().CreationIndex);
    }

    /// <summary>Level targets and saved games name components by these numbers: a new component must not move them.</summary>
    [Fact]
    public void Slots_that_data_names_are_fixed()
    {
        Assert.Equal([4, 11, 12, 14, 16, 19, 20, 47],
        [
            ItemsComponentsLookup.BoosterReadyToCollect, ItemsComponentsLookup.Barrel, ItemsComponentsLookup.Book, ItemsComponentsLookup.Cauldron,
            ItemsComponentsLookup.Coin, ItemsComponentsLookup.Gem, ItemsComponentsLookup.Lotus, ItemsComponentsLookup.Position,
        ]);
        Assert.Equal([6, 7, 8, 10, 13, 22, 28],
        [
            FrontItemsComponentsLookup.Amethyst, FrontItemsComponentsLookup.Box, FrontItemsComponentsLookup.Chain, FrontItemsComponentsLookup.Darkness,
            FrontItemsComponentsLookup.MrSpirit, FrontItemsComponentsLookup.Lantern, FrontItemsComponentsLookup.GateMainPart,
        ]);
        Assert.Equal([8, 9, 3], [BackItemsComponentsLookup.Mask, BackItemsComponentsLookup.Sludge, ItemStatesComponentsLookup.Iced]);
    }

    [Fact]
    public void Cells_are_walked_column_by_column_within_the_board_of_the_moment()
    {
        var board = _contexts.board;
        board.SetBoard(2, 3, 0, 0, 0, [], [ElementColor.Fire], []);
        Assert.Equal([new(0, 0), new(0, 1), new(0, 2), new(1, 0), new(1, 1), new(1, 2)], board.AllPositions);
        Assert.Equal(6, board.AllColors.Length);

        var walked = 0;
        foreach (var _ in board.AllPositions)
        {
            if (++walked == 2)
                board.ReplaceBoard(1, 1, 0, 0, 0, [], [], []);
        }

        Assert.Equal(2, walked);
    }

    [Fact]
    public void Entities_say_what_they_are()
    {
        _contexts.state.SetTick(100);
        var item = _contexts.items.CreateEntity();
        item.AddPosition(new IntVector2(3, 4));
        item.AddMoving(130);
        item.AddColor(ElementColor.Fire);
        item.AddPath(5, 2);
        item.AddFallDistance(2);
        item.AddView(null);
        Assert.Equal("Items_0(Fire, fall/dist: 2, moving: 30, path[2/5], pos [3, 4], view'null)", item.ToString());

        var front = _contexts.frontItems.CreateEntity();
        front.AddExtraResistance(90);
        Assert.Equal("FrontItems_0(resisting: 10)", front.ToString());

        _contexts.input.SetBlocked([]);
        Assert.Equal("Input available", _contexts.input.blocked.ToString());
        _contexts.input.blocked.Blockers.UnionWith([InputBlocker.GameStarting, InputBlocker.Rainbow]);
        Assert.Equal("Input blocked: GameStarting, Rainbow", _contexts.input.blocked.ToString());
        Assert.Equal(-1, new BarrelComponent().SpawnIndex);
    }
}
