/*
 * Shows icon loading, flying items and a long list working together. Fill paints the pictures into
 * the data folder and a local server's folder, starts that server and adds the page. OnStart fills
 * the sixty slots and makes the page the source of the number list; both kinds of slot get their
 * picture and tap handler from ShowIcon. A tap calls Send, whose flights stay in _flights until
 * Count removes them on landing, while OnFrame keeps their ends on the gift and lets the shown
 * number run after _collected.
 */
using System.Numerics;
using Mirel.Config;
using Mirel.Content;
using UI;
using UI.Drop;

namespace Gallery;

/// <summary>
/// Sixty icons: two rows of the game's own, one and a half from the disk, the rest from a slow server, which lacks the last one.
/// A tap sends a handful to the counter, also while the game's time stands still and while the window changes its size. On the
/// right a thousand numbered ones: however fast they are scrolled, each slot shows its own number.
/// </summary>
internal sealed class FlightsPage : Component, IListSource
{
    private const int Port = 8094;
    private const int ServerDelay = 1500;
    /// <summary>
    /// Own and OnDisk are upper bounds in one numbering: 0 to 19 are the game's own icons, 20 to 34
    /// lie on the disk, 35 to 58 on the server, and 59 is painted nowhere.
    /// </summary>
    private const int Own = 20;
    private const int OnDisk = 35;
    private const int Icons = 60;
    private const int Numbers = 1000;
    private const int PerRow = 3;
    private const int Handful = 6;

    private readonly List<FlyingItemConfig> _flights = [];
    private Text _number = null!;
    private SceneObject _gift = null!;
    private ListCell _row = null!;
    /// <summary>
    /// A float, because it nears _collected by fractions; only the text is rounded.
    /// </summary>
    private float _shown;
    private int _collected;

    private Vector2 Aim => _gift.Position.AsVector2();

