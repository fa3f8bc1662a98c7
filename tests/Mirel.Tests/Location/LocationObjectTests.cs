using Kernova.Configs;
using Kernova.Utils.Math;
using Mirel.Location.Config;
using Newtonsoft.Json.Linq;

namespace Mirel.Tests.Location;

public class LocationObjectTests
{
    private const string Door = """
        { "active": true, "size": [2, 1], "tags": ["wood", "door"], "state": { "start": { "frame": "start", "timer": { "time": 5, "state": "open" } }, "open": { "frame": "open" } } }
        """;

    private const string Looks = """{ "state_frames": { "start": { "tile": "place/rock" }, "open": { "tile": "place/bush" } } }""";

    [Fact]
    public void What_has_changed_is_there_again_after_a_return()
    {
        using var place = new PlaceUnderTest().Kind("door", Door, Looks).Kind("rock").Put("door", 2, 3).Put("rock", 7, 7).Put("rock", 9, 9).Open();
        Assert.Empty(place.Saved.Objects);

        place.Find("door").ChangeState("open");
        place.Find("door").TimerProcessor.EndTime = 12345;
        place.Find("door").SetPosition(new Vector2IntSys(5, 6));
        place.Find("door").SetFlip(true);
        place.Location.DestroyObject(place.Location.Objects.FindById("objects/rock@7_7")!, 0);
        place.Add("rock", 1, 1);
        place.Step();

        var heard = PlaceUnderTest.Listen(EventEnum.ObjectStateChanged, EventEnum.ObjectInteractedSucc);
        place.Open();
        var door = place.Find("door");
        Assert.Equal(("open", 12345, "(5, 6)", "(1, 2)", "objects/door@2_3"), (door.StateName, door.TimerProcessor.EndTime, door.Position.ToString(), door.Size.ToString(), door.Identifier));
        Assert.Equal("bush", door.SceneObject!.Find("open")!.Children[0].Name[^4..]);
        Assert.True(door.SceneObject!.Find("open")!.Active);
        Assert.Equal(["objects/rock@9_9", "objects/rock@1_1"], place.Location.Objects.Where(obj => obj.ShortName == "rock").Select(obj => obj.Identifier));
        Assert.Empty(heard);
        Assert.Empty(place.Faults);
    }

    [Fact]
    public void Tools_can_have_the_cells_of_a_place_without_its_objects()
    {
        using var place = new PlaceUnderTest();
        ConfigManager.SetReady();
        var tool = new SceneObject("Tool").Add<LocationController>();
        tool.SetupDebug("location/grandfather");
        Assert.Equal((true, 0, false, null), (tool.Size.X > 10, tool.Objects.Count, tool.IsReady, LocationController.Current));
        Assert.NotNull(tool.CellBlocks.GetBlocker(1, 1));
    }

    [Fact]
    public void An_object_whose_state_is_gone_from_the_content_begins_anew()
    {
        using var place = new PlaceUnderTest().Kind("door", Door, Looks).Put("door", 2, 3).Open();
        place.Find("door").ChangeState("open");
        place.Saved.Objects[0].State = "ajar";
        place.Open();
        Assert.Equal("start", place.Find("door").StateName);
        Assert.Empty(place.Faults);
    }

    /// <summary>Two of a kind on one cell must not share a place in the save.</summary>
    [Fact]
    public void A_second_object_on_the_first_cell_of_a_living_one_is_another()
    {
        using var place = new PlaceUnderTest().Kind("rock").Put("rock", 4, 4).Open();
        place.Find("rock").SetPosition(new Vector2IntSys(8, 8));
        var second = place.Add("rock", 4, 4)!;
        var third = place.Add("rock", 4, 4)!;
        Assert.Equal(("objects/rock@4_4@2", "objects/rock@4_4@3"), (second.Identifier, third.Identifier));
        place.Location.DestroyObject(second, 0);

        place.Open();
        Assert.Equal(["(8, 8)", "(4, 4)"], place.Location.Objects.Select(obj => obj.Position.ToString()));
    }

