/*
 * Sends the avatar and other movers across a small grid and checks where they walk, what opens and
 * what it costs. A made-up place gets its kinds, things and walkable ground before Open; two tests
 * open a location by its path instead. Step moves time on, so a test gives its taps or orders,
 * steps, and then looks at positions, states and balances. Tap goes through the location's
 * Interactor and includes the walk, while StartInteraction begins at the object itself. Energy
 * sits in the PortfolioManager singleton, and the exact balances asserted here need it to hold
 * none before Give.
 */
using System.Numerics;
using Kernova.Configs;
using Kernova.Utils.Math;
using Mirel.Location.Config;
using Mirel.Location.Path;
using Newtonsoft.Json.Linq;

namespace Mirel.Tests.Location;

public class WalkTests
{
    /// <summary>
    /// Must stay equal to the item id written inside the JSON prices below, which are plain text
    /// and don't use this constant.
    /// </summary>
    private const string Energy = "resources/energy";

    /// <summary>In one frame the avatar can't get further than this.</summary>
    private const float LongestStep = 2.86f * 100 / 1.4142f / 50 + 0.05f;

    /// <summary>
    /// The price names energy twice, 2 and 1, so opening costs 3 only if entries for the same item
    /// are added up. Once open, the chest neither blocks nor reacts, and shrinks from two cells to
    /// one.
    /// </summary>
    private const string Chest = """
        { "active": true, "size": [2, 1], "state": {
            "start": { "click": { "item_needed": [{ "item": "resources/energy", "value": 2 }, { "item": "resources/energy", "value": 1 }], "state": "open" } },
            "open": { "active": false, "blocking": false, "size": [1, 1] } } }
        """;

    /// <summary>
    /// Each word of the field is a column, so "s#. ... ..g" has its block at x 0, y 1. The step
    /// from 00 to 11 would brush that corner, hence 10 21 22. A path leaves out the start and is
    /// empty if there is no way, but holds the one cell if start and goal coincide. Soft blocks can
    /// be crossed: with all three neighbours of the start soft, the path takes one of them and then
    /// keeps to free cells.
    /// </summary>
    [Theory]
    [InlineData("s.. ... ..g", "11 22")]
    [InlineData("s#. ... ..g", "10 21 22")]
    [InlineData("s## ##. ..g", "")]
    [InlineData("so. oo. ..g", "10 20 21 22")]
    [InlineData("g.. ... ...", "00")]
    public void Paths_are_short_and_cut_no_corners(string field, string expected)
    {
        string[] columns = field.Split(' ');
        // The start isn't read from the field: it stays at 0,0, and 's' counts as a free cell. In
        // the last case 'g' stands there, which makes start and goal the same.
        var (cells, start, goal) = (new CellTypes[3, 3], Vector2IntSys.Zero, Vector2IntSys.Zero);
        for (int x = 0; x < 3; x++)
        {
            for (int y = 0; y < 3; y++)
            {
                cells[x, y] = columns[x][y] switch { '#' => CellTypes.HARD_BLOCK, 'o' => CellTypes.SOFT_BLOCK, 'g' => CellTypes.TARGET, _ => CellTypes.FREE };
                if (columns[x][y] == 'g')
                    goal = new Vector2IntSys(x, y);
            }
        }
        Assert.Equal(expected, string.Join(' ', AStarPathFinder.FindPath(cells, start, goal).Select(static cell => $"{cell.X}{cell.Y}")));
    }

