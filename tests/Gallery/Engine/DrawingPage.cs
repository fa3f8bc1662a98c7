/*
 * Builds a page with a grid of titled cells, one per drawing feature. Fill walks the Cells table,
 * places a panel and a title for each entry, and hands the entry's method a scaled-down content
 * object to fill in coordinates around its own middle. Those methods share Picture and Label for
 * sprites and text, while Soft and Torus compute textures and meshes in code. The small components
 * at the end animate their owners from the clock, and FitToWindow keeps the whole grid in the
 * camera's view.
 */
using System.Numerics;

namespace Gallery;

/// <summary>Every renderer in a cell of its own.</summary>
internal static class DrawingPage
{
    private static readonly Vector2 Cell = new(300, 220);
    private static readonly Vector2 Gap = new(16, 16);
    private const int Columns = 4;

    /// <summary>
    /// An entry's index decides its place: left to right, then down from the top. A thirteenth
    /// entry would start a fourth row, and Fill would enlarge the area in view to match.
    /// </summary>
    private static readonly (string Title, Action<SceneObject> Fill)[] Cells =
    [
        ("Pictures", Pictures),
        ("Stretched and tiled", Stretched),
        ("Text", Texts),
        ("Materials", Materials),
        ("Masks", Masks),
        ("Particles", ParticleCell),
        ("Trails and lines", Lines),
        ("Distortion", Distortion),
        ("3D model", Model),
        ("Camera into an image", Monitor),
        ("Order and units", Order),
        ("Effect", Effect),
    ];

    /// <summary>
    /// A property rather than a field, so the font is looked up when a label is made and not when
    /// the class is initialised.
    /// </summary>
    private static Font Regular => Assets.Get<Font>("fonts/regular")!;

    public static void Fill(Game game)
    {
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.Background = Color.Parse("#33405f");
        // Rounds up, so that a last row with free places still counts: 12 cells in 4 columns give
        // 15 / 4 = 3 rows.
        var rows = (Cells.Length + Columns - 1) / Columns;
        // A gap follows each cell, and the extra one closes the opposite edge. With 4 by 3 cells
        // this is 4 * 316 + 16 = 1280 wide and 3 * 236 + 16 = 724 high.
        var size = (Cell + Gap) * new Vector2(Columns, rows) + Gap;
        camera.Owner.Add<FitToWindow>().Size = size;
        for (int i = 0; i < Cells.Length; i++)
        {
            // Y grows upwards, so the row is counted from the bottom to put the first entries on
            // top. Subtracting half the size centres the grid on the origin: cell 0 lands at
            // (-474, 236) and cell 11 at (474, -236).
            var place = new Vector2(i % Columns, rows - 1 - i / Columns) * (Cell + Gap) + Gap + Cell / 2 - size / 2;
            var cell = new SceneObject(Cells[i].Title) { LocalPosition = new Vector3(place, 0) };
            var back = Picture(cell, "ui/panel", Vector2.Zero, 0);
            back.Size = Cell;
            // Far below the orders used inside the cells, some of which are -1 for backdrops that
            // must still show in front of the panel.
            back.Order = -100;
            var title = Label(cell, Cells[i].Title, new Vector2(0, 95), 17);
            (title.Color, title.Outline, title.OutlineColor, title.Order) = (Color.Parse("#fff2d8"), 0.1f, Color.Parse("#4a2412"), 10);
            // Only the content is shrunk; panel and title hang on the cell itself and keep their
            // size. At 0.76 a filling method has about 394 by 289 of its own units before it
            // reaches the panel's edge.
            Cells[i].Fill(new SceneObject("Content", cell) { LocalScale = new Vector3(0.76f) });
        }
    }

    /// <summary>
    /// Creates a child object with a sprite. A positive height scales the sprite evenly to that
    /// height; with zero the size is left alone, for callers that set Size themselves or want it as
    /// it comes. A sprite that isn't found is replaced by the white one, so the page still opens.
    /// </summary>
    private static SpriteRenderer Picture(SceneObject parent, string name, Vector2 place, float height)
    {
        var picture = new SceneObject(name, parent) { LocalPosition = new Vector3(place, 0) }.Add<SpriteRenderer>();
        picture.Sprite = Assets.Get<Sprite>(name) ?? Sprite.White;
        if (height > 0)
            picture.Size = picture.Sprite.Size * (height / picture.Sprite.Size.Y);
        return picture;
    }

