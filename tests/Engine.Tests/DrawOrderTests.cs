using System.Numerics;

namespace EngineTests;

public sealed class DrawOrderTests : IDisposable
{
    private readonly Game _game = new();
    private readonly Camera _camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Layers_orders_depth_and_tree_decide_in_turn()
    {
        SortingLayers.Set("Back", "Default", "Front");
        Add("tree 1");
        Add("tree 2");
        Add("near", z: -1);
        Add("far", z: 500);
        Add("a little nearer", z: -1.002f);
        Add("order 3").Order = 3;
        Add("order -2").Order = -2;
        Add("front").SortingLayer = "Front";
        var back = Add("back");
        (back.SortingLayer, back.Order) = ("Back", 1000);
        Assert.Equal("back, order -2, far, tree 1, tree 2, near, a little nearer, order 3, front", Shown());

        Find("far").LocalPosition = new Vector3(0, 0, -9);
        Find("tree 2").Index = 0;
        Assert.Equal("back, order -2, tree 2, tree 1, near, a little nearer, far, order 3, front", Shown());
    }

    [Fact]
    public void Many_moves_at_once_still_end_sorted()
    {
        var all = Enumerable.Range(0, 300).Select(i => Add($"{i:000}", z: i)).ToList();
        Assert.Equal(all.AsEnumerable().Reverse().Select(g => g.Owner.Name), Shown().Split(", "));
        foreach (var graphic in all)
            graphic.Owner.LocalPosition = new Vector3(0, 0, -graphic.Owner.LocalPosition.Z);
        Assert.Equal(all.Select(g => g.Owner.Name), Shown().Split(", "));
    }

    [Fact]
    public void Units_that_come_and_go_leave_the_others_their_memory()
    {
        for (int i = 0; i < 2000; i++)
            Add("");
        var units = Enumerable.Range(0, 8).Select(static _ => new SceneObject("unit") { Active = false }).ToList();
        units.ForEach(static unit => unit.Add<DrawUnit>());
        _game.Drawing.Order.Refresh();
        long before = GC.GetAllocatedBytesForCurrentThread();
        foreach (var unit in units)
        {
            unit.Active = true;
            _game.Drawing.Order.Refresh();
        }
        // The list of all graphics alone takes more than this.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 50_000);
    }

    [Fact]
    public void A_unit_keeps_its_parts_together_and_a_tree_unit_ignores_their_orders()
    {
        Add("before");
        var unit = new SceneObject("unit");
        unit.Add<DrawUnit>().Order = 1;
        Add("b", unit).Order = 9;
        Add("a", unit).Order = -9;
        var canvas = new SceneObject("canvas");
        var page = canvas.Add<Page>();
        Add("1", canvas).Order = 5;
        Add("2", canvas, z: 100);
        var popup = new SceneObject("popup", canvas);
        popup.Add<Page>().Order = 7;
        Add("on top", popup);
        Add("3", canvas);
        Add("behind the popup").Order = 6;
        Assert.Equal("before, 1, 2, 3, a, b, behind the popup, on top", Shown());

        page.Enabled = false;
        Assert.Equal("before, a, b, behind the popup", Shown());
    }

    [Fact]
    public void Groups_above_fade_also_what_stands_alone()
    {
        var canvas = new SceneObject("canvas");
        canvas.Add<Page>();
        canvas.Add<AlphaGroup>().Alpha = 0.5f;
        var popup = new SceneObject("popup", canvas);
        popup.Add<Page>().Order = 3;
        popup.Add<AlphaGroup>().Alpha = 0.5f;
        Add("inside", popup);
        _game.Drawing.Order.Refresh();
        Assert.Equal(0.25f, _game.Drawing.Order.AlphaOf(_game.Drawing.Order.All[0]));
    }

    [Fact]
    public void Masks_hide_points_also_without_a_window()
    {
        var outer = new SceneObject("outer") { LocalPosition = new Vector3(100, 0, 0) };
        outer.Add<Opening>();
        var inner = new SceneObject("inner", outer) { LocalPosition = new Vector3(5, 0, 0), LocalAngle = 90 };
        inner.Add<Opening>();
        Add("picture", inner);
        var order = _game.Drawing.Order;
        order.Refresh();
        Assert.Equal([true, false, true], new float[] { 96, 104, 112 }.Select(x => order.IsMaskedAt(order.All[0], new Vector3(x, 1, 0))));
    }

    [Fact]
    public void Cameras_show_their_layers_and_overlays_lie_over_all()
    {
        var second = new SceneObject("Second").Add<Camera>();
        second.Order = 1;
        second.Sees = ["Toys"];
        Add("box");
        Add("toy").Owner.Layer = Layers.Of("Toys");
        var overlay = new SceneObject("overlay");
        overlay.Add<Overlay>();
        Add("notice", overlay);
        _game.Drawing.Order.Refresh();
        Assert.Equal(
            [("box", _camera), ("toy", _camera), ("toy", second), ("notice", null)],
            _game.Drawing.Order.All.ToArray().Select(d => (d.Graphic.Owner.Name, d.Camera)));
    }

    [Fact]
    public void Points_go_from_the_world_to_the_screen_and_back()
    {
        Screen.Resize(1200, 600);
        _camera.HalfHeight = 300;
        _camera.Owner.LocalPosition = new Vector3(100, 50, -10);
        Assert.Equal(new Vector3(600, 300, 10), _camera.WorldToScreen(new Vector3(100, 50, 0)));
        Assert.Equal(new Vector3(0, 0, 10), _camera.WorldToViewport(new Vector3(-500, -250, 0)));
        _camera.Owner.LocalAngle = 90;
        var world = _camera.ScreenToWorld(new Vector3(700, 300, 10));
        Assert.Equal(0, Vector3.Distance(new Vector3(100, 150, 0), world), 0.001f);
        Assert.Equal(0, Vector3.Distance(new Vector3(700, 300, 10), _camera.WorldToScreen(world)), 0.001f);
    }

    private static SpriteRenderer Add(string name, SceneObject? parent = null, float z = 0)
    {
        var sprite = new SceneObject(name, parent) { LocalPosition = new Vector3(0, 0, z) }.Add<SpriteRenderer>();
        sprite.Sprite = Sprite.White;
        return sprite;
    }

    private SceneObject Find(string name)
    {
        foreach (var root in _game.Scenes.Current.RootObjects)
        {
            if (root.Name == name)
                return root;
        }
        throw new KeyNotFoundException(name);
    }

    private string Shown()
    {
        _game.Drawing.Order.Refresh();
        return string.Join(", ", _game.Drawing.Order.All.ToArray().Select(d => d.Graphic.Owner.Name));
    }

    private sealed class Page : DrawUnit
    {
        protected override bool FollowsTree => true;

        protected override bool StandsAlone => true;

        protected override bool HidesWhenDisabled => true;
    }

    private sealed class Opening : Mask
    {
        protected override Rect Window => new(-8, -8, 16, 16);
    }

    private sealed class Overlay : DrawUnit
    {
        protected override bool IsOverlay => true;
    }
}
