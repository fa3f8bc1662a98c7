/*
 * Tests the hints that draw the player to things: rims that blink, glows that pulse in turn, and
 * the pointing hand. Each test opens a place, steps the time and reads the alpha of a part or
 * looks for the hand. The expected values depend on the total time stepped since the opening, so
 * changing one step shifts the checks after it.
 */
using Mirel.Location.Drawables;

namespace Mirel.Tests.Location;

public class HintTests
{
    /// <summary>
    /// The order of the parts matters, since FindPart takes them by index: 0 is the rim, 1 the
    /// plain picture and 2 the glow.
    /// </summary>
    private const string Marked = """
        { "state_frames": { "start": [{ "tile": "place/weeds-rim", "is_outline": true }, { "tile": "place/weeds" }, { "tile": "place/glow", "is_glow": true }] } }
        """;

    [Fact]
    public void Rims_show_while_the_player_can_act_and_blink_when_nothing_happens()
    {
        using var place = Open();
        var rim = FindPart(place, "one", 0);
        place.Step(0.5f);
        Assert.Equal(1, rim.Alpha);

        PanelsVisiblityManager.Instance.HideMainUI();
        place.Step(0.4f);
        Assert.Equal(0, rim.Alpha);
        PanelsVisiblityManager.Instance.ShowMainUI();
        place.Step(0.4f);
        Assert.Equal(1, rim.Alpha);

        // Ten seconds after the place was opened; each blink takes one.
        place.Step(9.2f);
        // The steps add up to 10.5 seconds, the middle of the blink, where the rim is nearly gone.
        // Half a second later the blink is ending and the rim is almost full again.
        Assert.InRange(rim.Alpha, 0, 0.3f);
        place.Step(0.5f);
        Assert.InRange(rim.Alpha, 0.7f, 1);
        DrawableOutlineController.ResetBlinking();
        place.Step(0.3f);
        Assert.Equal(1, rim.Alpha);
    }

    [Fact]
    public void New_glows_pulse_one_after_the_other()
    {
        using var place = Open();
        place.Find("one").Drawable.Owner.Destroy();
        place.Add("one", 8, 8);
        // The new object shares its name with the destroyed one, so it is taken as the last in the
        // list and not looked up by name.
        Graphic first = FindPart(place, "two", 2), second = place.Location.Objects[^1].SceneObject!.Find("start")!.Children[2].Get<Graphic>()!;
        place.Step(1.9f);
        // The times are totals: nothing at 1.9 seconds, the first glow at its height at 2.65, the
        // second at 3.95. The destroyed object must neither take a turn nor cause a fault.
        Assert.Equal((0, 0), (first.Alpha, second.Alpha));
        place.Step(0.75f);
        Assert.InRange(first.Alpha, 0.9f, 1);
        Assert.InRange(second.Alpha, 0, 0.2f);
        // What is placed later is told twice, and its second pulse counts.
        place.Step(1.3f);
        Assert.InRange(first.Alpha, 0, 0.2f);
        Assert.InRange(second.Alpha, 0.9f, 1);
        Assert.Empty(place.Faults);
    }

    /// <summary>The first one, while the thing itself is new, and one of those that follow now and then.</summary>
    [Theory]
    [InlineData(0), InlineData(5)]
    public void A_pulse_that_has_begun_ends_although_a_new_glow_appears(float seconds)
    {
        using var place = new PlaceUnderTest().Kind("one", visual: Marked).Put("one", 2, 2).Open();
        var glow = FindPart(place, "one", 2);
        place.Step(seconds);
        // Steps until the pulse is well under way; the limit keeps the loop from running forever.
        for (int i = 0; i < 1000 && glow.Alpha < 0.8f; i++)
            place.Step();
        place.Add("one", 8, 8);
        place.Step(1.2f);
        Assert.Equal(0, glow.Alpha, 2);
    }

    [Fact]
    public void The_hand_points_at_one_thing_until_it_is_touched_or_some_time_has_passed()
    {
        using var place = Open();
        var (one, two) = (place.Find("one"), place.Find("two"));
        // The second call replaces the first: there is one hand, and it goes to the latest thing.
        // Touching the other thing must not remove it.
        PointingHand.PointAt(one);
        PointingHand.PointAt(two);
        place.Step(1);
        Assert.Equal((false, true), (HasHand(one), HasHand(two)));

        place.Location.Interactor.TryInteractWith(one, default);
        place.Step(1);
        Assert.True(HasHand(two));
        place.Location.Interactor.TryInteractWith(two, default);
        place.Step(1);
        Assert.False(HasHand(two));

        PointingHand.PointAt(one);
        Assert.True(PointingHand.IsPointing);
        // The place rests during a level, and the hand with it.
        one.SceneObject!.Active = false;
        Assert.False(PointingHand.IsPointing);
        one.SceneObject.Active = true;
        // Nobody touches the thing this time, so the hand must leave by itself within these 12
        // seconds.
        place.Step(12);
        Assert.False(HasHand(one));
        Assert.Empty(place.Faults);

        static bool HasHand(LocationObject thing) => thing.SceneObject!.GetInChildren<PointingHand>() is not null;
    }

    /// <summary>
    /// The main UI is shown explicitly, because the rims depend on it and its manager is shared
    /// through a static instance.
    /// </summary>
    private static PlaceUnderTest Open()
    {
        var place = new PlaceUnderTest().Kind("one", visual: Marked).Kind("two", visual: Marked).Put("one", 2, 2).Put("two", 5, 5).Open();
        PanelsVisiblityManager.Instance.ShowMainUI();
        return place;
    }

    private static Graphic FindPart(PlaceUnderTest place, string name, int number) =>
        place.Find(name).SceneObject!.Find("start")!.Children[number].Get<Graphic>()!;
}
