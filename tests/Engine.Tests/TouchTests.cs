/*
 * Checks which object a touch reaches, in the interface and in the world behind it, and which
 * events it receives in which order. Tests build a scene of centred squares and colliders whose
 * watchers write to one shared list, then feed Input and step the game, which delivers the events.
 * Tap and Take return what was written since the last look and empty the list, so each assertion
 * sees only its own events. Positions are given in interface units from the centre of the screen,
 * two pixels to a unit.
 */
using System.Numerics;

namespace EngineTests;

public sealed class TouchTests : IDisposable
{
    private readonly Game _game = new();
    /// <summary>
    /// Shared by the watchers that the helpers create, so that the order of events across several
    /// objects can be checked.
    /// </summary>
    private readonly List<string> _seen = [];
    private readonly Camera _camera;
    private readonly SceneObject _canvas;

    private class Watcher : Component, ITouchDown, ITouchUp, ITouchClick
    {
        /// <summary>
        /// Replaced by the list of the test right after the component is added; events written
        /// before that would go to this one.
        /// </summary>
        public List<string> Seen = [];

        public void OnTouchDown(TouchEvent touch) => Seen.Add($"{Owner.Name} down");

        public void OnTouchUp(TouchEvent touch) => Seen.Add($"{Owner.Name} up");

        public void OnTouchClick(TouchEvent touch) => Seen.Add($"{Owner.Name} click");
    }

    private sealed class Draggable : Watcher, IDragStart, IDrag, IDragEnd, IDrop
    {
        public void OnDragStart(TouchEvent touch) => Seen.Add($"{Owner.Name} start");

        public void OnDrag(TouchEvent touch) => Seen.Add($"{Owner.Name} by {touch.Delta.X}");

        public void OnDragEnd(TouchEvent touch) => Seen.Add($"{Owner.Name} end");

        /// <summary>
        /// Dragged is the object being dragged, which can be the receiver itself.
        /// </summary>
        public void OnDrop(TouchEvent touch) => Seen.Add($"{Owner.Name} gets {touch.Dragged!.Name}");
    }

    public TouchTests()
    {
        // Makes the interface 960 by 640 units at two pixels each, which At relies on.
        Screen.Resize(1920, 1280);
        _camera = new SceneObject("Camera").Add<InterfaceCamera>().Get<Camera>()!;
        _canvas = AddCanvas("Canvas", null);
    }

    public void Dispose()
    {
        _game.Dispose();
        // The screen's size is static and outlives this test, so it is set here for whatever runs
        // next.
        Screen.Resize(960, 640);
    }

    [Fact]
    public void The_topmost_graphic_is_touched_and_the_nearest_handler_upwards_answers()
    {
        // The squares share a centre, so a tap at x hits those whose half size is larger: the
        // label up to 10, the button up to 50, the window up to 200. The popup has an order of its
        // own and lies above the late square, though that was added after it.
        var window = Add<Watcher>("window", _canvas, 400);
        var button = Add<Watcher>("button", window, 100);
        Add("label", button, 20);
        var front = AddCanvas("popup", _canvas);
        front.Get<Canvas>()!.HasOwnOrder = true;
        front.Get<Canvas>()!.Order = 5;
        var sheet = Add<Watcher>("sheet", front, 50);
        Add<Watcher>("late", _canvas, 10);

        Assert.Equal("sheet down, sheet up, sheet click", Tap(0));
        // A fully transparent image still catches touches; only switching CatchesTouches off lets
        // them through.
        sheet.Get<Image>()!.Color = Color.Clear;
        Assert.Equal("sheet down, sheet up, sheet click", Tap(0));
        sheet.Get<Image>()!.CatchesTouches = false;
        Assert.Equal("late down, late up, late click", Tap(0));
        // The label is hit but has no handler, so the button above it in the hierarchy answers.
        Assert.Equal("button down, button up, button click", Tap(8));
        Assert.Equal("window down, window up, window click", Tap(60));
        Assert.Equal("", Tap(300));
        Assert.False(_game.Touches.IsOverInterface());

        front.Get<Canvas>()!.Enabled = false;
        // The group also covers the label inside the button, so the touch falls through both to
        // the window.
        button.Add<CanvasGroup>().CatchesTouches = false;
        Assert.Equal("window down, window up, window click", Tap(8));
        // The padding takes 180 off the window's right half of 200, so the mask ends at 20: a tap
        // at 10 hits, one at 30 does not.
        window.Add<AreaMask>().Padding = new Border(0, 0, 180, 0);
        Assert.Equal("window down, window up, window click", Tap(10));
        Assert.Equal("", Tap(30));
    }

