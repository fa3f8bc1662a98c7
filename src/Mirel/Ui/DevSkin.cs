/*
 * Builds the GUI styles for the developers' tools and hands them out through one cached instance.
 * Callers go through Current, which runs the private constructor when there is no skin yet or the
 * game has changed, and then read ready styles from it. Row stands apart and makes a new style at
 * each call. Scale does not depend on the cache: it is worked out from the screen at each read, so
 * 1920 by 1080 gives 1.5, while 640 by 360 comes to 0.5 and is held at 0.6.
 */
namespace Mirel.Debuggers;

/// <summary>How developers' tools look: dark, calm, and nothing like the game.</summary>
public sealed class DevSkin
{
    /// <summary>
    /// These colours are set before the constructor can run, which reads several of them, and they
    /// stay when the skin is rebuilt.
    /// </summary>
    public static readonly Color Ground = Color.Parse("#1A182D");
    public static readonly Color Line = Color.Parse("#3C375A");
    public static readonly Color Gold = Color.Parse("#FFC63A");
    public static readonly Color TextColor = Color.Parse("#EFECFA");
    public static readonly Color QuietColor = Color.Parse("#ABA5CA");

    private static DevSkin? _current;
    /// <summary>
    /// The game that _current was built under; the two are only assigned together.
    /// </summary>
    private static Game? _game;

    private DevSkin()
    {
        var (box, ring) = (Assets.Get<Sprite>("editor/ui/box"), Assets.Get<Sprite>("editor/ui/ring"));
        Panel = new GuiStyle { Picture = box, Fill = Color.Parse("#25223CF5"), Padding = new Border(10, 10, 10, 10), TextColor = TextColor };
        Text = new GuiStyle { TextColor = TextColor };
        Rich = new GuiStyle { TextColor = TextColor, IsRich = true };
        Paragraph = new GuiStyle { TextColor = TextColor, Wraps = true, Vertical = TextVertical.Top };
        Title = new GuiStyle { TextColor = TextColor, FontSize = 15, IsBold = true, Padding = new Border(4, 0, 4, 0) };
        Cross = Assets.Get<Sprite>("icons/close");
        // Copied once Paragraph is complete, so wrapping and top alignment carry over.
        RichParagraph = Paragraph.Copy();
        RichParagraph.IsRich = true;
        Heading = new GuiStyle { TextColor = QuietColor, FontSize = 12 };
        Button = new GuiStyle { Picture = box, Fill = Color.Parse("#34304F"), TextColor = TextColor, Align = TextAlign.Center, Margin = 2, Padding = new Border(6, 0, 6, 0) };
        // Picture, margin and padding stay those of Button, so an entry keeps its spacing when it
        // becomes the chosen one.
        Chosen = Button.Copy();
        (Chosen.Fill, Chosen.Frame, Chosen.FrameColor) = (Color.Parse("#575084"), ring, Gold);
        Tool = Button.Copy();
        Tool.Padding = new Border(3, 3, 3, 3);
        // Has to follow the change of padding above, or the tool in hand would get the wider sides
        // of Button.
        ToolInHand = Tool.Copy();
        (ToolInHand.Fill, ToolInHand.Frame, ToolInHand.FrameColor) = (Color.Parse("#C8402E"), ring, Gold);
        GoOn = Button.Copy();
        (GoOn.Fill, GoOn.IsBold) = (Color.Parse("#358A2E"), true);
        Field = new GuiStyle
        {
            Picture = box,
            Fill = Color.Parse("#171529"),
            Frame = ring,
            FrameColor = Line,
            WritingColor = Color.Parse("#7CC4FF"),
            TextColor = TextColor,
            Margin = 2,
            Padding = new Border(8, 4, 8, 4),
        };
        // Keeps the frame, colours and padding of Field, which must be finished first.
        Area = Field.Copy();
        (Area.Wraps, Area.Vertical) = (true, TextVertical.Top);
        // The fills of Bar and Thumb repeat the values in Field and Chosen; change them together
        // to keep them matching.
        Bar = new GuiStyle { Fill = Color.Parse("#171529"), Width = 8 };
        Thumb = new GuiStyle { Picture = box, Fill = Color.Parse("#575084") };
    }

    public static DevSkin Current
    {
        get
        {
            // The null check matters even when the games are equal: before the first build _game
            // is null, and so may Game.Current be. The skin is built before either field is
            // assigned, so a constructor that throws leaves both as they were.
            if (_current is null || _game != Game.Current)
                (_current, _game) = (new DevSkin(), Game.Current);
            return _current;
        }
    }

    /// <summary>Windows keep their size until even the smallest screen that the game allows would be too small for them.</summary>
    public static float Scale => Math.Max(0.6f, Math.Min(Screen.Width / 1280f, Screen.Height / 720f));

    public GuiStyle Panel { get; }

    public GuiStyle Text { get; }

    /// <summary>Tags are followed.</summary>
    public GuiStyle Rich { get; }

    public GuiStyle Paragraph { get; }

    public GuiStyle RichParagraph { get; }

    public GuiStyle Title { get; }

    /// <summary>
    /// May be null, so check it before drawing.
    /// </summary>
    public Sprite? Cross { get; }

    public GuiStyle Heading { get; }

    public GuiStyle Button { get; }

    /// <summary>The one of several, or a switch that is on.</summary>
    public GuiStyle Chosen { get; }

    /// <summary>A small button with a picture.</summary>
    public GuiStyle Tool { get; }

    public GuiStyle ToolInHand { get; }

    public GuiStyle GoOn { get; }

    public GuiStyle Field { get; }

    /// <summary>A field for several lines.</summary>
    public GuiStyle Area { get; }

    public GuiStyle Bar { get; }

    public GuiStyle Thumb { get; }

    /// <summary>One line of a list that can be pressed.</summary>
    public GuiStyle Row(Color text, Color? fill = null) => new() { TextColor = text, Fill = fill, Padding = new Border(4, 0, 4, 0) };
}
