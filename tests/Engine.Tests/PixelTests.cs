using System.Numerics;
using SDL;
using StbImageSharp;

namespace EngineTests;

/// <summary>Looks at real pixels, without any display.</summary>
public sealed class PixelTests : IDisposable
{
    private const int Width = 64, Height = 48;

    private readonly Game _game = new();
    private readonly Camera _camera;

    public PixelTests()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen");
        _game.OpenWindow("Test", Width, Height);
        _camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        (_camera.HalfHeight, _camera.Background) = (Height / 2, Color.Blue);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Sprites_lie_where_they_should_whichever_way_they_are_packed()
    {
        // Two pixels wide, one high: red, then green. Packed with a margin, upright and turned clockwise.
        var upright = new Texture(4, 4, Paint(4, 4, (1, 1, "ff0000"), (2, 1, "00ff00"))) { Pixelated = true };
        var turned = new Texture(4, 4, Paint(4, 4, (1, 2, "ff0000"), (1, 1, "00ff00"))) { Pixelated = true };
        Add(new Sprite(upright, new Rect(1, 1, 2, 1)) { Size = new Vector2(4, 3), Trim = new Vector2(1, 1), PixelsPerUnit = 0.1f }, -12);
        Add(new Sprite(turned, new Rect(1, 1, 1, 2)) { Size = new Vector2(4, 3), Trim = new Vector2(1, 1), PixelsPerUnit = 0.1f, Turned = true }, 12);
        Check((12, 24, "ff0000"), (28, 24, "00ff00"), (36, 24, "ff0000"), (52, 24, "00ff00"), (20, 32, "0000ff"), (20, 16, "0000ff"));
    }

    [Fact]
    public void Alpha_masks_and_additive_light_reach_the_pixels()
    {
        var group = new SceneObject("Group");
        group.Add<AlphaGroup>().Alpha = 0.5f;
        var half = Add(Sprite.White, -20, group);
        half.Color = Color.Red;
        var glow = Add(Sprite.White, 20);
        (glow.Color, glow.Additive) = (Color.Red, true);

        var window = new SceneObject("Window");
        window.Add<Square>().Side = 8;
        Add(Sprite.White, 0, window).Size = new Vector2(20, 40);
        var star = Add(Sprite.White, 0).Owner;
        star.LocalPosition = new Vector3(0, 16, 0);
        star.Get<SpriteRenderer>()!.Size = new Vector2(4, 4);
        star.Add<ShapeMask>();
        Add(Sprite.White, 0, star).Size = new Vector2(20, 6);

        Check(
            (12, 24, "800080"), (52, 24, "ff00ff"),
            (32, 24, "ffffff"), (32, 30, "0000ff"), (26, 24, "0000ff"),
            (32, 40, "ffffff"), (38, 40, "0000ff"));
    }

    [Theory]
    [InlineData("ffffff", "fadcc2"), InlineData("c8f4ff", "c2f4ff")]
    public void Strong_light_turns_into_cream_and_cold_light_into_ice(string light, string seen)
    {
        var glow = Add(Sprite.White, 0);
        (glow.Color, glow.Additive) = (Color.Parse("#" + light), true);
        Check((32, 24, seen));
    }