    [Fact]
    public void The_avatar_goes_round_obstacles_pays_and_opens_the_way()
    {
        // Two walls of rock leave one gap each, at 4,0 and at 6,11, so the only way from 1,5 to
        // the chest winds through opposite ends of the grid.
        using var place = new PlaceUnderTest().Kind("rock", """{ "state": { "start": {} } }""").Kind("chest", Chest).Walkable(1, 5);
        for (int y = 1; y < 12; y++)
            place.Put("rock", 4, y).Put("rock", 6, y - 1);
        place.Put("chest", 8, 5).Open();
        Give(5);
        var (chest, avatar) = (place.Find("chest"), place.Find("avatar"));
        // Listening starts before the tap, so that no cell entered on the way is missed.
        var tiles = PlaceUnderTest.Listen(EventEnum.TileEntered);

        Tap(chest);
        place.Step(14);

        // 5 energy less the price of 3 leaves 2. The two gaps must be among the entered tiles,
        // which shows that the avatar walked round the walls and not through them.
        Assert.Equal(("open", 2), (chest.StateName, PortfolioManager.Instance.ItemsCount(Energy)));
        Assert.Contains("TileEntered 4/0 1", tiles);
        Assert.Contains("TileEntered 6/11 1", tiles);
        // The avatar stops next to the chest or beside its second cell, x from 7 to 9, but not on
        // the chest's own position.
        Assert.True(Math.Abs(avatar.Position.X - 8) <= 1 && avatar.Position != chest.Position);
        Assert.Equal(1, place.Saved.Interactions["objects/chest"].Interaction);
        // The open state isn't blocking, so both cells that the closed chest covered, 8,5 and 9,5,
        // must have been released.
        Assert.False(place.Location.CellBlocks.IsBlocked(8, 5) || place.Location.CellBlocks.IsBlocked(9, 5));
        Assert.Empty(place.Faults);
    }

    /// <summary>
    /// Rubbish is looked for only where removing it helps: the column at x 4 has weeds at y 3 and
    /// 9, the one at x 9 is solid rock.
    /// </summary>
    [Fact]
    public void Rubbish_in_the_way_is_found()
    {
        using var place = new PlaceUnderTest().Kind("rock", """{ "state": { "start": {} } }""").Kind("chest", Chest)
            .Kind("weeds", """{ "active": true, "state": { "start": { "click": { "state": "destroy_cloud" } } } }""").Walkable(1, 5);
        for (int y = 0; y < 12; y++)
            place.Put(y is 3 or 9 ? "weeds" : "rock", 4, y).Put("rock", 9, y);
        var interactor = place.Put("chest", 6, 9).Put("chest", 10, 9).Open().Location.Interactor;
        // The order of the two results follows the order of Put: first the chest at 6,9, then the
        // one at 10,9.
        var (near, far) = (place.Location.Objects.FindAllByName("objects/chest", LayerEnum.OBJECTS)[0], place.Location.Objects.FindAllByName("objects/chest", LayerEnum.OBJECTS)[1]);

        // Of the two weeds the one at 4,9 is expected, in the same row as the chest, and not the
        // one at 4,3. The far chest gets null because no weeds could open the rock before it, and
        // the weeds themselves get null because the avatar can already reach them.
        var weeds = interactor.FindRubbishBefore(near)!;
        Assert.Equal(new Vector2IntSys(4, 9), weeds.Position);
        Assert.Null(interactor.FindRubbishBefore(far));
        Assert.Null(interactor.FindRubbishBefore(weeds));
        // With one weed gone the near chest can be reached, so nothing is left to name, although
        // the weeds at 4,3 still stand.
        place.Location.DestroyObject(weeds, 0);
        Assert.Null(interactor.FindRubbishBefore(near));
    }