    /// <summary>
    /// Creates a child object with text in the page's font and returns the component, so that
    /// callers can set colour, outline or box on it.
    /// </summary>
    private static Text Label(SceneObject parent, string value, Vector2 place, float size)
    {
        var text = new SceneObject("Text", parent) { LocalPosition = new Vector3(place, 0) }.Add<Text>();
        (text.Value, text.Font, text.Size) = (value, Regular, size);
        return text;
    }

    private static void Pictures(SceneObject cell)
    {
        string[] gems = ["water", "nature", "air", "earth", "fire", "love"];
        // Three to a row: the remainder gives columns at -80, 0 and 80, the quotient rows at 40
        // and -35. Gem 4, fire, lands at (0, -35).
        for (int i = 0; i < gems.Length; i++)
            Picture(cell, $"match3/gem-{gems[i]}", new Vector2((i % 3 - 1) * 80, 40 - i / 3 * 75), 66);
        var turning = Picture(cell, "match3/gem-water", new Vector2(115, 5), 40);
        turning.Owner.Add<Turning>();
        var mirrored = Picture(cell, "match3/gem-fire", new Vector2(-118, 5), 40);
        // The negative X scale flips the picture left to right; its size stays positive.
        mirrored.Owner.LocalScale = new Vector3(-1, 1, 1);
        mirrored.Alpha = 0.5f;
    }

    private static void Stretched(SceneObject cell)
    {
        var button = Picture(cell, "ui/button-green", new Vector2(-60, 40), 0);
        button.Size = new Vector2(150, 56);
        // The label is a child of the button's object, so its zero position is the button's middle
        // and it moves along with it.
        Label(button.Owner, "Play", Vector2.Zero, 24).Outline = 0.1f;
        var small = Picture(cell, "ui/button-green", new Vector2(80, 40), 0);
        small.Size = new Vector2(90, 56);
        var tiles = Picture(cell, "match3/tile", new Vector2(0, -40), 0);
        // The size below is counted in units of this scale: 5.5 by 1.6 at 46 covers about 253 by
        // 74. The fractions leave cut tiles at the edges.
        tiles.Owner.LocalScale = new Vector3(46);
        tiles.Size = new Vector2(5.5f, 1.6f);
        tiles.Fill = SpriteFill.Tiled;
    }

    private static void Texts(SceneObject cell)
    {
        var big = Label(cell, "Mirel", new Vector2(0, 45), 54);
        (big.Outline, big.OutlineColor, big.Shadow, big.ShadowBlur) = (0.08f, Color.Parse("#6b2d12"), new Vector2(0.03f, -0.07f), 0.08f);
        big.Color = Color.Parse("#ffd34d");
        var rich = Label(
            cell, "Bring <sprite=0> <color=#2c7a2f><b>30 leaves</b></color> to the <i>old</i> mill.\nСладких снов, Ильви!", new Vector2(0, -25), 17);
        (rich.Box, rich.Color) = (new Vector2(260, 80), Color.Parse("#4a2f1b"));
        // The tag sprite=0 in the text above refers to this list by index, so the list must hold
        // an entry for each number used there.
        rich.Pictures = [Assets.Get<Sprite>("match3/gem-nature")!];
        Label(cell, "Small print stays sharp: 0123456789", new Vector2(0, -78), 9).Color = Color.Parse("#4a2f1b");
    }

