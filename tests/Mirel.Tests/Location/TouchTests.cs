using System.Numerics;
using UI.Drop;

namespace Mirel.Tests.Location;

public class TouchTests
{
    private const string Stone = """{ "active": true, "state": { "start": { "click": { "remoteInteraction": true, "state": "hit" } }, "hit": { "active": false } } }""";

    /// <summary>What two fingers do on a stone in the middle of the screen: "1d" puts the first down, "1u" lifts it, "1c" takes it away, "1+20" moves it.</summary>
    [Theory]
    [InlineData("1d 1u", true)]
    [InlineData("1d 1+5 1u", true)]
    [InlineData("1d 1+30 1u", false)]
    [InlineData("1d 1+30 1-30 1u", false)]
    [InlineData("1d 1c", false)]
    [InlineData("1d 2d 2+40 2u 1u", false)]
    [InlineData("1d 1+9 1c 1d 1-9 1u", true)]
    [InlineData("1d 2d 2+40 2u 1u 1d 1u", true)]
    public void Only_short_touches_are_taps(string fingers, bool hits)
    {
        using var place = Open();
        var places = new[] { Screen.Size / 2, Screen.Size / 2, Screen.Size / 2 + new Vector2(100, 0) };
        foreach (string step in fingers.Split(' '))
        {
            int id = step[0] - '0';
            switch (step[1])
            {
                case 'd':
                    Input.Press(places[id], id);
                    break;
                case 'u':
                    Input.Release(places[id], id);
                    break;
                case 'c':
                    Input.Cancel(id);
                    break;
                default:
                    places[id].X += int.Parse(step[1..]);
                    Input.Move(places[id], id);
                    break;
            }
            place.Step();
        }
        place.Step(0.3f);
        Assert.Equal(hits ? "hit" : "start", place.Find("stone").StateName);
        Assert.Empty(place.Faults);
    }

    [Theory]
    [InlineData(0.1f, "start"), InlineData(0.3f, "hit")]
    public void The_second_click_on_a_window_that_has_closed_does_not_reach_the_place(float later, string state)
    {
        using var place = Open();
        WorldInteraction.Instance.IsWorldInteractionEnabled = false;
        place.Step();
        WorldInteraction.Instance.IsWorldInteractionEnabled = true;
        place.Step(later);
        Input.Press(Screen.Size / 2);
        place.Step();
        Input.Release(Screen.Size / 2);
        place.Step(0.3f);
        Assert.Equal(state, place.Find("stone").StateName);
    }

    /// <summary>Neither trees nor houses hide it, and where a hand points at it there is something to touch.</summary>
    [Theory]
    [InlineData("grandfather")]
    [InlineData("ml_1_07_carl")]
    [InlineData("ml_1_08_dramatist")]
    [InlineData("greenhouse")]
    public void Whatever_waits_for_a_tap_can_be_tapped(string name)
    {
        using var place = new PlaceUnderTest().Open("location/" + name);
        place.Step(1);
        var waiting = place.Location.Objects.Where(static obj => obj.IsInteractive).ToList();
        Assert.True(waiting.Count > 20);
        Assert.Empty(waiting.Where(static obj => !IsSeen(obj) || !HasMiddle(obj)).Select(static obj => obj.Identifier));
    }

    /// <summary>Fallen strings of lamps lie around a lot of ground.</summary>
    [Theory]
    [InlineData("ml_1_07_carl", "old-barrels@12_2", "garland@9_0")]
    [InlineData("ml_1_08_dramatist", "scraps@11_11", "lanterns@8_8")]
    public void Taps_on_what_lies_beside_a_string_do_not_mean_the_string(string name, string thing, string other)
    {
        using var place = new PlaceUnderTest().Open("location/" + name);
        var obj = place.Location.Objects.FindById($"objects/{name}/{thing}")!;
        Assert.NotEqual($"objects/{name}/{other}", InteractionController.GetHitTransform(obj.FindTouchZone()!.Value.Center)?.GetInParents<LocationObjectSerialized>()?.Identifier);
    }