    /// <summary>After the glass house's last scene the avatar stands by its flower, with the tortoise beside it and perhaps rubbish all around.</summary>
    [Fact]
    public void The_way_home_is_open_after_the_evening_in_the_glass_house()
    {
        using var place = new PlaceUnderTest().Open("location/greenhouse");
        // Quests have asked for it.
        foreach (var cleared in place.Location.Objects.Where(static obj => obj.ShortName is "moss" or "brambles").ToArray())
            place.Location.DestroyObject(cleared, 0);
        // The positions come from the script's own Move instructions under the condition named
        // 'evening', so a change to that scene is tested here too. First fails the test if the
        // scene no longer moves one of the two.
        var evening = JArray.Parse(ConfigManager.GetStringConfig("scripts/greenhouse/greenhouse")!).SelectTokens("$[?(@.Condition.And[0].If.Name == 'evening')].Instructions[*].Move").ToList();
        foreach (string name in new[] { "tortoise", "avatar" })
        {
            var cell = evening.First(move => ((string)move["Name"]!).EndsWith(name, StringComparison.Ordinal))["To"]![0]!;
            place.Location.Objects.First(obj => obj.ShortName == name).SetPosition(new Vector2IntSys((int)cell[0]!, (int)cell[1]!));
        }
        Assert.NotNull(place.Location.Interactor.GetAvatarPathTo(place.Location.Objects.First(static obj => obj.ShortName == "way-home")));
    }

    /// <summary>Whatever changes between the tap and its end, nobody pays for nothing and nobody gets anything free.</summary>
    [Theory]
    [InlineData("", "open", 0)]
    [InlineData("spent", "start", 1)]
    [InlineData("changed", "open", 3)]
    [InlineData("gone", "destroy", 3)]
    public void Only_what_is_still_there_is_paid_for(string meanwhile, string state, int left)
    {
        using var place = new PlaceUnderTest().Kind("chest", Chest).Walkable(1, 5).Put("chest", 2, 5).Open();
        Give(3);
        var chest = place.Find("chest");
        bool isDone = false;
        // Starting only marks the chest as busy. The price is settled while time passes, which
        // leaves room for the changes below: with 2 of 3 energy taken away the chest stays shut
        // and the last 1 is kept, and with the state already changed all 3 remain.
        chest.StartInteraction(() => isDone = true);
        Assert.False(chest.IsInteractive);
        switch (meanwhile)
        {
            case "spent":
                PortfolioManager.Instance.RemoveItemFromInventory(Energy, 2);
                break;
            case "changed":
                chest.ChangeState("open");
                break;
            case "gone":
                chest.ChangeState("destroy");
                break;
        }
        place.Step(0.3f);
        // The callback must come in each of the cases, paid or not, or whoever waits for the
        // interaction would wait for ever.
        Assert.Equal((true, state, left), (isDone, chest.StateName, PortfolioManager.Instance.ItemsCount(Energy)));
    }

    /// <summary>What is missing must not be a riddle. Energy is told by the price.</summary>
    [Theory]
    [InlineData(3, 0, "start", "wood x1")]
    [InlineData(0, 0, "start", "wood x1")]
    [InlineData(0, 1, "start", "")]
    [InlineData(3, 1, "mended", "")]
    public void The_avatar_thinks_of_things_that_are_missing(int energy, int wood, string state, string thought)
    {
        using var place = new PlaceUnderTest().Kind("fence", """
            { "active": true, "state": {
                "start": { "click": { "item_needed": [{ "item": "resources/energy", "value": 3 }, { "item": "wood", "value": 1 }], "state": "mended" } },
                "mended": { "active": false } } }
            """).Walkable(1, 5).Put("fence", 2, 5).Open();
        var thoughts = new Thoughts();
        // Takes the place of the bubbles that would be drawn, so that the test can read what the
        // avatar was asked to think of.
        LocationNeighbours.Bubbles = thoughts;
        Give(energy);
        // With wood 0 this adds nothing. Missing wood is then reported whether or not energy is
        // short as well, while missing energy alone leaves the thought empty.
        PortfolioManager.Instance.AddItemWithoutDrop("wood", wood, ItemTypeEnum.PRIZE);
        place.Find("fence").StartInteraction(null);
        place.Step(0.3f);
        Assert.Equal((state, thought), (place.Find("fence").StateName, string.Join(", ", thoughts.Things)));
    }

