namespace Engine;

/// <summary>
/// A text, sharp at every size. It keeps to its object's <see cref="Area"/> among the interface and to its <see cref="Box"/>
/// elsewhere; without either it stands around its object's place.
/// </summary>
public class Text : Graphic, IGivesSizes
{
    private static readonly TextLayout Measuring = new();

    private readonly TextLayout _layout = new();
    private readonly List<int> _cornersOf = [];
    private bool _isStale = true;
    private Rect? _laidOutIn;
    private float _freeWidth = -1;
    private (float Width, float Height) _measured = (-1, 0);

    [Authored("text")]
    public string Value { get => field; set => Change(ref field, value ?? ""); } = "";

    /// <summary>The game's usual one unless something else is said.</summary>
    [Authored]
    public Font? Font { get => field ?? Font.Default; set => Change(ref field, value); }

    /// <summary>Height of one em in units.</summary>
    [Authored("fontSize")]
    public float Size { get => field; set => Change(ref field, value); } = 24;

    /// <summary>The smallest size that may be taken to fit the box; 0 keeps the size.</summary>
    [Authored]
    public float SmallestSize { get => field; set => Change(ref field, value); }

    /// <summary>Width and height that the text has to keep to, around the object's place.</summary>
    [Authored]
    public Vector2? Box { get => field; set => Change(ref field, value); }

    [Authored]
    public bool Wraps { get => field; set => Change(ref field, value); } = true;

    [Authored]
    public TextAlign Align { get => field; set => Change(ref field, value); } = TextAlign.Center;

    [Authored]
    public TextVertical Vertical { get => field; set => Change(ref field, value); } = TextVertical.Middle;

    [Authored]
    public float LineSpacing { get => field; set => Change(ref field, value); } = 1;

    /// <summary>Added between characters, in em.</summary>
    [Authored]
    public float LetterSpacing { get => field; set => Change(ref field, value); }

    /// <summary>Tags are followed, not shown.</summary>
    [Authored]
    public bool Rich { get => field; set => Change(ref field, value); } = true;

    /// <summary>What "sprite=0" and so on show.</summary>
    [Authored]
    public List<Sprite>? Pictures { get => field; set => Change(ref field, value); }

