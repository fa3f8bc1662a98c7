namespace Engine;

/// <summary>How a part of a developers' tool looks. Lengths are units of its panel: pixels, as long as the panel has no scale.</summary>
public sealed class GuiStyle
{
    /// <summary>Null for the game's usual one.</summary>
    public Font? Font { get; set; }

    public bool IsBold { get; set; }

    public float FontSize { get; set; } = 13;

    public Color TextColor { get; set; } = Color.White;

    /// <summary>In em.</summary>
    public float Outline { get; set; }

    public Color OutlineColor { get; set; } = Color.Black;

    /// <summary>Null for a plain rectangle in the colour of <see cref="Fill"/>.</summary>
    public Sprite? Picture { get; set; }

    /// <summary>While it is held down; null for a darker <see cref="Picture"/>.</summary>
    public Sprite? PressedPicture { get; set; }

    /// <summary>Multiplies the picture.</summary>
    public Color? Fill { get; set; }

    /// <summary>Lies over the picture.</summary>
    public Sprite? Frame { get; set; }

    public Color FrameColor { get; set; } = Color.White;

    /// <summary>Of the frame of a field that is being written in.</summary>
    public Color WritingColor { get; set; } = new(0.49f, 0.77f, 1);

    public Border Padding { get; set; }

    /// <summary>Free room at every side, between neighbours.</summary>
    public float Margin { get; set; }

    public float? Width { get; set; }

    public float? Height { get; set; }

    public TextAlign Align { get; set; }

    public TextVertical Vertical { get; set; } = TextVertical.Middle;

    /// <summary>Long lines are broken.</summary>
    public bool Wraps { get; set; }

    /// <summary>Tags are followed, not shown.</summary>
    public bool IsRich { get; set; }

    /// <summary>Height of icons that have a text beside them; 0 for that of the text.</summary>
    public float IconSize { get; set; }

    internal bool HasBackground => Picture is not null || Fill is not null;

    internal TextStyle TextStyle(float width) =>
        new((IsBold ? (Font ?? Font.Default)?.Bold : null) ?? Font ?? Font.Default!, FontSize, width, IsRich: IsRich);

    public GuiStyle Copy() => (GuiStyle)MemberwiseClone();
}

/// <summary>What a part shows. A plain text will do.</summary>
/// <param name="Icon">Left of the text; alone it fills its room.</param>
/// <param name="Tooltip">While the mouse rests on it.</param>
public readonly record struct GuiContent(string Text = "", Sprite? Icon = null, string Tooltip = "")
{
    public static implicit operator GuiContent(string? text) => new(text ?? "");

    public static implicit operator GuiContent(Sprite? icon) => new("", icon);
}

/// <summary>Wishes for the room of one part; what is left out follows from its content and style.</summary>
/// <param name="Stretch">Takes its share of what its row or column has left.</param>
public readonly record struct GuiSize(
    float? Width = null, float? Height = null, float MinWidth = 0, float? MaxWidth = null, float MinHeight = 0, bool Stretch = false);