    /// <summary>The player reads why; an attempt is only counted where one asks for it.</summary>
    [Fact]
    public void What_is_too_heavy_says_so()
    {
        const string Click = """{ "item_needed": [{ "item": "resources/energy", "value": 3 }], "state": "gone", "message": { "error": { "title": "stone", "description": "heavy" } } }""";
        // The doubled dollar sign makes double braces the placeholder, so that the single braces
        // of the JSON stay as they are.
        using var place = new PlaceUnderTest().Kind("stone", $$"""{ "active": true, "state": { "start": { "click": {{Click}} }, "gone": { "active": false } } }""").Put("stone", 2, 5).Open();
        var told = PlaceUnderTest.Listen(EventEnum.ObjectInteracted);
        var stone = place.Find("stone");
        // The controller is shared, so a window left open earlier would make the check after the
        // click pass for nothing.
        Assert.False(InterfaceController.Instance.HasActiveWindows);
        stone.StartInteraction(null);
        // No energy was given, so the click fails: the message window opens, the stone keeps its
        // state and no attempt is counted.
        Assert.Equal(("start", true, 0), (stone.StateName, InterfaceController.Instance.HasActiveWindows, told.Count));

        // A click without a message has nothing to show, and the failed attempt is then reported
        // as an ObjectInteracted event instead.
        var silent = ConfigManager.GetFromRaw<TokenStateClick>(JToken.Parse("{}"))!;
        new StateModifierInteractor(stone, stone.State, silent).TryShowFailedMessage();
        Assert.Equal("ObjectInteracted objects/stone 1", Assert.Single(told));
    }

    /// <summary>
    /// The chest at 4,5 covers two cells along x, and along y once flipped. The one at 11,11
    /// reaches past the edge of the grid and blocks just the cell that exists. Each change must
    /// release the old cells before it takes the new ones, or stale entries would show up in the
    /// list.
    /// </summary>
    [Fact]
    public void Cells_are_free_again_after_every_turn_and_change()
    {
        using var place = new PlaceUnderTest().Kind("chest", Chest).Put("chest", 4, 5).Put("chest", 11, 11).Open();
        var chest = place.Find("chest");
        Assert.Equal("4,5 5,5 11,11", Blocked(place));
        chest.SetFlip(true);
        Assert.Equal("4,5 4,6 11,11", Blocked(place));
        chest.SetPosition(new Vector2IntSys(7, 5));
        Assert.Equal("7,5 7,6 11,11", Blocked(place));
        chest.SetFlip(false);
        place.Location.DestroyObject(chest, 0);
        Assert.Equal("11,11", Blocked(place));
    }

    /// <summary>Orders from scripts meet the avatar on its way to something that the player has tapped.</summary>
    [Fact]
    public void An_order_takes_the_avatar_away_from_what_was_tapped()
    {
        using var place = new PlaceUnderTest().Kind("chest", Chest).Walkable(1, 1).Put("chest", 8, 1).Open();
        Give(9);
        var (avatar, chest) = (place.Find("avatar"), place.Find("chest"));
        int arrived = 0;
        Tap(chest);
        place.Step(0.5f);
        // The order isn't interruptible, so neither the abort nor the second tap that follow may
        // replace it or lose its callback.
        avatar.MoveController.AddTargetToQueue(new MoveTarget { targetPoint = new Vector2IntSys(3, 6), isAutopath = true, isInterruptible = false, OnComplete = () => arrived++ });
        place.Location.Avatar.AbortMovement();
        Tap(chest);
        place.Step(0.5f);
        // The save names the goal of the order this early, before the walk is given its full time,
        // so a game loaded now would find the avatar where the script wanted it.
        Assert.Equal("(3, 6)", place.Saved.Objects.Find(static saved => saved.Path == "objects/avatar")!.Position!.ToString());
        place.Step(4);
        Assert.Equal(("(3, 6)", 1, "start"), (avatar.Position.ToString(), arrived, chest.StateName));

        // The same meeting with an instant order: the avatar is put on 1,9, and the walk to the
        // chest must not go on afterwards and open it.
        Tap(chest);
        place.Step(0.5f);
        avatar.MoveController.AddTargetToQueue(new MoveTarget { targetPoint = new Vector2IntSys(1, 9), isInstantly = true, OnComplete = () => arrived++ });
        place.Step(3);
        Assert.Equal(("(1, 9)", 2, "start"), (avatar.Position.ToString(), arrived, chest.StateName));
    }