    [Fact]
    public void A_change_of_state_is_told_once_with_all_tags()
    {
        using var place = new PlaceUnderTest().Kind("door", Door, Looks).Put("door", 2, 3).Open();
        var heard = PlaceUnderTest.Listen(EventEnum.ObjectStateChanged, EventEnum.ObjectInteractedSucc, EventEnum.TileEntered);

        place.Find("door").ChangeState("open");
        place.Find("door").ChangeState("open");
        place.Find("door").SetPosition(new Vector2IntSys(3, 3));

        Assert.Equal(["ObjectInteractedSucc wood 1", "ObjectInteractedSucc door 1", "ObjectInteractedSucc objects/door 1", "ObjectStateChanged objects/door|open 1"], heard);
        Assert.Equal(1, place.Saved.Interactions["wood"].InteractionSucc);
        place.Find("door").ChangeState("ajar");
        Assert.Contains(place.Faults, fault => fault.Contains("Undefined state 'ajar'"));
    }

    [Theory]
    [InlineData("""{ "state": { "start": {} } }""", true)]
    [InlineData("{}", false)]
    public void An_object_that_is_destroyed_goes_for_good(string kind, bool goes)
    {
        using var place = new PlaceUnderTest().Kind("trash", kind).Put("trash", 4, 4).Open();
        var trash = place.Find("trash");
        trash.ChangeState("destroy");

        Assert.Equal(goes, trash.IsDestroyed);
        Assert.Equal(!goes, place.Saved.Objects[0].IsExist);
        Assert.Equal(!goes, place.Location.Objects.Contains(trash));
        Assert.Equal(goes, ObjectsZSorter.Instance.FindShadow(trash) is null);
        place.Step(0.5f);
        Assert.NotNull(trash.SceneObject);
        place.Step(0.6f);
        place.Step();
        Assert.Equal(goes, trash.SceneObject is null);
        place.Open();
        Assert.Equal(goes ? 0 : 1, place.Location.Objects.Count);
    }

    [Fact]
    public void Who_comes_later_takes_their_place_between_near_and_far()
    {
        using var place = new PlaceUnderTest().Kind("lamp").Put("lamp", 3, 3).Put("lamp", 5, 5).Open();
        place.Step();
        place.Location.AddObject(new TokenLocationObject { Path = "objects/lamp", Position = new Vector2IntSys(4, 4) }, null);
        place.Step();
        float[] depths = [.. place.Location.Objects.OrderBy(static obj => obj.Position.X).Select(static obj => obj.Drawable.Owner.LocalPosition.Z)];
        Assert.True(depths[0] < depths[1] && depths[1] < depths[2], string.Join(' ', depths));
    }

    /// <summary>What a state waits for may have happened while the player was away.</summary>
    [Fact]
    public void A_state_that_ends_at_once_is_left_and_saved_only_once()
    {
        using var place = new PlaceUnderTest().Kind("door", Door, Looks).Put("door", 2, 3);
        var modifiers = new Modifiers();
        LocationNeighbours.Modifiers = modifiers;
        place.Open();
        Assert.Equal(("open", "open", 1), (place.Find("door").StateName, place.Saved.Objects[0].State, modifiers.Activated));

        place.Open();
        Assert.Equal(("open", 1), (place.Find("door").StateName, modifiers.Activated));
    }

    [Fact]
    public void Leaving_the_place_silences_its_objects()
    {
        using var place = new PlaceUnderTest().Kind("door", Door, Looks).Put("door", 2, 3);
        var modifiers = new Modifiers { Waits = true };
        LocationNeighbours.Modifiers = modifiers;
        var old = place.Open().Find("door");
        place.Open();
        Assert.Equal(1, modifiers.Cleaned);

        old.ChangeState("open");
        Assert.Empty(place.Saved.Objects);
        Assert.Equal("start", place.Find("door").StateName);
    }

    [Fact]
    public void Mobs_lock_what_stands_beside_them()
    {
        using var place = new PlaceUnderTest()
            .Kind("mob", """{ "type": "mob" }""").Kind("chest", """{ "size": [2, 2], "active": true, "state": { "start": {} } }""")
            .Put("chest", 5, 5).Put("mob", 4, 4).Open();
        var (chest, mob) = (place.Find("chest"), place.Find("mob"));
        Assert.True(chest.IsLockedByMob);
        Assert.Equal(0.5f, chest.SceneObject!.GetInChildren<Engine.SpriteRenderer>()!.Alpha);
        foreach (var (x, y, locks) in new[] { (8, 5, false), (7, 7, true), (3, 5, false), (7, 4, true) })
        {
            mob.SetPosition(new Vector2IntSys(x, y));
            Assert.Equal(locks, chest.IsLockedByMob);
        }
        place.Location.DestroyObject(mob, 0);
        Assert.False(chest.IsLockedByMob);
    }