    [Fact]
    public void All_that_waits_at_the_mill_can_be_reached_once_the_bridge_stands()
    {
        using var place = new PlaceUnderTest().Open("location/ml_1_07_carl");
        place.Location.Objects.FindByName("objects/ml_1_07_carl/bridge")!.ChangeState("repaired");
        Assert.Empty(place.Location.Objects
            .Where(obj => obj is { IsInteractive: true, CanBeInteractedRemotely: false } && place.Location.Interactor.GetAvatarPathTo(obj) is null).Select(static obj => obj.Identifier));
    }

    [Fact]
    public void Who_has_opened_a_price_means_that_thing()
    {
        using var place = Open();
        place.Add("stone", 5, 5);
        LocationObject before = place.Find("stone"), behind = place.Location.Objects[^1];
        var both = (behind.SceneObject!.Position.AsVector2() + before.SceneObject!.Position.AsVector2()) / 2 - new Vector2(0, 25);
        Assert.Equal(before.SceneObject, InteractionController.GetHitTransform(both));
        LocationNeighbours.Bubbles = new Priced(behind);
        InteractionController.SendTouchInWorldSpace(both);
        place.Step(0.3f);
        Assert.Equal(("hit", "start"), (behind.StateName, before.StateName));

        LocationNeighbours.Bubbles = new Priced(null);
        InteractionController.SendTouchInWorldSpace(both);
        place.Step(0.3f);
        Assert.Equal("hit", before.StateName);
    }

    [Fact]
    public void Who_taps_a_roof_means_the_house_and_not_the_ground_behind_it()
    {
        using var place = new PlaceUnderTest().Open("location/grandfather");
        var house = place.Location.Objects.FindByName("objects/grandfather/house")!;
        Assert.Equal(house.SceneObject, InteractionController.GetHitTransform(house.GetRenderersBounds().Center)?.GetInParents<LocationObjectSerialized>()?.Owner);
    }

    [Fact]
    public void Taps_reach_what_shows_behind_a_thing_that_is_done()
    {
        using var place = Open();
        place.Add("stone", 5, 5);
        LocationObject before = place.Find("stone"), behind = place.Location.Objects[^1];
        var both = (behind.SceneObject!.Position.AsVector2() + before.SceneObject!.Position.AsVector2()) / 2 - new Vector2(0, 25);
        foreach (string expected in new[] { "start", "hit" })
        {
            InteractionController.SendTouchInWorldSpace(both);
            place.Step(0.3f);
            Assert.Equal(("hit", expected), (before.StateName, behind.StateName));
        }
    }

    [Fact]
    public void A_flick_carries_the_view_on_and_nothing_keeps_it_beyond_its_borders()
    {
        using var place = Open();
        var view = CameraController.Instance!;
        var middle = Screen.Size / 2;
        Swipe(place, middle, -12);
        float released = view.Owner.Position.X;
        place.Step(1.5f);
        Assert.InRange(view.Owner.Position.X - released, 30, 400);

        for (int i = 0; i < 12; i++)
            Swipe(place, middle, -40);
        float border = place.Location.Objects.GetUsefulBorders()!.Value.Right - view.GetCameraVisibilityOffset(new CameraParams().ViewMargin).X;
        Assert.True(view.Owner.Position.X > border);
        place.Step(2);
        Assert.Equal(border, view.Owner.Position.X, 0.5f);

        // A window takes the touch away in the middle of a drag.
        Input.Press(middle);
        Input.Move(middle - new Vector2(200, 0));
        place.Step();
        WorldInteraction.Instance.IsWorldInteractionEnabled = false;
        place.Step(2);
        Assert.Equal(border, view.Owner.Position.X, 0.5f);
    }