    /// <summary>
    /// Queueing a target doesn't move anything yet; WasMoved turns true with the first step.
    /// Forcing the end calls OnComplete once and keeps the cell reached so far, instead of jumping
    /// to 8,5 or walking on later.
    /// </summary>
    [Fact]
    public void A_walk_that_is_cut_short_ends_where_it_is()
    {
        using var place = new PlaceUnderTest().Kind("cat", """{ "blocking": false, "state": { "start": {} } }""").Walkable(5, 5).Put("cat", 2, 5).Open();
        var walk = place.Find("cat").MoveController;
        int arrived = 0;
        walk.AddTargetToQueue(new MoveTarget { targetPoint = new Vector2IntSys(8, 5), isAutopath = true, OnComplete = () => arrived++ });
        Assert.False(walk.WasMoved);
        place.Step(1);
        Assert.True(walk.WasMoved);
        walk.ForceCompleteMovement();
        var cell = place.Find("cat").Position;
        place.Step(2);
        Assert.Equal((1, false, cell), (arrived, walk.IsMoving, place.Find("cat").Position));
    }

    /// <summary>
    /// The avatar stands on 5,5, the only open cell in its column, so the cat must stop at 4,5 and
    /// keep its order until the way is free.
    /// </summary>
    [Fact]
    public void Whoever_waits_for_the_avatar_goes_on_once_it_has_left()
    {
        using var place = new PlaceUnderTest().Kind("cat", """{ "blocking": false, "state": { "start": {} } }""").Walkable(5, 5, isAvatarInTheWay: true).Put("cat", 2, 5).Open();
        var (cat, avatar) = (place.Find("cat"), place.Find("avatar"));
        for (int y = 0; y < 12; y++)
        {
            // Any owner in a blocker's list makes the cell count as blocked; a floor object serves
            // here so that no further things need to be placed.
            if (y != 5)
                place.Location.CellBlocks.GetBlocker(5, y)!.OwnerList.Add(place.Location.Objects.GetFloorByPos(new Vector2IntSys(0, 0))!);
        }
        cat.MoveController.AddTargetToQueue(new MoveTarget { targetPoint = new Vector2IntSys(8, 5), isAutopath = true, IsAsyncMove = true });
        place.Step(3);
        Assert.Equal("(4, 5)", cat.Position.ToString());
        avatar.MoveController.AddTargetToQueue(new MoveTarget { targetPoint = new Vector2IntSys(9, 9) });
        place.Step(6);
        Assert.Equal("(8, 5)", cat.Position.ToString());
    }

