/*
 * Runs scene helpers on a Stage, which advances frames and collects reported messages in Reported.
 * Each test has its own Stage, but DebugLines, Time and the frame counter are reached through
 * static members. Tests for helpers that tolerate absent objects therefore check both the null
 * result and the message.
 */
using System.Numerics;
using Kernova.Utils.Math.Tests;

namespace Core.Tests;

public sealed class SceneTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    private sealed class Mark : Component;

    [Fact]
    public void Copies_stand_where_they_should()
    {
        var panel = new SceneObject("Panel", new SceneObject("Canvas"));
        var mark = new SceneObject("Icon", panel) { LocalPosition = new Vector3(1, 2, 3) }.GetOrAddComponent<Mark>()!;
        Assert.Same(mark, mark.Owner.GetOrAddComponent<Mark>());
        Assert.Equal("Canvas/Panel/Icon", mark.Owner.Hierarchy());

        // The copy lands under the same parent with the same local position.
        var beside = mark.Clone()!;
        Assert.Equal((panel, new Vector3(1, 2, 3)), (beside.Owner.Parent, beside.Owner.LocalPosition));
        // Cloning what InstantiateFromPrefab returns yields null, and the next check shows that
        // this is not reported.
        Assert.Null(SceneObjectExtensions.InstantiateFromPrefab(mark)!.Clone());
        Assert.Empty(_stage.Reported);

        panel.SetLayerRecursively(3);
        Assert.Equal([3, 3], new[] { mark.Owner.Layer, beside.Owner.Layer });
        Assert.Equal(new Vector3(0, 0, 0), beside.Owner.ResetTransformParams(panel)!.LocalPosition);
        Assert.True(SceneObject.CreateOriginal("Template").IsPrefab());
        Assert.False(panel.IsPrefab());
    }

    /// <summary>
    /// The scale is the smallest of 1, width / 200 and height / 100: a box of 300 by 80 gives 0.8.
    /// The area keeps the sprite's size.
    /// </summary>
    [Theory]
    [InlineData(100, 100, 0.5f)]
    [InlineData(300, 80, 0.8f)]
    [InlineData(300, 300, 1)]
    public void Pictures_shrink_into_their_box_and_never_grow(float width, float height, float scale)
    {
        var image = new SceneObject("Image").Add<Image>();
        image.Sprite = new Sprite(Texture.White, new Rect(0, 0, 200, 100));
        image.SetPreferedSize(new Vector2(width, height));
        Assert.Equal((new Vector2(200, 100), new Vector3(scale, scale, 1)), (image.Owner.Area!.Size, image.Owner.LocalScale));
        Assert.Empty(_stage.Reported);
        image.Destroy();
        // On a destroyed image the call only reports.
        image.SetPreferedSize(Vector2.One);
        Assert.Single(_stage.Reported);
    }

    [Fact]
    public void Absent_objects_are_reported()
    {
        var gone = new SceneObject("Gone").Add<Mark>();
        gone.Owner.Destroy();
        Assert.Null(SceneObjectExtensions.InstantiateFromPrefab(gone));
        Assert.Null(gone.Owner.GetOrAddComponent<Mark>());
        Assert.Null(new SceneObject("Leaf", new SceneObject("Root")).GetComponentInParents<Mark>());
        // One message per call above, in the same order.
        Assert.Equal(
            ["Can't instantiate null prefab of type Mark", "Trying to add component Mark to a null sceneobject", "Component Mark not found on Root/Leaf"],
            _stage.Reported);
    }

    [Fact]
    public void The_frame_rate_is_reported_every_half_minute()
    {
        var reports = new List<(float, int)>();
        SimpleFPSCounter.Instance.MeasureEvent += (percentile, rate) => reports.Add((percentile, rate));
        // At this scale the 32 seconds of frames amount to only 3.2 seconds of game time, so a
        // report can come only from a counter that ignores the scale.
        Time.Scale = 0.1f; // real time counts
        // 29 seconds at 60 frames each stay short of the half minute; the 3 more below cross it
        // once.
        _stage.Frames(60 * 29);
        Assert.Empty(reports);
        _stage.Frames(60 * 3);
        var (percentile, rate) = Assert.Single(reports);
        Assert.Equal(0.75f, percentile);
        Assert.InRange(rate, 58, 62);
    }

    [Fact]
    public void Debug_numbers_are_centred()
    {
        // Zero has one digit, and the sign is not counted.
        Assert.Equal([1, 1, 2, 3], new[] { 0, 9, 10, -123 }.Select(DebugExtension.Digits));
        DebugLines.Visible = true;
        DebugExtension.DrawNumber(11, p => p, new Vector2(10, 20), Color.White, 1);
        // Takes every second line and reduces it to its middle; x = 9.5 is half a unit left of the
        // given centre 10.
        var middles = DebugLines.Current.ToArray().Where((_, i) => i % 2 == 0).Select(line => (line.From + line.To) / 2).ToArray();
        Assert.Equal([new Vector3(9.5f, 19.65f, 0), new Vector3(9.5f, 19.35f, 0)], middles);

        // The line has a lifetime, so it outlasts the next frame while the number's lines vanish;
        // ten frames later its 0.1 seconds are over.
        DebugLines.Draw(Vector3.Zero, Vector3.One, Color.Red, seconds: 0.1f);
        _stage.Frames();
        Assert.Equal(Color.Red, Assert.Single(DebugLines.Current.ToArray()).Color);
        _stage.Frames(10);
        Assert.True(DebugLines.Current.IsEmpty);
        // The switch is static and would stay on for later tests.
        DebugLines.Visible = false;
    }

    [Fact]
    public void The_tester_shows_the_cells_in_their_order()
    {
        var tester = new SceneObject("Tester").Add<VisionLineTester>();
        tester.start = new SceneObject("Start") { Position = new Vector3(0, 25, 0) };
        tester.finish = new SceneObject("Finish") { Position = new Vector3(-100, 75, 0) };
        // The tester fills its grid points during a frame, so one must pass before they are read.
        // World (-100, 75) becomes ((3 + 2) / 2, (3 - 2) / 2) = (2.5, 0.5).
        _stage.Frames();
        Assert.Equal((new Vector2(0.5f, 0.5f), new Vector2(2.5f, 0.5f)), (tester.startPoint, tester.finishPoint));
        tester.DumpTestData();
        Assert.Equal("new TestData(ToGrid(0, 25), ToGrid(-100, 75), Result(P(1,1), P(2,1), P(3,1))),", Assert.Single(_stage.Reported));
    }
}