    [Theory]
    [InlineData(600, 500), InlineData(200, 280), InlineData(0, 340)]
    public void A_place_opens_no_nearer_and_no_farther_than_players_can_zoom(float wanted, float seen)
    {
        using var place = Open();
        CameraController.Instance!.ZoomCameraToLocationSize(wanted);
        place.Step(1);
        Assert.Equal(seen, CameraController.Instance.Camera.HalfHeight, 0.5f);
    }

    [Fact]
    public void Scripted_moves_are_told_of_their_end_once()
    {
        using var place = Open();
        var view = CameraController.Instance!;
        List<string> told = [];
        view.ClearSwipeTime();
        view.MoveCameraTo(new Vector2(100, 300), allowInteraction: true, () => told.Add("first"));
        view.MoveCameraTo(new Vector2(0, 300), allowInteraction: true, () => told.Add("second"));
        place.Step(3);
        Assert.Equal(["first", "second"], told);
        Assert.Equal(0, view.Owner.Position.X, 0.2f);

        view.ShowPosition(new Vector2(200, 300), zoom: 600, speedMultiplier: 1, seconds: -1, () => told.Add("shown"));
        Swipe(place, Screen.Size / 2, 20);
        place.Step(3);
        Assert.Equal(["first", "second", "shown"], told);
        Assert.Equal((200f, 500f), (MathF.Round(view.Owner.Position.X), MathF.Round(view.Camera.HalfHeight)));

        // A repair ends in the middle of a scene.
        told.Clear();
        view.ShowPosition(new Vector2(0, 300), zoom: 0, speedMultiplier: 1, seconds: -1, () => told.Add("scene"));
        view.ShowThing(new Vector2(100, 300));
        place.Step(3);
        Assert.Equal(["scene"], told);
    }