    /// <summary>An impatient player and restless scripts: the avatar never jumps, always ends on a cell, and every order that nobody may stop is told of its end.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Whatever_happens_the_avatar_walks(int seed)
    {
        // The seed makes a failing run repeatable, as long as the random calls below keep their
        // number and order.
        var random = new Random(seed);
        using var place = new PlaceUnderTest().Kind("chest", Chest).Kind("rock", """{ "state": { "start": {} } }""").Walkable(5, 5);
        // The products modulo 11 and 12 spread four rocks and six chests over different cells and
        // keep them off 5,5, where the avatar starts.
        for (int i = 0; i < 10; i++)
            place.Put(i % 3 == 0 ? "rock" : "chest", i * 7 % 11, i * 5 % 12);
        place.Open();
        Give(1000);
        var avatar = place.Find("avatar");
        var (given, ended) = (0, 0);
        var last = avatar.SceneObject!.Position;
        for (int frame = 0; frame < 6000; frame++)
        {
            // Out of 300 equally likely numbers 15 tap, one gives an order and three abort, so
            // about 18 orders fall within 5500 frames. After that -1 matches no case, and the
            // queue can run empty.
            bool isBusy = frame < 5500;
            switch (isBusy ? random.Next(300) : -1)
            {
                case < 15 and >= 0:
                    // Any object may be picked, including those that can't be used or reached.
                    Tap(place.Location.Objects[random.Next(place.Location.Objects.Count)]);
                    break;
                case 15:
                    given++;
                    // The goal may be blocked or out of reach, and half the orders don't ask for a
                    // path. OnComplete must still come for each of them.
                    avatar.MoveController.AddTargetToQueue(new MoveTarget
                    {
                        targetPoint = new Vector2IntSys(random.Next(12), random.Next(12)),
                        isAutopath = random.Next(2) == 0,
                        isInterruptible = false,
                        OnComplete = () => ended++,
                    });
                    break;
                case 16 or 17 or 18:
                    place.Location.Avatar.AbortMovement();
                    break;
            }
            place.Step();
            var now = avatar.SceneObject!.Position;
            // Checked after every single frame, because a jump that is made good later wouldn't
            // show in the final position.
            Assert.InRange(Vector2.Distance(new Vector2(last.X, last.Y), new Vector2(now.X, now.Y)), 0, LongestStep);
            last = now;
        }
        place.Step(60);
        Assert.Equal(given, ended);
        var home = Kernova.Isometry.Iso.FromLocationToWorld(avatar.Position);
        Assert.Equal(home, new Vector2(avatar.SceneObject!.Position.X, avatar.SceneObject.Position.Y));
        Assert.Empty(place.Faults);
    }

    /// <summary>Some things stand in the way of others; in the end the avatar must get to all.</summary>
    [Fact]
    public void Everything_that_waits_for_the_player_can_be_reached()
    {
        using var place = new PlaceUnderTest().Open("location/grandfather");
        var open = place.Location.Objects.Where(static obj => obj.IsInteractive).ToList();
        Assert.NotEmpty(open);
        // Each round takes out one object that can be reached and puts it in the state its click
        // leads to, without paying, which may open the way to others. The list shrinks every time,
        // so the loop ends; what remains is what the avatar can never get to.
        while (open.Find(obj => place.Location.Interactor.GetAvatarPathTo(obj) is not null) is { } next)
        {
            open.Remove(next);
            if (next.Config!.GetStateToken(next.StateName).Click!.State is { } state)
                next.ChangeState(state);
        }
        Assert.Empty(open);
    }

    private static void Give(int energy) => PortfolioManager.Instance.AddItemWithoutDrop(Energy, energy, ItemTypeEnum.PRIZE);

    private static void Tap(LocationObject obj) => obj.Location.Interactor.TryInteractWith(obj, new Vector3(obj.GetWorldCenter(), 0));

    /// <summary>
    /// Lists blocked cells of the 12 by 12 grid by x and then by y, the order in which the expected
    /// strings must be written.
    /// </summary>
    private static string Blocked(PlaceUnderTest place) => string.Join(' ',
        from x in Enumerable.Range(0, 12)
        from y in Enumerable.Range(0, 12)
        where place.Location.CellBlocks.IsBlocked(x, y)
        select $"{x},{y}");

    /// <summary>
    /// Keeps each missing ingredient as text such as "wood x1", in the order of the recipe.
    /// </summary>
    private sealed class Thoughts : IObjectBubbles
    {
        public List<string> Things { get; } = [];

        void IObjectBubbles.ShowIngredientsLack(LocationObject avatar, JConfigRecipe recipe) =>
            Things.AddRange(recipe.Components.Select(static needed => $"{needed.Item} x{needed.Value}"));
    }
}