    private static void Materials(SceneObject cell)
    {
        (string Shader, string Title)[] shaders = [("Grayscale", "grey"), ("Sepia", "sepia"), ("OutlineBorderShader", "outline"), ("Glow", "glow"), ("DissolveEffectShader", "dissolve")];
        // The checks on i below refer to positions in the table above, so reordering it would give
        // the outline and dissolve extras to the wrong gems.
        for (int i = 0; i < shaders.Length; i++)
        {
            // The second row holds just two gems, so it is shifted by half a step to stay centred:
            // they stand at x = -45 and 45 under the first row's -90, 0 and 90.
            var place = new Vector2((i % 3 - 1) * 90 + (i > 2 ? 45 : 0), 40 - i / 3 * 85);
            var gem = Picture(cell, "match3/gem-love", place, 56);
            gem.Material = new Material(shaders[i].Shader);
            if (i == 2)
            {
                gem.Material.SetColor("_color", Color.Parse("#ff9d2e"));
                // A plain gem of the same size at the same place joins the one that carries the
                // outline material.
                Picture(cell, "match3/gem-love", place, 56);
            }
            if (i == 4)
                gem.Owner.Add<Dissolving>();
            Label(cell, shaders[i].Title, place - new Vector2(0, 40), 12).Color = Color.Parse("#4a2f1b");
        }
    }

    private static void Masks(SceneObject cell)
    {
        var window = new SceneObject("Rectangle", cell) { LocalPosition = new Vector3(-75, 0, 0) };
        window.Add<BoxMask>().Size = new Vector2(110, 110);
        // At 130 the tile is larger than the 110 window, so the cut made by the mask can be seen.
        Picture(window, "match3/tile", Vector2.Zero, 130);
        // A child of the first window, which nests one mask in another. The 30 degrees turn the
        // mask, while the gem inside turns on its own.
        var inner = new SceneObject("Turned rectangle", window) { LocalAngle = 30 };
        inner.Add<BoxMask>().Size = new Vector2(80, 80);
        Picture(inner, "match3/gem-water", new Vector2(0, 0), 110).Owner.Add<Turning>();

        var star = Picture(cell, "match3/gem-air", new Vector2(75, 0), 130);
        star.Owner.Add<ShapeMask>();
        star.Owner.Add<Turning>();
        for (int i = 0; i < 7; i++)
        {
            // Seven stripes, 20 high and 20 apart, span -70 to 70 without gaps and so reach past
            // the gem, which is 130 high. As children of the masking gem they turn with it.
            var stripe = new SceneObject("Stripe", star.Owner) { LocalPosition = new Vector3(0, i * 20 - 60, 0) }.Add<SpriteRenderer>();
            (stripe.Sprite, stripe.Size, stripe.Color) = (Sprite.White, new Vector2(140, 20), i % 2 == 0 ? Color.Parse("#e94f64") : Color.Parse("#fff2d8"));
        }
    }

    private static void ParticleCell(SceneObject cell)
    {
        var fountain = new SceneObject("Fountain", cell) { LocalPosition = new Vector3(-60, -70, 0) }.Add<Particles>();
        fountain.Sprites = [Assets.Get<Sprite>("match3/gem-fire")!, Assets.Get<Sprite>("match3/gem-earth")!];
        (fountain.Rate, fountain.Life, fountain.Speed, fountain.Direction) = (25, new Range2(1, 1.4f), new Range2(170, 230), new Range2(75, 105));
        (fountain.Gravity, fountain.Size, fountain.Spin) = (new Vector2(0, -260), new Range2(12, 22), new Range2(-200, 200));

        var sparks = new SceneObject("Sparks", cell) { LocalPosition = new Vector3(75, -5, 0) }.Add<Particles>();
        (sparks.Rate, sparks.Life, sparks.Speed, sparks.Outwards, sparks.Shape) = (60, new Range2(0.4f, 0.9f), new Range2(30, 90), true, ParticleShape.Ring);
        (sparks.Area, sparks.Size, sparks.Trail, sparks.Additive) = (new Vector2(30), new Range2(4, 9), 0.15f, true);
        sparks.Sprites = [SoftDot()];
        sparks.Gradient = Gradient.Parse("white, #ffb030 0.4, #ff300000");
        // The sparks are additive, so they can only brighten what lies behind them; this dark
        // backdrop at the same place makes their colours show. Order -1 keeps it behind them yet
        // in front of the cell's panel.
        var dark = new SceneObject("Dark", cell) { LocalPosition = new Vector3(75, -5, 0) }.Add<SpriteRenderer>();
        (dark.Sprite, dark.Size, dark.Color, dark.Order) = (Sprite.White, new Vector2(125, 140), Color.Parse("#241b38"), -1);
    }