    [Fact]
    public void The_view_rests_on_a_thing_at_the_edge_where_it_stays_when_the_avatar_gets_there()
    {
        using var place = Open();
        var view = CameraController.Instance!;
        var thing = place.Location.Objects.Where(static obj => obj.Layer == LayerEnum.OBJECTS).MaxBy(static obj => obj.GetWorldCenter().X)!;
        PointingHand.LeadTo(thing);
        place.Step(3);
        float shown = view.Owner.Position.X;
        place.Location.Avatar.GetAvatarObject()!.SetPosition(thing.Position);
        view.ClearSwipeTime();
        view.ReturnToAvatar();
        place.Step(3);
        Assert.Equal(shown, view.Owner.Position.X, 1f);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 150)]
    public void The_view_comes_back_from_beside_a_window_unless_something_else_is_shown(bool isOtherShown, float expected)
    {
        using var place = Open();
        var view = CameraController.Instance!;
        view.SetCameraPositionImmediately(new Vector2(0, 300));
        view.ShowBesideWindow(new Vector2(50, 300), free: new Vector2(0.5f, 1));
        view.ShowBesideWindow(new Vector2(80, 300), free: new Vector2(0.5f, 1));
        place.Step(1);
        Assert.Equal(80 + view.GetCameraVisibilityOffset(0.5f).X, view.Owner.Position.X, 1f);
        if (isOtherShown)
            view.ShowPosition(new Vector2(150, 300), zoom: 0, speedMultiplier: 1, seconds: -1, onShown: null);
        view.ReturnFromWindow();
        place.Step(3);
        Assert.Equal(expected, view.Owner.Position.X, 1f);
    }

    [Fact]
    public void Things_keep_their_size_beside_the_buttons_in_windows_of_all_shapes()
    {
        using var place = Open();
        var camera = CameraController.Instance!.Camera;
        float size = camera.HalfHeight / InterfaceCamera.ScreenSize.Y;
        try
        {
            foreach (var (width, height) in new[] { (900, 900), (1600, 640), (1920, 1080) })
            {
                Screen.Resize(width, height);
                Assert.Equal(size, camera.HalfHeight / InterfaceCamera.ScreenSize.Y, 0.001f);
            }
        }
        finally
        {
            Screen.Resize(960, 640);
        }
    }

    [Fact]
    public void The_bar_over_a_thing_has_one_mark_between_two_hits_however_often_it_is_used()
    {
        using var game = new Game();
        var label = Assets.Get<SceneObject>("UI/Interaction.Progress")!.Copy().Get<InteractionProgressLabel>()!;
        foreach (int hits in new[] { 4, 2, 1, 3 })
        {
            label.ShowAction(1, hits, text: null, callback: null);
            Assert.Equal(hits - 1, label.Owner.GetAllInChildren<Image>().Count(static part => part.Owner.Name.StartsWith("Separator", StringComparison.Ordinal)));
        }
    }

    [Fact]
    public void What_has_dropped_is_told_once_and_at_once_when_it_must_hurry()
    {
        using var place = Open();
        var counter = new Counter();
        Kernova.UI.InterfaceNeighbours.Questlines = counter;
        Drops.Show("resources/one_life", 27);
        place.Step(0.2f);
        Assert.Equal((10, 0), (counter.Started, counter.Finished));
        DropPool.Instance.ClearAll();
        place.Step(0.5f);
        Assert.Equal((10, 10), (counter.Started, counter.Finished));
        Drops.Show("resources/one_life", 3);
        // What has flown before is used again, and its number has faded on the way.
        Assert.Equal(1, Game.Current.Scenes.FindAll<Text>().Find(static text => text.Value == "+3")!.Alpha);
        DropPool.Instance.FinishAll();
        place.Step(3);
        Assert.Equal((13, 13), (counter.Started, counter.Finished));
    }

    private static bool HasMiddle(LocationObject obj) =>
        obj.FindTouchZone() is { } zone && obj.GetPictureBounds().Contains(zone.Center) && obj.SceneObject!.GetAllInChildren<Collider>().Exists(shape => shape.Contains(zone.Center));

    /// <summary>A finger finds it in several places, or rubbish that lies before it.</summary>
    private static bool IsSeen(LocationObject obj)
    {
        var shape = obj.SceneObject!.GetAllInChildren<Collider>().First(static collider => collider.IsRunning).Bounds;
        var parts = from x in Enumerable.Range(1, 9) from y in Enumerable.Range(1, 9) select shape.Min.AsVector2() + (shape.Max - shape.Min).AsVector2() * new Vector2(x, y) / 10;
        return parts.Count(point => obj.Location.Objects.FindById(InteractionController.GetHitTransform(point)?.GetInParents<LocationObjectSerialized>()?.Identifier) is { } hit
            && (hit == obj || hit.Tags.Contains("trash"))) >= 5;
    }

    private static PlaceUnderTest Open()
    {
        var place = new PlaceUnderTest().Kind("stone", Stone, """{ "collider": { "size": [60, 60], "center": [0, -25] } }""").Walkable(1, 1)
            .Put("stone", 6, 6).Put("stone", 0, 11).Put("stone", 11, 0).Open();
        Assets.Get<SceneObject>("Location/View")!.Copy();
        WorldInteraction.Instance.IsWorldInteractionEnabled = true;
        CameraController.Instance!.ShowLocation(place.Location);
        var stone = place.Find("stone").SceneObject!.Position;
        CameraController.Instance.SetCameraPositionImmediately(new Vector2(stone.X, stone.Y - 25));
        place.Step(0.2f);
        return place;
    }

    private static void Swipe(PlaceUnderTest place, Vector2 from, float step)
    {
        Input.Press(from);
        for (int i = 1; i <= 8; i++)
        {
            Input.Move(from + new Vector2(step * i, 0));
            place.Step();
        }
        Input.Release(from + new Vector2(step * 8, 0));
        place.Step();
    }

    private sealed class Counter : IDropTarget, IDropAcceptor
    {
        public int Started { get; private set; }

        public int Finished { get; private set; }

        public Vector2? GetDropPosition() => null;

        public void DropStarted(string item, int amount) => Started++;

        public void DropFinished(string item, int amount) => Finished++;
    }

    private sealed class Priced(LocationObject? obj) : IObjectBubbles
    {
        public LocationObject? TouchFocused => obj;
    }
}