    /// <summary>So many characters are drawn; the others keep their room.</summary>
    [Authored]
    public int ShownCharacters
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkChanged();
        }
    } = int.MaxValue;

    /// <summary>Width of the outline in em; 0 for none.</summary>
    [Authored]
    public float Outline { get => field; set => Change(ref field, value); }

    [Authored]
    public Color OutlineColor { get => field; set => Change(ref field, value); } = Color.Black;

    /// <summary>How far the shadow is moved, in em; 0 for none.</summary>
    [Authored]
    public Vector2 Shadow { get => field; set => Change(ref field, value); }

    [Authored]
    public Color ShadowColor { get => field; set => Change(ref field, value); } = new(0, 0, 0, 0.5f);

    /// <summary>Width over which the shadow fades, in em.</summary>
    [Authored]
    public float ShadowBlur { get => field; set => Change(ref field, value); } = 0.06f;

    public override Color Color
    {
        get => base.Color;
        set
        {
            if (value.WithAlpha(1) != base.Color.WithAlpha(1))
                MarkChanged();
            base.Color = value;
        }
    }

    /// <summary>Only the letters' faces have the text's colour; all has its alpha.</summary>
    protected internal override Color DrawnColor => Color.White.WithAlpha(Color.A);

    /// <summary>Where the characters stand; up to date when read.</summary>
    public TextLayout Layout
    {
        get
        {
            if (_isStale || Room != _laidOutIn)
            {
                _isStale = false;
                _laidOutIn = Room;
                LayOut();
            }
            return _layout;
        }
    }

    /// <summary>The rectangle that the text is set into, in the object's own space.</summary>
    protected virtual Rect? Room => Owner.Area is { Rect: { Width: > 0 } rect } ? rect : Box is { } box ? Rect.Around(Vector2.Zero, box) : null;

    /// <summary>The size that the text takes when lines may become this wide.</summary>
    public Vector2 Measure(float width = float.PositiveInfinity) => Font is null ? Vector2.Zero : new TextLayout(Value, Style(Size, width)).Size;

    /// <summary>The four corners of a character as drawn, from the lower left counter-clockwise; empty for one that isn't.</summary>
    public ReadOnlySpan<Vertex> CornersOf(int character)
    {
        var vertices = Mesh.Vertices;
        return character >= 0 && character < _cornersOf.Count && _cornersOf[character] is >= 0 and var first ? vertices.Slice(first, 4) : default;
    }

    /// <summary>The room or the font has changed.</summary>
    protected void MarkLayoutChanged()
    {
        _isStale = true;
        (_freeWidth, _measured) = (-1, (-1, 0));
        MarkChanged();
        Owner.Area?.MarkForLayout();
    }

    /// <summary>As wide as its longest line, and as high as its lines are at the width it has.</summary>
    Lengths IGivesSizes.Measure(Axis axis)
    {
        if (Font is null)
            return new Lengths(0, 0);
        if (axis == Axis.X)
        {
            if (_freeWidth < 0)
            {
                Measuring.Set(Value, Style(Size, float.PositiveInfinity));
                _freeWidth = Measuring.Size.X;
            }
            return new Lengths(0, _freeWidth);
        }
        float width = Room?.Width ?? float.PositiveInfinity;
        if (_measured.Width != width)
        {
            Measuring.Set(Value, Style(Size, width));
            _measured = (width, Measuring.Size.Y);
        }
        return new Lengths(0, _measured.Height);
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkLayoutChanged();
    }

    private TextStyle Style(float size, float width) =>
        new(Font!, size, Wraps ? width : float.PositiveInfinity, LineSpacing, LetterSpacing, Rich, Pictures, IsSociable: Wraps);

    private void LayOut()
    {
        if (Font is null)
            return;
        float width = Room?.Width ?? float.PositiveInfinity;
        _layout.Set(Value, Style(Size, width));
        if (SmallestSize <= 0 || Room is not { } room || (Fits(room) && !_layout.BreaksWords))
        {
            Balance(Size, width);
            return;
        }
        float low = SmallestSize, high = Size;
        _layout.Set(Value, Style(low, width));
        // A word that is too long even then may as well be broken at a size that one can read.
        bool breaksWords = _layout.BreaksWords;
        while (high - low > 0.25f)
        {
            float middle = (low + high) / 2;
            _layout.Set(Value, Style(middle, width));
            if (Fits(room) && _layout.BreaksWords == breaksWords)
                low = middle;
            else
                high = middle;
        }
        _layout.Set(Value, Style(low, width));
        Balance(low, width);
    }

    /// <summary>
    /// Centred lines, and those of a pair, become about equally long, so that no few words are left alone on the last one. What is being
    /// typed, which has no tags, stays where it is.
    /// </summary>
    private void Balance(float size, float width)
    {
        int lines = _layout.Lines.Length;
        if (lines < 2 || _layout.BreaksWords || (lines > 2 && Align != TextAlign.Center) || !Wraps || !Rich || !float.IsFinite(width))
            return;
        float low = width / 2, high = width;
        while (high - low > size / 2)
        {
            float middle = (low + high) / 2;
            _layout.Set(Value, Style(size, middle));
            if (_layout.Lines.Length == lines && _layout.Size.X <= middle && !_layout.BreaksWords)
                high = middle;
            else
                low = middle;
        }
        _layout.Set(Value, Style(size, high));
    }

    private bool Fits(Rect room) => _layout.Size.X <= room.Width * 1.0001f && _layout.Size.Y <= room.Height * 1.0001f;

    protected override void Build(Mesh mesh)
    {
        _cornersOf.Clear();
        if (Font is null)
            return;
        var layout = Layout;
        if (layout.Lines.Length == 0)
            return;
        // One layer of ink after the other, so that no outline covers a neighbour's face.
        if (Shadow != Vector2.Zero && ShadowColor.A > 0)
            AddInk(mesh, layout, new TextInk(Shadow, Outline, ShadowBlur, ShadowColor));
        if (Outline > 0 && OutlineColor.A > 0)
            AddInk(mesh, layout, new TextInk(Vector2.Zero, Outline, 0, OutlineColor));
        AddInk(mesh, layout, null);
    }

    private void AddInk(Mesh mesh, TextLayout layout, TextInk? ink)
    {
        float top = TopOf(layout);
        foreach (var line in layout.Lines)
        {
            float left = LeftOf(line);
            for (int i = line.First; i < Math.Min(line.First + line.Count, ShownCharacters); i++)
            {
                ref readonly var character = ref layout.Characters[i];
                var pen = new Vector2(left + character.X, top - line.Baseline);
                if (ink is null)
                {
                    while (_cornersOf.Count <= i)
                        _cornersOf.Add(-1);
                    if (character.Picture is not null || character.Glyph.Width > 0)
                        _cornersOf[i] = mesh.VertexCount;
                }
                if (character.Picture is { } picture)
                {
                    if (ink is null)
                        AddPicture(mesh, picture, character, pen);
                }
                else if (character.Glyph.Width > 0)
                {
                    TextInk.AddGlyph(mesh, character, pen, Color.WithAlpha(1), ink);
                }
            }
        }
    }

    /// <summary>In the middle of the capitals beside it.</summary>
    private static void AddPicture(Mesh mesh, Sprite picture, in TextCharacter character, Vector2 pen)
    {
        float height = character.Size * TextLayout.PictureHeight;
        float bottom = pen.Y - (height - character.Size * character.Font.CapHeight) / 2;
        mesh.Add(picture, new Rect(pen.X, bottom, character.Advance, height), character.Color ?? Color.White);
    }

    /// <summary>Distance of the layout's top above the object's place.</summary>
    private float TopOf(TextLayout layout)
    {
        var room = Room ?? default;
        var (first, last) = (layout.Lines[0], layout.Lines[^1]);
        float height = last.Bottom - first.Top;
        return first.Top + Vertical switch
        {
            TextVertical.Top => room.Top,
            TextVertical.Middle => room.Center.Y + height / 2,
            _ => room.Y + height,
        };
    }

    private float LeftOf(in TextLine line)
    {
        var room = Room ?? default;
        return Align switch
        {
            TextAlign.Left => room.X,
            TextAlign.Center => room.Center.X - line.Width / 2,
            _ => room.Right - line.Width,
        };
    }

    /// <summary>Where a caret stands before a character, or behind the last one: without width, as high as the line.</summary>
    public Rect CaretAt(int character)
    {
        if (Font is null)
            return default;
        var layout = Layout;
        var (number, along) = layout.CaretAt(character);
        var line = layout.Lines[number];
        float x = LeftOf(line) + along;
        return new Rect(x, TopOf(layout) - line.Bottom, 0, line.Bottom - line.Top);
    }

    /// <summary>The character before which a caret comes nearest to a point of the object's space.</summary>
    public int CharacterAt(Vector2 point)
    {
        int nearest = 0;
        var best = new Vector2(float.PositiveInfinity);
        for (int i = 0; i <= Layout.Characters.Length; i++)
        {
            var caret = CaretAt(i);
            var away = new Vector2(MathF.Max(0, MathF.Max(caret.Y - point.Y, point.Y - caret.Top)), MathF.Abs(caret.X - point.X));
            if (away.X < best.X || (away.X == best.X && away.Y < best.Y))
                (nearest, best) = (i, away);
        }
        return nearest;
    }
}
