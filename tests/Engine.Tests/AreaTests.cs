using System.Numerics;

namespace EngineTests;

public sealed class AreaTests : IDisposable
{
    private readonly Game _game = new();
    private readonly SceneObject _canvas = new("Canvas");

    public AreaTests()
    {
        Screen.Resize(1920, 1280);
        var camera = new SceneObject("Camera").Add<InterfaceCamera>().Get<Camera>();
        _canvas.Add<Canvas>().Camera = camera;
    }

    public void Dispose()
    {
        _game.Dispose();
        Screen.Resize(960, 640);
    }

    [Theory]
    [InlineData("center", "", "10 20", "100 50", "-40 -5 60 45")]
    [InlineData("top left", "", "50 -25", "100 50", "-480 270 -380 320")]
    [InlineData("top", "0.5 1", "0 -10", "100 50", "-50 260 50 310")]
    [InlineData("stretch", "", "0 0", "-20 -40", "-470 -300 470 300")]
    [InlineData("stretch bottom", "0 0", "5 0", "-10 80", "-475 -320 475 -240")]
    [InlineData("0.25 0 0.75 1", "", "0 0", "0 0", "-240 -320 240 320")]
    public void Anchors_pivot_position_and_size_give_the_rectangle(string anchors, string pivot, string position, string size, string expected)
    {
        var area = Add("child", _canvas);
        area.Anchors = Anchors.Parse(anchors);
        if (pivot.Length > 0)
            area.Pivot = (Vector2)TextValues.Parse(typeof(Vector2), pivot);
        area.AnchoredPosition = (Vector2)TextValues.Parse(typeof(Vector2), position);
        area.SizeDelta = (Vector2)TextValues.Parse(typeof(Vector2), size);
        Assert.Equal(expected, Corners(area));

        // An inactive object answers the same, and moving it by hand is the same value seen from the parent.
        area.Owner.Active = false;
        area.Owner.LocalPosition += new Vector3(7, 0, 0);
        area.AnchoredPosition -= new Vector2(7, 0);
        Assert.Equal(expected, Corners(area));
    }

    [Fact]
    public void The_canvas_keeps_its_units_on_every_screen()
    {
        var area = Add("corner", _canvas);
        area.Anchors = Anchors.At(1, 1);
        Screen.Resize(2000, 640);
        Assert.Equal(new Vector3(1000, 320, 0), area.Owner.Position);
        Assert.Equal(320, _canvas.Get<Canvas>()!.Camera!.HalfHeight);
        Screen.Resize(480, 640);
        Assert.Equal(new Vector3(480, 640, 0), area.Owner.Position);

        var overlay = new SceneObject("Overlay");
        overlay.Add<Canvas>();
        Assert.Equal("0 0 480 640", Corners(overlay.Area!));
        Assert.Equal(0.5f, overlay.LocalScale.X);
    }

    [Fact]
    public void All_hear_of_a_new_size_of_the_screen()
    {
        int heard = 0;
        Action faulty = static () => throw new InvalidOperationException("no"), other = () => heard++;
        Screen.Changed += faulty;
        Screen.Changed += other;
        Screen.Resize(1000, 640);
        Screen.Changed -= faulty;
        Screen.Changed -= other;
        Assert.Equal(1, heard);
    }

    [Fact]
    public void Templates_place_objects_against_their_anchors()
    {
        var package = TestPackage.Of(("window.xml", """
            <Object name="Window" anchor="stretch">
              <Image name="Panel" anchor="stretch" margin="10 20 30 40" pivot="0 1"/>
              <Image name="Close" anchor="top right" position="-30 -30" size="40 40"/>
            </Object>
            """));
        var window = package.Get<SceneObject>("window")!.Copy(_canvas);
        Assert.Equal("-470 -300 450 280", Corners(window.Find("Panel")!.Area!));
        Assert.Equal("430 270 470 310", Corners(window.Find("Close")!.Area!));
        Assert.Equal("430 270 470 310", Corners(window.Copy(_canvas).Find("Close")!.Area!));
    }

    private static Area Add(string name, SceneObject parent) => new SceneObject(name, parent).Add<Area>();

    private static string Corners(Area area)
    {
        var rect = area.WorldRect;
        return FormattableString.Invariant($"{MathF.Round(rect.X, 2)} {MathF.Round(rect.Y, 2)} {MathF.Round(rect.Right, 2)} {MathF.Round(rect.Top, 2)}");
    }
}