    private static void Lines(SceneObject cell)
    {
        var comet = Picture(cell, "match3/gem-air", Vector2.Zero, 28);
        comet.Order = 1;
        // Circling sets the local position anew each frame, so the zero given above is no lasting
        // place. The trail sits on the same object and follows this path.
        comet.Owner.Add<Circling>();
        var trail = comet.Owner.Add<TrailRenderer>();
        (trail.Time, trail.Width, trail.WidthCurve) = (0.9f, 24, Curve.Parse("0 1, 1 0"));
        trail.Gradient = Gradient.Parse("#ff9d2e, #e8336d 0.5, #6a30d000");
        DebugLines.Visible = true;
        // Debug lines take world coordinates and belong to no scene object, so the cell's position
        // is added by hand. The content's scale isn't applied: the cross is really 30 by 60.
        DebugLines.Draw(new Vector3(100, -30, 0) + cell.Position, new Vector3(130, 30, 0) + cell.Position, Color.Red, 1000);
        DebugLines.Draw(new Vector3(130, -30, 0) + cell.Position, new Vector3(100, 30, 0) + cell.Position, Color.Red, 1000);
        var line = new SceneObject("Line", cell).Add<LineRenderer>();
        // Thirty points, 8 apart, run from x = -116 to 116, waving 12 up and down around y = -75.
        line.SetPoints([.. Enumerable.Range(0, 30).Select(i => new Vector3(i * 8 - 116, MathF.Sin(i * 0.7f) * 12 - 75, 0))]);
        (line.Width, line.Gradient) = (4, Gradient.Parse("#2c7a2f, #2e78c8"));
        var ring = new SceneObject("Ring", cell) { LocalPosition = new Vector3(0, 12, 0) }.Add<LineRenderer>();
        // Six corners, 60 degrees apart on a circle of radius 26. The first isn't repeated at the
        // end, since Closed joins the last one to it.
        ring.SetPoints([.. Enumerable.Range(0, 6).Select(i => new Vector3(MathF.Cos(i * MathF.Tau / 6), MathF.Sin(i * MathF.Tau / 6), 0) * 26)]);
        (ring.Width, ring.Closed, ring.Color) = (5, true, Color.Parse("#5a3820"));
    }

    private static void Distortion(SceneObject cell)
    {
        // Four columns by three rows. As the column count is even, the alternation by i gives
        // columns of one gem, not a chequerboard.
        for (int i = 0; i < 12; i++)
            Picture(cell, i % 2 == 0 ? "match3/gem-water" : "match3/gem-earth", new Vector2(i % 4 * 62 - 93, 55 - i / 4 * 55), 46);
        var lens = new SceneObject("Lens", cell).Add<SpriteRenderer>();
        (lens.Sprite, lens.Size, lens.Order) = (SoftRing(), new Vector2(150), 5);
        lens.Material = new Material("Distortion");
        lens.Owner.Add<Circling>().Radius = 40;
    }

    private static void Model(SceneObject cell)
    {
        var model = new SceneObject("Torus", cell) { LocalScale = new Vector3(42) };
        model.Add<Solid>();
        model.Add<Turning>().Axis = new Vector3(0.4f, 1, 0.2f);
        var renderer = model.Add<MeshRenderer>();
        renderer.Shape = Torus();
        renderer.Color = Color.Parse("#e8a33d");
        // Being a child, the inner ring takes part in the outer one's turning. It fits the hole at
        // any angle: its outer radius is (1.4 + 0.45) * 0.45, about 0.83, and the hole's is 1.4 -
        // 0.45 = 0.95.
        var inner = new SceneObject("Inner", model) { LocalScale = new Vector3(0.45f), LocalAngles = new Vector3(90, 0, 0) }.Add<MeshRenderer>();
        (inner.Shape, inner.Color) = (Torus(), Color.Parse("#4f9be8"));
    }