    [Theory]
    [InlineData("""{ "frame": 3 }""", 3, null)]
    [InlineData("""{ "frame": "open" }""", null, "open")]
    [InlineData("""{ "frame": 2.5 }""", null, null)]
    public void Frames_are_numbers_or_names(string json, int? index, string? name)
    {
        using var place = new PlaceUnderTest();
        var state = ConfigManager.GetFromRaw<TokenState>(JToken.Parse(json))!;
        Assert.Equal((index, name), (state.FrameIndex, state.FrameName));
    }

    /// <summary>The save must not wait for a picture.</summary>
    [Theory]
    [InlineData("work/wood", true)]
    [InlineData("work/lamp", false)]
    public void What_is_mended_is_whole_at_once_and_shows_it_from_behind_a_puff(string sound, bool isHidden)
    {
        using var place = new PlaceUnderTest()
            .Kind("well", $$"""{ "active": true, "state": { "start": { "click": { "sound": "{{sound}}", "state": "repaired" } }, "repaired": { "frame": "repaired", "active": false } } }""",
                """{ "state_frames": { "start": { "tile": "place/well-cracked" }, "repaired": { "tile": "place/well" } } }""")
            .Put("well", 4, 4)
            .Open();
        place.Find("well").StartInteraction(null);
        while (place.Find("well").StateName == "start")
            place.Step();
        place.Step();
        Assert.Equal("repaired", Assert.Single(place.Saved.Objects).State);
        Assert.Equal(isHidden ? "start" : "repaired", Shown());
        place.Step(0.3f);
        Assert.Equal("repaired", Shown());
        Assert.Empty(place.Faults);

        string Shown() => place.Find("well").SceneObject!.Find("start")!.Active ? "start" : "repaired";
    }

    [Fact]
    public void Records_fill_their_gaps()
    {
        using var place = new PlaceUnderTest();
        var kind = ConfigManager.GetFromRaw<JConfigLocationObject>(JToken.Parse("""
            { "type": "mob", "size": [3], "lib": { "object": { "id": "barrel" } }, "state": { "start": {
              "click": { "item_needed": [{ "item": "resources/energy", "value": 3 }, { "item": "resources/energy", "value": 2 }, { "item": "craft_items/wood", "value": 1 }], "avataranimation": 3, "drop": null },
              "listener": { "activation_events": [null, { "event": "QuestStart" }], "state": "end" }, "script": { "time": 600 } } } }
            """))!;
        var start = kind.GetStateToken("start");
        Assert.Equal((TypeEnum.MOB, false, true, "(3, 0)", "icon_barrel"), (kind.Type, kind.Active, kind.Blocking, kind.Size.ToString(), kind.Lib!.GetObjectKey()));
        Assert.Equal((5, CharacterAnimation.cast, 0, 0), (start.Click!.EnergyCost, start.Click.CharacterAnimation, start.Click.DropList.Count, start.Click.DispatchList.Count));
        var listener = Assert.Single(start.Listener!);
        Assert.Single(listener.ActivationEventsList);
        Assert.NotSame(listener.ActivationEventsList[0], ((TokenStateListener)listener.Clone()).ActivationEventsList[0]);
        Assert.Equal((600, 0), (start.Script!.Time, start.Script.Stages));
        Assert.Same(TokenState.Empty, kind.GetStateToken("Start"));
        Assert.True(ConfigManager.GetFromRaw<JConfigLocation>(JToken.Parse("""{ "objects": null }"""))! is { ShowTaskCompletedMessages: true, ObjectsList.Count: 0 });
    }

    /// <summary>Waits that are over at once, or never.</summary>
    private sealed class Modifiers : IStateModifiers
    {
        public bool Waits { get; init; }

        public int Activated { get; private set; }

        public int Cleaned { get; private set; }

        public IStateModifier? Create(LocationObject obj, ObjectState state, TokenStateTimer timer) => new Wait(this, state, timer);

        private sealed class Wait(Modifiers all, ObjectState state, TokenStateTimer timer) : IStateModifier
        {
            public void Activate()
            {
                all.Activated++;
                if (!all.Waits)
                    state.HandleModifier(timer, timer.State);
            }

            public void Clean() => all.Cleaned++;
        }
    }
}