    public static void Fill(Game game)
    {
        PageFolder.Use("flights");
        string content = Path.Combine(Storage.Root, "server");
        LocalServer.StartServices(LocalServer.Address(Port));
        game.Step();
        // Painted before the server starts and before the page asks for icons, so that only number
        // 59 is lacking.
        PaintPictures(Path.Combine(Storage.DataFolder, "icons"), Path.Combine(content, "icons"));
        var server = LocalServer.Start(content, Port, ServerDelay);
        // The server stops before the folder is cleared, so that it doesn't answer from files that
        // are just going away.
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            LocalServer.Stop(server);
            PageFolder.Clear();
        };
        LocalServer.GoOnline();
        TokenLibObject.ICONS_URL = LocalServer.Address(Port) + "icons/";
        game.Scenes.Keep(Assets.Get<SceneObject>("interface")!.Copy());
        Assets.Get<SceneObject>("gallery/flights")!.Copy().Add<FlightsPage>();
    }

    /// <summary>
    /// Rounds up: (1000 + 3 - 1) / 3 = 334 rows, the last of which holds number 999 alone.
    /// </summary>
    public int GetNumberOfCells(ListView list) => (Numbers + PerRow - 1) / PerRow;

    public float GetCellViewSize(ListView list, int dataIndex) => 76;

    public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
    {
        var cell = list.TakeCell(_row);
        var slots = cell.Owner.Find("Icons")!.Children;
        for (int i = 0; i < PerRow; i++)
        {
            int number = dataIndex * PerRow + i;
            // The cell may have served another row before, so Active is set both ways. Row 333
            // shows 999 and hides the slots for 1000 and 1001.
            slots[i].Active = number < Numbers;
            if (slots[i].Active)
                ShowIcon(slots[i], new TokenLibObject($"{number}", "number"));
        }
        return cell;
    }

    protected override void OnStart()
    {
        _number = Owner.Find("Number")!.Get<Text>()!;
        _gift = Owner.Find("Gift")!;
        Owner.Find("Stop")!.Get<Toggle>()!.Changed.Add(static isStopped => Time.Scale = isStopped ? 0 : 1);
        for (int i = 0; i < Icons; i++)
            ShowIcon(Assets.Get<SceneObject>("gallery/slot")!.Copy(Owner.Find("Icons")), Icon(i));
        // Must be set before Source below, because GetCellView hands this template to TakeCell.
        _row = Assets.Get<SceneObject>("gallery/numbers")!.GetOrAdd<ListCell>();
        Owner.Find("Numbers")!.Get<ListView>()!.Source = this;
        if (CommandLine.Has("--fly"))
            StartRoutine(SendSome());
    }

    protected override void OnFrame()
    {
        // The window may have another size now.
        foreach (var flight in _flights)
            flight.WayPoints![^1] = Aim;
        // Goes a share of the remaining way in each frame: at 1/60 s it is 8/60, so from 0 towards
        // 60 the first step gives 8. Math.Min keeps a frame longer than 1/8 s from overshooting.
        // Real time lets the number run on while Time.Scale is 0.
        _shown += (_collected - _shown) * Math.Min(1, Time.RealDelta * 8);
        _number.Value = $"{_shown:0}";
    }

    /// <summary>
    /// The second argument agrees with the subfolder PaintPictures writes to: number 20 belongs to
    /// icon/20.png, while the list's number 20 belongs to number/20.png.
    /// </summary>
    private static TokenLibObject Icon(int number) => number < Own ? new TokenLibObject(OwnNames()[number], "") : new TokenLibObject($"{number}", "icon");

    private void ShowIcon(SceneObject slot, TokenLibObject token)
    {
        ImageLoader.Instance.SetSpriteToImage(slot.Find("Icon")!.Get<Image>(), token);
        var click = slot.Get<Button>()!.Click;
        // A slot of the list comes here again with another number; without Clear a tap would also
        // send the icons it showed earlier.
        click.Clear();
        // The position is read at the tap, so the flight starts where the slot has been scrolled
        // to by then.
        click.Add(() => Send(slot.Position.AsVector2(), token));
    }

    private void Send(Vector2 from, TokenLibObject token)
    {
        for (int i = 0; i < Handful; i++)
        {
            // The upper bounds are exclusive: x shifts by -160 to 39 and y by -160 to -61, which
            // spreads the handful over different curves.
            var bend = new Vector2(Random.Shared.Next(-160, 40), Random.Shared.Next(-160, -60));
            var flight = new FlyingItemConfig
            {
                ImageToken = token,
                FlyStartDelay = i * 0.07f,
                StartImageSize = new Vector2(44),
                EndImageSize = new Vector2(34),
                ScaleAnimationUsed = true,
                RotationAnimationUsed = true,
                WayPoints = [from, from + bend, Aim],
            };
            // Entered before Create, so that the flight is in the list whenever the callback
            // comes.
            _flights.Add(flight);
            FlyingItem.Create(flight, () => Count(flight));
        }
    }

    /// <summary>
    /// Each landing adds 10, so a full handful brings 6 * 10 = 60.
    /// </summary>
    private void Count(FlyingItemConfig flight)
    {
        _flights.Remove(flight);
        _collected += 10;
        _gift.Get<UIScaleBounce>()!.Impulse();
    }

    private IEnumerator<Wait> SendSome()
    {
        yield return Wait.RealSeconds(0.5f);
        for (int i = 0; i < 4; i++)
        {
            // Presses slots 1, 6, 11 and 16, which all show the game's own icons and don't wait
            // for the server.
            Owner.Find("Icons")!.Children[i * 5 + 1].Get<Button>()!.Press();
            yield return Wait.RealSeconds(0.2f);
        }
    }

    /// <summary>
    /// Icon indexes this with 0 to Own - 1, so it needs at least Own names.
    /// </summary>
    private static string[] OwnNames() =>
    [
        "coin", "crystal", "energy", "life", "exp", "gift", "chest", "key", "star", "trophy",
        "clock", "map", "bag", "mail", "lock", "home", "friends", "moves", "music", "sound",
    ];

    /// <summary>
    /// The six gems must stay in front, because the numbered pictures choose among the first six
    /// only.
    /// </summary>
    private static string[] Motifs() =>
    [
        "gem-water", "gem-nature", "gem-air", "gem-earth", "gem-fire", "gem-love",
        "bomb", "rocket-row", "frog", "rainbow", "book", "coffer", "coin", "gate-key", "bottle-bomb-3", "bottle-frog-3", "cauldron",
    ];

    /// <summary>Draws the pictures of the disk and of the server with the game's own pens.</summary>
    private static void PaintPictures(string disk, string server)
    {
        // Stands far from the origin and is disabled, so it draws only when Render is called. A
        // half height of 36 over 72 pixels makes one unit one pixel, which leaves a margin of 4
        // around the motif of 64.
        var camera = new SceneObject("Painter") { LocalPosition = new Vector3(5000, 0, 0) }.Add<Camera>();
        (camera.Target, camera.HalfHeight, camera.Background, camera.Enabled) = (new RenderImage(72, 72), 36, Color.Clear, false);
        var picture = new SceneObject("Picture") { LocalPosition = new Vector3(5000, 0, 0) }.Add<SpriteRenderer>();
        var label = new SceneObject("Label") { LocalPosition = new Vector3(5000, -2, 0) }.Add<Text>();
        (label.Font, label.Size, label.Outline, label.OutlineColor, label.Order) = (Assets.Get<Font>("fonts/bold"), 26, 0.14f, Color.Parse("#3a1a2e"), 1);
        Sprite[] motifs = [.. Motifs().Select(static name => Assets.Get<Sprite>($"match3/{name}")!)];
        // Steps of 7 through 17 motifs meet each one before any comes again: 20 gives 140 % 17 =
        // 4, 21 gives 11. The bound Icons - 1 leaves out the last icon.
        for (int i = Own; i < Icons - 1; i++)
            Paint(motifs[i * 7 % motifs.Length], "", i < OnDisk ? disk : server, $"icon/{i}");
        // With three numbers in a row, i % 3 == 0 is the first slot of each row: it comes from the
        // disk, the other two from the server.
        for (int i = 0; i < Numbers; i++)
            Paint(motifs[i % 6], $"{i}", i % 3 == 0 ? disk : server, $"number/{i}");
        camera.Owner.Destroy();
        picture.Owner.Destroy();
        label.Owner.Destroy();

        void Paint(Sprite motif, string text, string folder, string name)
        {
            (picture.Sprite, picture.Size, label.Value) = (motif, new Vector2(64), text);
            camera.Render();
            string file = Path.Combine(folder, name + ".png");
            // The name carries a subfolder, as in "icon/20", so the directory is taken from the
            // whole path and not from the folder given.
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file, Png.Encode(camera.Target!.ReadPixels(), 72, 72));
        }
    }
}