    private static void Monitor(SceneObject cell)
    {
        // This camera has no parent and no position, so it looks at the middle of the page and not
        // at the cell that shows its image.
        var camera = new SceneObject("Second camera").Add<Camera>();
        (camera.Target, camera.HalfHeight, camera.Background) = (new RenderImage(480, 300), 240, Color.Parse("#101828"));
        var screen = new SceneObject("Screen", cell) { LocalAngle = 4 }.Add<SpriteRenderer>();
        (screen.Sprite, screen.Size) = (camera.Target.Sprite, new Vector2(230, 144));
        var frame = new SceneObject("Frame", cell) { LocalAngle = 4 }.Add<SpriteRenderer>();
        (frame.Sprite, frame.Size, frame.Color, frame.Order) = (Sprite.White, new Vector2(242, 156), Color.Parse("#5a3820"), -1);
    }

    private static void Order(SceneObject cell)
    {
        // Two stacks of the same orders: the units keep their parts together, the loose ones mingle.
        for (int stack = 0; stack < 2; stack++)
        {
            for (int i = 0; i < 2; i++)
            {
                var group = new SceneObject("Group", cell) { LocalPosition = new Vector3(stack * 140 - 85 + i * 26, 20 - i * 26, 0) };
                // Loose parts sort by their own orders across groups: tile, tile, gem, gem, so the
                // first gem covers the second tile. As units they go group by group: tile, gem,
                // tile, gem.
                if (stack == 1)
                    group.Add<DrawUnit>().Order = i;
                var tile = Picture(group, "match3/tile", Vector2.Zero, 70);
                tile.Order = 1;
                tile.Color = i == 0 ? Color.White : Color.Parse("#ffd0a0");
                Picture(group, i == 0 ? "match3/gem-nature" : "match3/gem-fire", Vector2.Zero, 50).Order = 2;
            }
        }
        Label(cell, "loose", new Vector2(-72, -72), 13).Color = Color.Parse("#4a2f1b");
        Label(cell, "units", new Vector2(68, -72), 13).Color = Color.Parse("#4a2f1b");
    }

    private static void Effect(SceneObject cell)
    {
        var camera = new SceneObject("Sepia camera").Add<Camera>();
        (camera.Target, camera.HalfHeight, camera.Effect) = (new RenderImage(480, 300), 240, new Material("Sepia"));
        camera.Background = Color.Parse("#33405f");
        var screen = new SceneObject("Screen", cell).Add<SpriteRenderer>();
        (screen.Sprite, screen.Size) = (camera.Target.Sprite, new Vector2(240, 150));
    }

    private static Sprite SoftDot() => Soft(static away => 1 - away);

    /// <summary>
    /// Strongest at 0.6 of the radius and fading to nothing 0.35 to either side, at 0.25 and 0.95,
    /// so the ring ends just inside the texture.
    /// </summary>
    private static Sprite SoftRing() => Soft(static away => 1 - MathF.Abs(away - 0.6f) / 0.35f);

    /// <summary>
    /// Paints a round, soft-edged texture. The function receives the distance from the middle, 0
    /// there and 1 at the edge's midpoints, and may return values beyond 0 to 1. Corners lie at
    /// about 1.41, where both callers' functions turn negative and are clamped to nothing.
    /// </summary>
    private static Sprite Soft(Func<float, float> inkAt)
    {
        const int size = 128;
        var pixels = new byte[size * size * 4];
        for (int i = 0; i < size * size; i++)
        {
            float away = Vector2.Distance(new Vector2(i % size, i / size), new Vector2(size / 2f)) / (size / 2f);
            float ink = Math.Clamp(inkAt(away), 0, 1);
            // The S-shaped curve flattens both ends of the fade: 0.25 becomes about 0.16, while
            // 0.5 stays. The four bytes of a pixel are equal, so colour fades together with
            // opacity.
            pixels.AsSpan(i * 4, 4).Fill((byte)(ink * ink * (3 - 2 * ink) * 255));
        }
        return new Sprite(new Texture(size, size, pixels));
    }