    [Fact]
    public void A_press_that_becomes_a_drag_ends_and_is_no_click()
    {
        var list = Add<Draggable>("list", _canvas, 400);
        Add<Watcher>("row", list, 100);
        Input.Press(At(0));
        // Three units are too short for a drag, eight are enough. The step between keeps the two
        // moves apart.
        Input.Hover(At(3));
        _game.Step();
        Input.Hover(At(8));
        Input.Hover(At(9));
        Input.Release(At(9));
        _game.Step();
        // The row cannot be dragged, so the list above it takes the drag and the row's press ends.
        // Deltas are in pixels: from 3 to 8 units is 10, from 8 to 9 is 2. Both moves count
        // although they arrive in one step, and the drop comes before the end.
        Assert.Equal("row down, list start, row up, list by 10, list by 2, list gets list, list end", Take());

        // The system takes a touch away: no click, nothing stays pressed.
        Input.Press(At(0), id: 4);
        _game.Step();
        Input.Cancel(4);
        // The cancel is answered at once, without another step.
        Assert.Equal("row down, row up", Take());
    }

    [Fact]
    public void Behind_the_interface_the_world_is_touched_nearest_first()
    {
        // The smaller z is nearer, so the collider at -1 covers the one at 3.
        var far = AddCollider("far", 3);
        var near = AddCollider("near", -1);
        var corner = new SceneObject("corner") { LocalPosition = new Vector3(200, 0, 0), LocalAngle = 90, LocalScale = new Vector3(2) };
        corner.Add<PolygonCollider>().Points = [new(0, 0), new(10, 0), new(0, 10)];
        corner.Add<Watcher>().Seen = _seen;
        Assert.Equal("near down, near up, near click", Tap(0));
        near.Active = false;
        Assert.Equal("far down, far up, far click", Tap(0));
        Assert.False(_game.Touches.IsOverInterface());
        Assert.Equal(far, Physics.Find(Vector2.Zero)?.Owner);
        // Turned by a quarter it lies to the left and above.
        Assert.Equal(corner, Physics.Find(new Vector2(195, 5))?.Owner);
        Assert.Null(Physics.Find(new Vector2(205, 5)));
        // Scaled and turned, the triangle has its corners at (200, 0), (200, 20) and (180, 0).
        // This point lies within its bounds but beyond the slanted side.
        Assert.Null(Physics.Find(new Vector2(187, 15)));
        // An image without any handler still hides the world from touches.
        Add("window", _canvas, 100);
        Assert.Equal("", Tap(0));
        Assert.True(_game.Touches.IsOverInterface());
    }

    [Fact]
    public void A_canvas_in_the_world_is_touched_where_its_camera_shows_it()
    {
        // Sees 10 world units over the 640 interface units of the screen's height. The sign names
        // no camera of its own, so this one, tagged as main, decides where it is touched.
        var main = new SceneObject("Main") { Tag = Camera.MainTag, LocalPosition = new Vector3(50, 0, 0) }.Add<Camera>();
        main.HalfHeight = 5;
        var sign = AddCanvas("Sign", null);
        (sign.Get<Canvas>()!.Camera, sign.Get<Canvas>()!.InWorld) = (null, true);
        (sign.LocalPosition, sign.LocalScale) = (new Vector3(52, 1, 0), new Vector3(0.01f));
        Add<Watcher>("button", sign, 100);
        // One unit there is 64 units of the interface.
        Assert.Equal("", Tap(2 * 64));
        sign.LocalPosition = new Vector3(52, 0, 0);
        // Seen from the camera at 50, the button now reaches from 1.5 to 2.5, so 2.4 hits and 2.6
        // misses.
        Assert.Equal("button down, button up, button click", Tap(2.4f * 64));
        Assert.Equal("", Tap(2.6f * 64));
    }

    private SceneObject AddCanvas(string name, SceneObject? parent)
    {
        var canvas = new SceneObject(name, parent);
        canvas.Add<Canvas>().Camera = _camera;
        return canvas;
    }

    private static SceneObject Add(string name, SceneObject parent, float size)
    {
        var added = new SceneObject(name, parent);
        added.Add<Image>().Owner.Area!.Size = new Vector2(size);
        return added;
    }

    private SceneObject Add<T>(string name, SceneObject parent, float size) where T : Watcher, new()
    {
        var added = Add(name, parent, size);
        added.Add<T>().Seen = _seen;
        return added;
    }

    private SceneObject AddCollider(string name, float z)
    {
        var added = new SceneObject(name) { LocalPosition = new Vector3(0, 0, z) };
        added.Add<BoxCollider>().Size = new Vector2(20);
        added.Add<Watcher>().Seen = _seen;
        return added;
    }

    /// <summary>A point of the screen by its distance from the centre in units.</summary>
    private static Vector2 At(float x) => new(960 + x * 2, 640);

    /// <summary>
    /// Steps after the press and again after the release, so the two are handled in separate
    /// frames.
    /// </summary>
    private string Tap(float x)
    {
        Input.Press(At(x));
        _game.Step();
        Input.Release(At(x));
        _game.Step();
        return Take();
    }

    private string Take()
    {
        string all = string.Join(", ", _seen);
        _seen.Clear();
        return all;
    }
}
