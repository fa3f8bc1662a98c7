using System.Numerics;

namespace Gallery;

/// <summary>An evening, a board and a window, put together from pictures alone.</summary>
internal static class ContentPage
{
    private const float Cell = 68;

    private static readonly string[] Board =
    [
        "..nwael..",
        ".ebnwwwe.",
        "fawnrffca",
        "akncGanwl",
        "aafgnnoaa",
        ".llawmfa.",
    ];

    private static readonly Dictionary<char, string> Items = new()
    {
        ['w'] = "gem-water",
        ['n'] = "gem-nature",
        ['a'] = "gem-air",
        ['e'] = "gem-earth",
        ['f'] = "gem-fire",
        ['l'] = "gem-love",
        ['G'] = "gem-love-stoned",
        ['b'] = "bomb",
        ['r'] = "rocket-row",
        ['c'] = "rocket-column",
        ['g'] = "frog",
        ['o'] = "rainbow",
        ['k'] = "book",
        ['m'] = "coin",
    };

    public static void Fill(Game game)
    {
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.Owner.Add<FitToWindow>().Size = new Vector2(1280, 720);
        Sky();
        DrawBoard(new Vector2(-250, -10));
        Window(new Vector2(370, 0));
    }

    private static void Sky()
    {
        Picture("sky/sky", 0, 0, -100, new Vector2(1280, 720));
        Picture("sky/stars", -300, 210, -99);
        Picture("sky/stars", 380, 210, -99);
        Picture("sky/moon", 200, 230, -98);
        Picture("sky/cloud-1", -420, 180, -97);
        Picture("sky/cloud-2", 480, 120, -97);
        Picture("sky/hills-far", 0, -220, -96);
        Picture("sky/castle", 130, -250, -95);
        Picture("sky/hills-mid", 0, -270, -94);
        Picture("sky/cottage", 60, -290, -93);
        Picture("sky/hills-near", 0, -270, -92);
    }

    private static void DrawBoard(Vector2 middle)
    {
        for (var y = 0; y < Board.Length; y++)
            for (var x = 0; x < Board[y].Length; x++)
            {
                if (!IsCell(x, y))
                    continue;
                var place = middle + new Vector2(x - Board[y].Length / 2, Board.Length / 2 - y) * Cell;
                Piece("tile", place, 0, 0);
                Piece(Items[Board[y][x]], place, 0, 5).Owner.LocalScale *= 0.88f;
                for (var side = 0; side < 4; side++)
                    Frame(x, y, side, place);
            }
        Piece("selection", middle, 0, 6);
    }

    private static bool IsCell(int x, int y) => y >= 0 && y < Board.Length && x >= 0 && x < Board[y].Length && Board[y][x] != '.';

    /// <param name="side">Quarter turns to the left from the upper side.</param>
    private static void Frame(int x, int y, int side, Vector2 place)
    {
        var (sin, cos) = ((int[])[0, 1, 0, -1], (int[])[1, 0, -1, 0]);
        bool Has(int right, int up) => IsCell(x + right * cos[side] - up * sin[side], y - right * sin[side] - up * cos[side]);
        Vector2 At(int right, int up) => place + new Vector2(right * cos[side] - up * sin[side], right * sin[side] + up * cos[side]) * Cell / 2;
        if (Has(0, 1))
            return;
        var piece = (Has(-1, 1), Has(1, 1)) switch
        {
            (true, true) => "border-short-both",
            (true, false) => "border-short-left",
            (false, true) => "border-short-right",
            _ => "border-full",
        };
        Piece(piece, At(0, 1), side, 2);
        if (Has(1, 1))
            Piece("corner-inner", At(1, 1), side, 3);
        if (!Has(-1, 1) && !Has(-1, 0))
            Piece("corner-outer", At(-1, 1), side, 3);
    }

    private static SpriteRenderer Piece(string name, Vector2 place, int quarters, int order)
    {
        var piece = Picture("match3/" + name, place.X, place.Y, order);
        piece.Owner.LocalScale = new Vector3(Cell, Cell, 1);
        piece.Owner.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, quarters * MathF.PI / 2);
        return piece;
    }

    private static void Window(Vector2 middle)
    {
        Picture("ui/panel", middle.X, middle.Y, 20, new Vector2(420, 520));
        Picture("ui/ribbon", middle.X, middle.Y + 240, 21, new Vector2(420, 90));
        Label("Level 12", middle + new Vector2(0, 246), 34, true);
        string[] icons = ["coin", "crystal", "energy", "life", "exp", "lock", "gift", "clock", "chest", "key"];
        for (var i = 0; i < icons.Length; i++)
        {
            var place = middle + new Vector2(i % 5 - 2, 0) * 66 + new Vector2(0, i < 5 ? 150 : 84);
            Picture("ui/slot", place.X, place.Y, 21, new Vector2(62, 62));
            Picture("icons/" + icons[i], place.X, place.Y, 22).Owner.LocalScale = new Vector3(0.72f);
        }
        Label("Волшебный вечер · Magic evening", middle + new Vector2(0, 28), 17, false);
        Picture("ui/bar", middle.X, middle.Y - 15, 21, new Vector2(320, 36));
        Picture("ui/bar-amber", middle.X - 56, middle.Y - 15, 22, new Vector2(200, 28));
        Picture("ui/toggle-on", middle.X - 80, middle.Y - 75, 21);
        Picture("ui/toggle-off", middle.X + 80, middle.Y - 75, 21);
        Picture("ui/button-green", middle.X - 40, middle.Y - 165, 21, new Vector2(220, 90));
        Label("Play", middle + new Vector2(-40, -160), 34, true);
        Picture("ui/round-amber", middle.X + 130, middle.Y - 165, 21);
        Picture("icons/settings", middle.X + 130, middle.Y - 162, 22);
        Picture("ui/round-red", middle.X + 190, middle.Y + 225, 23).Owner.LocalScale = new Vector3(0.7f);
        Picture("icons/close", middle.X + 190, middle.Y + 227, 24).Owner.LocalScale = new Vector3(0.7f);
    }

    private static SpriteRenderer Picture(string name, float x, float y, int order, Vector2? size = null)
    {
        var picture = new SceneObject(name) { LocalPosition = new Vector3(x, y, 0) }.Add<SpriteRenderer>();
        (picture.Sprite, picture.Order) = (Assets.Get<Sprite>(name) ?? throw new InvalidOperationException($"There is no picture {name}."), order);
        picture.Size = size;
        return picture;
    }

    private static void Label(string value, Vector2 place, float size, bool onPicture)
    {
        var text = new SceneObject(value) { LocalPosition = new Vector3(place, 0) }.Add<Text>();
        (text.Value, text.Size, text.Order) = (value, size, 30);
        text.Font = Assets.Get<Font>(onPicture ? "fonts/bold" : "fonts/regular");
        text.Color = Color.Parse(onPicture ? "#ffffff" : "#5a3418");
        if (onPicture)
            (text.Outline, text.OutlineColor) = (0.09f, Color.Parse("#3a1a2e"));
    }
}
