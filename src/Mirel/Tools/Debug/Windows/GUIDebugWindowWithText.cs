/*
 * Draws the texts of an IDebugTextData source in a draggable window, with Close and Collapse
 * buttons next to it. Open gets a panel by name and hands it the source through SetTextData;
 * without a source the window stays empty. Draw asks the source for its texts on every pass, so
 * the window keeps no copy of them. What lasts between passes is the window's position, the scroll
 * offset, the styles and the folded state in _open, which DrawTexts and CollapseAll share.
 */
namespace Mirel.Debuggers;

/// <summary>Titled texts that stay up to date, in a window that can be moved. Each text can be folded.</summary>
public sealed class GUIDebugWindowWithText : GuiPanel
{
    /// <summary>Of the buttons: a PNG of 8 × 8 pixels.</summary>
    private const string BACK = "iVBORw0KGgoAAAANSUhEUgAAAAgAAAAICAYAAADED76LAAAABmJLR0QA/wD/AP+gvaeTAAAAsklEQVQYlWXJsQ2CQBQG4P89D0g8kyMxlo5CwRK0WOgKxhW0ZAGsdQhNGIPSUgtI5EXxcmdlovK1HxVFHfFTdkyUKxUaALC2b73z+5moteKn7K63y/JUHcYiLQBAa2PSJFv56dwzE+XfCQBd1+JcHcdEtGClQvOdH/euQaDCmAfzh63tW63NICY6xsv2DXvn92mSyUTHP5kmmcC5koqijkYP2YIpD1QYA8DL9g2cK2cSbN46jUxpMhfqjAAAAABJRU5ErkJggg==";

    private const float WidthThatFontsAreFor = 1024;
    private const float ButtonGap = 8;

    /// <summary>
    /// Folded state by position in the source's list, not by title: if the source reorders its
    /// texts, the state stays with the position. It grows as texts are drawn and does not shrink.
    /// </summary>
    private readonly List<bool> _open = [];
    private IDebugTextData? _textData;
    private Vector2 _scrollPosition;
    private Styles? _styles;

    [Authored]
    public int FontSize { get; set; } = 19;

    [Authored]
    public float ButtonWidth { get; set; } = 150;

    [Authored]
    public float ButtonHeight { get; set; } = 60;

    [Authored]
    private int _widthPercentOfScreen = 70;

    [Authored]
    private int _heightPercentOfScreen = 60;

    public Rect WindowRect { get; private set; }

    public static void Open(string name, IDebugTextData source) =>
        Game.Current.Scenes.Keep<GUIDebugWindowWithText>(name).SetTextData(source);

    public void SetTextData(IDebugTextData source) => _textData = source;

    public void CloseWindow() => Owner.Destroy();

    public void CollapseAll()
    {
        for (int i = 0; i < _open.Count; i++)
            _open[i] = false;
    }

    protected override void Draw(Gui gui)
    {
        // Scales the font with the screen: at a width of 1920 the default 19 becomes 1920 / 1024 ×
        // 19 = 35.6, cut to 35.
        int fontSize = (int)(Screen.Width / WidthThatFontsAreFor * FontSize);
        // Also true on the first pass, when _styles is null. Building styles decodes the button
        // picture, so it happens only when the font size changes; a new ButtonHeight reaches the
        // scroll bar only then, too.
        if (_styles?.Text.FontSize != fontSize)
            _styles = new Styles(fontSize, ButtonHeight);
        // The size is set anew on each pass, so only the position set by dragging lasts.
        WindowRect = WindowRect with { Width = Screen.Width * _widthPercentOfScreen / 100f, Height = Screen.Height * _heightPercentOfScreen / 100 };
        using (gui.Area(WindowRect, _styles.Window))
        using (gui.Scroll(ref _scrollPosition, _styles.Bar, _styles.Thumb))
            DrawTexts(gui, _styles);
        WindowRect = gui.DragHandle(WindowRect);
        // Taken after DragHandle, so that the buttons follow the window within the same pass.
        var below = new Rect(WindowRect.X, WindowRect.Top, ButtonWidth, ButtonHeight);
        if (gui.Button(below, new GuiContent("Close", Tooltip: "Close Window"), _styles.Button))
            CloseWindow();
        if (gui.Button(below with { X = below.X + ButtonWidth }, "Collapse", _styles.Button))
            CollapseAll();
    }

    private void DrawTexts(Gui gui, Styles styles)
    {
        var texts = _textData?.GetData() ?? [];
        for (int i = 0; i < texts.Count; i++)
        {
            // New ones start open.
            if (_open.Count == i)
                _open.Add(true);
            var (title, text) = texts[i];
            // A single text gets a plain title without a toggle and is shown whatever _open says,
            // so CollapseAll does not hide it.
            if (texts.Count == 1)
                gui.Label(title, styles.Text);
            else
                _open[i] = gui.Toggle(_open[i], (_open[i] ? "− " : "+ ") + title, styles.Title, styles.Title);
            if (_open[i] || texts.Count == 1)
                gui.Label(text, styles.Text);
        }
        gui.Space(ButtonGap);
    }

    private sealed class Styles
    {
        private static readonly Color Yellow = Color.Parse("#FFF04A");

        public Styles(int fontSize, float barWidth)
        {
            Window = new GuiStyle { Fill = DevSkin.Ground.WithAlpha(0.95f), Padding = new Border(8, 8, 0, 8) };
            Text = new GuiStyle { FontSize = fontSize, Wraps = true, IsRich = true, TextColor = Yellow, Vertical = TextVertical.Top };
            Title = new GuiStyle { FontSize = fontSize, IsBold = true, IsRich = true, TextColor = Yellow, Padding = new Border(4, 4, 4, 4) };
            // Borders of 3 on both sides leave 8 − 3 − 3 = 2 pixels for the middle of the picture.
            var back = new Sprite(Texture.FromFile(Convert.FromBase64String(BACK))) { Border = new Border(3, 3, 3, 3) };
            Button = new GuiStyle { FontSize = fontSize, Picture = back, Padding = new Border(8, 8, 8, 8), Align = TextAlign.Center };
            Bar = new GuiStyle { Fill = DevSkin.Ground, Width = barWidth };
            Thumb = new GuiStyle { Fill = DevSkin.Line };
        }

        public GuiStyle Window { get; }

        public GuiStyle Text { get; }

        public GuiStyle Title { get; }

        public GuiStyle Button { get; }

        public GuiStyle Bar { get; }

        public GuiStyle Thumb { get; }
    }
}