    /// <summary>It would never hear of the end of a drag.</summary>
    [Fact]
    public unsafe void A_window_that_loses_the_focus_lets_go_of_what_is_dragged()
    {
        Input.Press(new Vector2(10, 10));
        _game.Step();
        Assert.Single(Input.Touches);
        var lost = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST };
        SDL3.SDL_PushEvent(&lost);
        _game.Step();
        Assert.Empty(Input.Touches);
    }

    /// <summary>Whether it reaches beyond the shape or lies within it.</summary>
    [Theory]
    [InlineData(30, 300), InlineData(40, 20), InlineData(400, 300)]
    public void A_shape_shows_all_that_it_has_room_for(float shapeSide, float side)
    {
        var shape = Add(Sprite.White, 0).Owner;
        shape.Get<SpriteRenderer>()!.Size = new Vector2(shapeSide);
        shape.Add<ShapeMask>();
        Add(Sprite.White, 0, shape).Size = new Vector2(side);
        Check((32, 24, "ffffff"));
    }

    [Fact]
    public void A_turned_mask_and_materials_need_images_of_their_own()
    {
        var diamond = new SceneObject("Diamond") { LocalAngle = 45 };
        diamond.Add<Square>().Side = 20;
        Add(Sprite.White, 0, diamond).Size = new Vector2(60, 60);
        Check((32, 24, "ffffff"), (32, 36, "ffffff"), (40, 32, "0000ff"));

        diamond.Destroy();
        var gray = Add(Sprite.White, -20);
        (gray.Color, gray.Material) = (Color.Green, new Material("Any/Grayscale"));
        var outlined = Add(Sprite.White, 20);
        outlined.Material = new Material("OutlineBorderShader");
        outlined.OwnMaterial.SetFloat("_outline", 0.1f);
        outlined.OwnMaterial.SetColor("_color", Color.Yellow);
        Check((12, 24, "969696"), (52, 24, "ffff00"), (52, 35, "ffff00"), (52, 42, "0000ff"));
    }

    [Fact]
    public void A_camera_draws_into_an_image_on_request_and_the_image_makes_a_file()
    {
        Add(Sprite.White, 0).Color = Color.Red;
        var camera = new SceneObject("Second") { Active = false }.Add<Camera>();
        (camera.Target, camera.HalfHeight) = (new RenderImage(10, 20), 20);
        _game.Step();
        camera.Render();
        var pixels = camera.Target.ReadPixels();
        Assert.Equal("ff0000ff", Convert.ToHexStringLower(pixels, (10 * 10 + 5) * 4, 4));
        Assert.Equal("00000000", Convert.ToHexStringLower(pixels, 0, 4));

        var picture = ImageResult.FromMemory(Png.Encode(pixels, 10, 20), ColorComponents.RedGreenBlueAlpha);
        Assert.Equal((10, 20), (picture.Width, picture.Height));
        Assert.Equal("ff0000ff", Convert.ToHexStringLower(picture.Data, (10 * 10 + 5) * 4, 4));
    }

    [Fact]
    public void Near_parts_of_a_model_hide_far_ones_whatever_their_order()
    {
        var model = new SceneObject("Model");
        model.Add<Solid>();
        AddBoard(model, -5, Color.Red);
        AddBoard(model, 5, Color.Green);
        Check((32, 24, "ff0000"));
        model.LocalAngles = new Vector3(0, 180, 0);
        Check((32, 24, "00ff00"));
    }

    [Fact]
    public void Steady_frames_allocate_nothing()
    {
        for (int i = 0; i < 50; i++)
            Add(Sprite.White, i - 25).Owner.LocalAngle = i;
        var particles = new SceneObject("Particles").Add<Particles>();
        (particles.Rate, particles.Life, particles.Trail) = (200, new Range2(0.1f), 0.1f);
        particles.Owner.Add<TrailRenderer>().Time = 0.1f;
        particles.Owner.Add<Square>().Side = 10;
        var shape = Add(Sprite.White, 0).Owner;
        shape.Add<ShapeMask>();
        Add(Sprite.White, 3, shape).Material = new Material("Glow");
        Add(Sprite.White, 3).Material = new Material("Distortion");
        for (int i = 0; i < 50; i++)
            _game.Step();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 20; i++)
            _game.Step();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Pictures_come_back_after_they_have_left_the_card()
    {
        var index = new MemoryStream();
        var frame = new AtlasFrame(0, 0, 0, 16, 16, false, new Vector2(16), Vector2.Zero, new Vector2(0.5f), Vector4.Zero, 1, []);
        new AtlasIndex(1, 16, 16, ["red_0.png"], new Dictionary<string, AtlasFrame> { ["red"] = frame }).Write(index);
        byte[] page = [.. Enumerable.Repeat<byte[]>([255, 0, 0, 255], 16 * 16).SelectMany(static pixel => pixel)];
        var package = TestPackage.Of(("red.atlas", index.ToArray()), ("red_0.png", Png.Encode(page, 16, 16)));
        var shown = Add(package.Get<Sprite>("red")!, 0);
        Check((32, 24, "ff0000"));

        package.FreePictures("red");
        Check((32, 24, "ff0000"));

        // Whoever waits for a sheet that somebody else gives up meanwhile goes on, too.
        bool isLoaded = false;
        shown.Owner.Destroy();
        _game.Step();
        package.FreePictures("red");
        package.WhenPicturesAreLoaded(() => isLoaded = true, "red");
        package.FreePictures("red");
        for (int i = 0; i < 5; i++)
            _game.Step();
        Assert.True(isLoaded);
    }

    private static SpriteRenderer Add(Sprite sprite, float x, SceneObject? parent = null)
    {
        var renderer = new SceneObject("Sprite", parent) { LocalPosition = new Vector3(x, 0, 0) }.Add<SpriteRenderer>();
        renderer.Sprite = sprite;
        if (sprite == Sprite.White)
            renderer.Size = new Vector2(16);
        return renderer;
    }

    private static void AddBoard(SceneObject parent, float z, Color color)
    {
        var mesh = new Mesh();
        mesh.Add(new Rect(-10, -10, 20, 20), Tint.White);
        var renderer = new SceneObject("Board", parent) { LocalPosition = new Vector3(0, 0, z) }.Add<MeshRenderer>();
        (renderer.Shape, renderer.Color) = (mesh, color);
    }

    private void Check(params (int X, int Y, string Color)[] points)
    {
        _game.Step();
        var pixels = _game.Drawing.ReadPixels(out var size);
        Assert.Equal((Width, Height), ((int)size.X, (int)size.Y));
        foreach (var (x, y, color) in points)
        {
            var wanted = Convert.FromHexString(color);
            var found = pixels.AsSpan((y * Width + x) * 4, 3).ToArray();
            Assert.True(wanted.Zip(found).All(pair => Math.Abs(pair.First - pair.Second) < 4), $"{x}, {y}: {Convert.ToHexStringLower(found)}, not {color}");
        }
    }

    private static byte[] Paint(int width, int height, params (int X, int Y, string Color)[] points)
    {
        var pixels = new byte[width * height * 4];
        foreach (var (x, y, color) in points)
            Convert.FromHexString(color + "ff").CopyTo(pixels, (y * width + x) * 4);
        return pixels;
    }

    private sealed class Square : Mask
    {
        public float Side { get; set; }

        protected override Rect Window => Rect.Around(Vector2.Zero, new Vector2(Side));
    }
}
