using System.Numerics;

namespace EngineTests;

public sealed class GuiTests : IDisposable
{
    private static readonly GuiStyle Plain = new() { Fill = Color.Black };

    private readonly Game _game = new();
    private readonly List<string> _seen = [];

    public GuiTests() => Screen.Resize(400, 300);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Rows_and_columns_share_their_room()
    {
        var rooms = new Dictionary<string, Rect>();
        Show(gui =>
        {
            using (gui.Area(new Rect(100, 50, 200, 100), new GuiStyle { Padding = new Border(10, 10, 10, 10) }))
            {
                using (gui.Row())
                {
                    Note(gui, "fixed", new GuiSize(30, 20));
                    gui.FlexibleSpace();
                    Note(gui, "end", new GuiSize(40, 10));
                }
                using (gui.Row())
                {
                    Note(gui, "half", new GuiSize(Height: 10, Stretch: true));
                    Note(gui, "other half", new GuiSize(Height: 10, Stretch: true));
                }
                Note(gui, "whole", new GuiSize(Height: 10));
            }
        });
        Assert.Equal(new Rect(110, 60, 30, 20), rooms["fixed"]);
        Assert.Equal(new Rect(250, 60, 40, 10), rooms["end"]);
        Assert.Equal(new Rect(110, 80, 90, 10), rooms["half"]);
        Assert.Equal(new Rect(200, 80, 90, 10), rooms["other half"]);
        Assert.Equal(new Rect(110, 90, 180, 10), rooms["whole"]);

        void Note(Gui gui, string name, GuiSize size)
        {
            gui.Label("", Plain, size);
            rooms[name] = gui.Last;
        }
    }

    [Fact]
    public void A_click_reaches_only_what_is_in_front()
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        var behind = new SceneObject("Behind", canvas);
        behind.Add<Image>();
        behind.Area!.Size = new Vector2(900);
        behind.Add<Engine.Button>().Click.Add(() => _seen.Add("game"));
        var back = Show(gui => Button(gui, "back", new Rect(0, 0, 100, 100)));
        var front = Show(gui =>
        {
            using (gui.Area(new Rect(50, 0, 100, 100), Plain))
                Button(gui, "front", new Rect(60, 10, 30, 30));
        });
        Tap(20, 20);
        Tap(125, 25);
        // The background of the panel in front covers half of the button behind it.
        Tap(70, 60);
        Tap(200, 200);
        Assert.Equal("back, front, game", Seen());

        Input.Press(new Vector2(125, 275));
        _game.Step();
        (front.Enabled, back.Enabled) = (false, false);
        Input.Release(new Vector2(125, 275));
        _game.Step();
        back.Enabled = true;
        _game.Step();
        Tap(70, 60);
        Tap(125, 25);
        Assert.Equal("back, game", Seen());
        back.Owner.Destroy();
        _game.Step();
        Tap(20, 20);
        Assert.Equal("game", Seen());
        Assert.False(_game.Scenes.Find("Developers' tools")!.Active);
    }

    [Fact]
    public void A_press_that_leaves_or_drags_is_no_click()
    {
        float slider = 0.5f;
        var window = new Rect(200, 100, 100, 100);
        Show(gui =>
        {
            Button(gui, "button", new Rect(0, 0, 100, 100));
            using (gui.Area(new Rect(0, 200, 110, 20)))
                slider = gui.Slider(slider, 0, 10, Plain, new GuiStyle { Width = 10 }, new GuiSize(Height: 20));
            using (gui.Area(window, Plain))
                Button(gui, "inside", new Rect(0, 0, 20, 20));
            window = gui.DragHandle(window);
        });
        Drag(50, 50, 150, 50);
        Drag(20, 50, 70, 50);
        Assert.Equal("", Seen());
        Drag(5, 210, 75, 210);
        Assert.Equal(7, slider, 0.001f);
        Drag(250, 150, 240, 130);
        Assert.Equal(new Rect(190, 80, 100, 100), window);
        Tap(195, 85);
        Assert.Equal("inside", Seen());
    }

    [Fact]
    public void A_view_scrolls_no_further_than_its_end()
    {
        var position = Vector2.Zero;
        int drawn = 0;
        Show(gui =>
        {
            using (gui.Area(new Rect(0, 0, 100, 100)))
            using (gui.Scroll(ref position, new GuiStyle { Width = 10 }, Plain))
            {
                for (int i = 0; i < 10; i++)
                {
                    if (gui.Button("", Plain, new GuiSize(Height: 30)))
                        _seen.Add($"{i}");
                }
                drawn = (int)gui.Last.Width;
            }
        });
        Assert.Equal(90, drawn);
        Input.Hover(new Vector2(50, 250));
        _game.Step();
        Input.Turn(new Vector2(0, -1));
        _game.Step();
        Assert.Equal(60, position.Y);
        Tap(50, 5);
        Drag(95, 30, 95, 99);
        Assert.Equal(200, position.Y);
        Tap(50, 95);
        // What is scrolled out of the view can't be touched where it would lie.
        Tap(50, 130);
        Assert.Equal("2, 9", Seen());
    }

    [Fact]
    public void Writing_goes_to_the_field_that_was_touched()
    {
        string first = "one", second = "";
        Show(gui =>
        {
            using (gui.Area(new Rect(0, 0, 100, 60)))
            {
                first = gui.TextField(first, Plain, new GuiSize(Height: 30));
                second = gui.TextField(second, Plain, new GuiSize(Height: 30));
            }
        });
        Tap(50, 45);
        Write("two");
        Tap(50, 15);
        Write("1");
        Input.Press(Key.Enter);
        _game.Step();
        Write("nowhere");
        Assert.Equal(("1", "two", false), (first, second, Input.TakesText));
        Tap(50, 45);
        Assert.True(Input.TakesText);
        Tap(300, 200);
        Assert.False(Input.TakesText);
    }

    private GuiPanel Show(Action<Gui> draw)
    {
        var panel = new SceneObject("Panel").Add<Sheet>();
        panel.Parts = draw;
        _game.Step();
        return panel;
    }

    private void Button(Gui gui, string name, Rect room)
    {
        using (gui.Area(room))
        {
            if (gui.Button("", Plain, new GuiSize(room.Width, room.Height)))
                _seen.Add(name);
        }
    }

    private void Write(string text)
    {
        Input.Write(text);
        _game.Step();
    }

    private void Tap(float x, float y) => Drag(x, y, x, y);

    private void Drag(float x, float y, float toX, float toY)
    {
        Input.Press(new Vector2(x, 300 - y));
        _game.Step();
        Input.Hover(new Vector2(toX, 300 - toY));
        _game.Step();
        Input.Release(new Vector2(toX, 300 - toY));
        _game.Step();
    }

    private string Seen()
    {
        string seen = string.Join(", ", _seen);
        _seen.Clear();
        return seen;
    }

    private sealed class Sheet : GuiPanel
    {
        public Action<Gui>? Parts { get; set; }

        protected override void Draw(Gui gui) => Parts?.Invoke(gui);
    }
}
