using Mirel.Debuggers;

namespace ReporterConsole;

/// <summary>The console's icons and backgrounds.</summary>
public sealed class Images
{
    private const string Folder = "editor/console/";

    public GuiContent Clear { get; } = Icon("clear", "Clear");

    public GuiContent Collapse { get; } = Icon("collapse", "Equal messages in one row");

    public GuiContent Ninja { get; } = Icon("ninja", "Go on with the game below");

    public GuiContent ClearOnNewScene { get; } = Icon("clear-scene", "Clear with each new scene");

    public GuiContent ShowTime { get; } = Icon("time", "Seconds since the start");

    public GuiContent ShowScene { get; } = Icon("scene", "Scene");

    public GuiContent User { get; } = Icon("user", "");

    public GuiContent ShowMemory { get; } = Icon("memory", "Memory in megabytes");

    public GuiContent Software { get; } = Icon("software", "");

    public GuiContent Date { get; } = Icon("date", "");

    public GuiContent ShowFps { get; } = Icon("frames", "Frames in a second");

    public GuiContent Info { get; } = new("", Assets.Get<Sprite>("icons/info"), "Settings, and what runs here");

    public GuiContent Search { get; } = new("", Assets.Get<Sprite>("icons/search"), "Search");

    public GuiContent Close { get; } = new("", Assets.Get<Sprite>("icons/close"), "Close");

    public GuiContent BuildFrom { get; } = Icon("build", "");

    public GuiContent SystemInfo { get; } = Icon("system", "");

    public GuiContent GraphicsInfo { get; } = Icon("graphics", "");

    public GuiContent Back { get; } = new("", Assets.Get<Sprite>("icons/back"), "Back");

    public GuiContent LogInfo { get; } = Icon("log-info", "");

    public GuiContent LogWarning { get; } = Icon("log-warning", "");

    public GuiContent LogError { get; } = Icon("log-error", "");

    public Sprite? BarImage { get; } = Picture("bar");

    public Sprite? ButtonActiveImage { get; } = Picture("active");

    public Sprite? EvenLogImage { get; } = Picture("even");

    public Sprite? OddLogImage { get; } = Picture("odd");

    public Sprite? SelectedImage { get; } = Picture("selected");

    public GuiContent GetContent(LogEntry entry) => entry.IsError ? LogError : entry.LogType == LogKind.Warning ? LogWarning : LogInfo;

    private static GuiContent Icon(string name, string tooltip) => new("", Picture(name), tooltip);

    private static Sprite? Picture(string name) => Assets.Get<Sprite>(Folder + name);
}

/// <summary>All styles of the console, for one size of its unit.</summary>
public sealed class ReporterStyles
{
    public ReporterStyles(Images images, float size)
    {
        Size = size;
        float font = (int)(size * 0.5f), gap = (int)(size * 0.2f);
        var padding = new Border(gap, gap, gap, gap);
        None = Style();
        None.Align = TextAlign.Center;
        Label = Style();
        LowerLeft = Style();
        (LowerLeft.IsBold, LowerLeft.Vertical, LowerLeft.TextColor) = (true, TextVertical.Bottom, Color.Parse("#FFE9A8"));
        (LowerLeft.Outline, LowerLeft.OutlineColor, LowerLeft.Padding) = (0.12f, DevSkin.Ground, new Border(4, 0, 0, 0));
        Bar = Style(images.BarImage);
        (Bar.PressedPicture, Bar.Align, Bar.Margin, Bar.Padding, Bar.IconSize) = (images.ButtonActiveImage, TextAlign.Center, 1, padding, size * 0.75f);
        ButtonActive = Style(images.ButtonActiveImage);
        (ButtonActive.Align, ButtonActive.Margin, ButtonActive.Padding, ButtonActive.IconSize) = (TextAlign.Center, 1, padding, size * 0.75f);
        Count = Style(images.BarImage);
        (Count.Align, Count.Height, Count.Width) = (TextAlign.Center, size, size * 1.5f);
        Back = Style(images.EvenLogImage);
        EvenLog = Style(images.EvenLogImage);
        OddLog = Style(images.OddLogImage);
        SelectedLog = Style(images.SelectedImage);
        EvenLog.Height = OddLog.Height = SelectedLog.Height = size;
        LogButton = Style();
        (LogButton.Padding, LogButton.Height) = (new Border(gap, 0, gap, 0), size);
        SelectedLogFont = LogButton.Copy();
        Icon = Style();
        (Icon.Width, Icon.Height, Icon.Padding) = (size, size, new Border(gap, gap, gap, gap));
        StackLabel = Style();
        (StackLabel.Wraps, StackLabel.Vertical, StackLabel.Padding) = (true, TextVertical.Top, new Border(gap * 2, gap, gap, gap));
        Search = DevSkin.Current.Field.Copy();
        (Search.FontSize, Search.Align, Search.Margin) = (font, TextAlign.Center, 4);
        SliderBack = Style(images.BarImage);
        SliderBack.Height = size;
        SliderThumb = Style(images.SelectedImage);
        SliderThumb.Width = size;
        ScrollBar = new GuiStyle { Fill = DevSkin.Ground, Width = 2 * size };
        ScrollThumb = Style(images.ButtonActiveImage);
        HiddenBar = new GuiStyle { Width = 0 };

        GuiStyle Style(Sprite? picture = null) => new() { FontSize = font, Picture = picture, TextColor = DevSkin.TextColor };
    }

    public float Size { get; }

    public GuiSize ToolbarButton => new(2 * Size - 2, 2 * Size - 2);

    public GuiStyle None { get; }

    public GuiStyle Label { get; }

    /// <summary>Values over buttons.</summary>
    public GuiStyle LowerLeft { get; }

    public GuiStyle Bar { get; }

    public GuiStyle ButtonActive { get; }

    public GuiStyle Count { get; }

    public GuiStyle Back { get; }

    public GuiStyle EvenLog { get; }

    public GuiStyle OddLog { get; }

    public GuiStyle SelectedLog { get; }

    public GuiStyle LogButton { get; }

    public GuiStyle SelectedLogFont { get; }

    public GuiStyle Icon { get; }

    public GuiStyle StackLabel { get; }

    public GuiStyle Search { get; }

    public GuiStyle SliderBack { get; }

    public GuiStyle SliderThumb { get; }

    public GuiStyle ScrollBar { get; }

    public GuiStyle ScrollThumb { get; }

    public GuiStyle HiddenBar { get; }
}