    /// <summary>
    /// Builds a ring lying in the XY plane: 40 steps around it, 20 across the tube, 800 vertices in
    /// all. The tube's middle runs at radius 1.4 and its own radius is 0.45.
    /// </summary>
    private static Mesh Torus()
    {
        const int around = 40, across = 20;
        var mesh = new Mesh();
        var normals = new List<Vector3>();
        for (int i = 0; i < around * across; i++)
        {
            var (sinA, cosA) = MathF.SinCos(i / across * MathF.Tau / around);
            var (sinB, cosB) = MathF.SinCos(i % across * MathF.Tau / across);
            // Already of length one, so it serves both as the normal and as the direction from the
            // tube's middle to the surface.
            var normal = new Vector3(cosA * cosB, sinA * cosB, sinB);
            normals.Add(normal);
            mesh.Add(new Vector3(cosA, sinA, 0) * 1.4f + normal * 0.45f, Vector2.Zero, Tint.White);
            // The remainders wrap both directions, which closes the ring without doubled vertices.
            // The last one, 799, gets right = 19, up = 780 and both = 0.
            int right = (i / across + 1) % around * across + i % across;
            int up = i / across * across + (i + 1) % across;
            int both = (i / across + 1) % around * across + (i + 1) % across;
            // Indices may point at vertices added in later rounds: the first triangle is 0, 20, 21
            // while only vertex 0 exists.
            mesh.AddTriangle(i, right, both);
            mesh.AddTriangle(i, both, up);
        }
        // Normals are matched to vertices by index, so both must be added in the same order.
        mesh.Normals = [.. normals];
        return mesh;
    }
}

/// <summary>Keeps a rectangle in view, whatever the window's shape.</summary>
internal sealed class FitToWindow : Component
{
    public Vector2 Size { get; set; }

    /// <summary>
    /// Takes the larger of the two half heights that fit the rectangle's height and its width. For
    /// 1280 by 724 a square window needs 640, a 16:9 one 362. Working it out each frame lets it
    /// follow a resized window. The camera must be on the same object.
    /// </summary>
    protected override void OnFrame()
    {
        var camera = Get<Camera>()!;
        camera.HalfHeight = Math.Max(Size.Y / 2, Size.X / 2 / camera.Aspect);
    }
}

/// <summary>
/// Sets its owner's rotation outright from the clock, one radian per second or about 6.3 seconds a
/// turn, so any other rotation given to that object is lost. Axis may have any length but zero, as
/// it is normalised.
/// </summary>
internal sealed class Turning : Component
{
    public Vector3 Axis { get; set; } = Vector3.UnitZ;

    protected override void OnFrame() => Owner.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.Normalize(Axis), (float)Time.Now);
}

/// <summary>
/// Moves its owner on an ellipse, 1.6 times as wide as high, around a point 10 above the parent's
/// middle. At 3 radians per second a lap takes about 2.1 seconds; the default radius reaches 88
/// sideways and 55 up and down.
/// </summary>
internal sealed class Circling : Component
{
    public float Radius { get; set; } = 55;

    protected override void OnFrame()
    {
        var (sin, cos) = MathF.SinCos((float)Time.Now * 3);
        Owner.LocalPosition = new Vector3(cos * Radius * 1.6f, sin * Radius + 10, 0);
    }
}

internal sealed class Dissolving : Component
{
    /// <summary>
    /// The level swings between 0 and 0.8, starting from 0, in about 4.2 seconds. It needs a sprite
    /// renderer on the same object, whose material has to know _Level.
    /// </summary>
    protected override void OnFrame() => Get<SpriteRenderer>()!.OwnMaterial.SetFloat("_Level", 0.4f - 0.4f * MathF.Cos((float)Time.Now * 1.5f));
}

internal sealed class BoxMask : Mask
{
    public Vector2 Size { get; set; }

    /// <summary>
    /// Centred on the owner's origin, so the mask is moved and turned through the owner. It is
    /// worked out from Size at each read.
    /// </summary>
    protected override Rect Window => Rect.Around(Vector2.Zero, Size);
}
