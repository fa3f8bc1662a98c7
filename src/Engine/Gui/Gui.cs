namespace Engine;

/// <summary>
/// What developers' tools are drawn with: <c>if (gui.Button("Win", style)) level.Win();</c> shows the button and says
/// whether it was pressed just now. The code of a panel runs several times in a frame: to find out how much room all needs,
/// for each touch, and to draw. So it must name the same parts each time and do other work elsewhere.
/// Places count from the upper left; y grows downwards.
/// </summary>
public sealed partial class Gui
{
    internal const float LineHeight = 1.4f;
    internal const float IconGap = 0.4f;

    private const float DefaultBarWidth = 12;

    private static readonly Color Over = Color.White.WithAlpha(0.1f);
    private static readonly Color Held = Color.Black.WithAlpha(0.15f);

    private readonly GuiTexts _texts = new();
    private readonly GuiPen _pen = new();
    private readonly GuiTree _tree;
    private readonly List<View> _views = [];
    private readonly Stack<int> _open = [];
    private readonly List<(Rect Room, GuiPanel Panel)> _solid = [];
    private readonly GuiHand _hand;

    private Pass _pass;
    private GuiPanel _panel = null!;
    private int _next;
    private int _controls;
    private int _fields;

    internal Gui(GuiHand hand) => (_hand, _tree) = (hand, new GuiTree(_texts));

    private enum Pass
    {
        Measure,
        React,
        Draw,
    }

    /// <summary>Size of the screen in the units of this panel.</summary>
    public Vector2 Screen => Engine.Screen.Size / _pen.Scale;

    /// <summary>Multiplies all that is drawn from here on.</summary>
    public Color Color { get => _pen.Color; set => _pen.Color = value; }

    /// <summary>Where the last part lies.</summary>
    public Rect Last { get; private set; }

    /// <summary>Of what the mouse rests on, once that has been drawn.</summary>
    public string Tooltip { get; private set; } = "";

    /// <summary>The mouse, or the finger that is down.</summary>
    public Vector2 Pointer => ToPanel(_hand.Position);

    internal static float BarWidthOf(GuiStyle bar) => bar.Width ?? DefaultBarWidth;

    private bool IsInFront => _hand.Panel == _panel;

    private Rect Clip => _views[^1].Clip;

    private Vector2 Origin => _views[^1].Origin;

    /// <summary>A column with a place of its own.</summary>
    public Scope Area(Rect room, GuiStyle? style = null)
    {
        if (_pass == Pass.Measure)
        {
            var added = Begin(GuiKind.Area, style, default);
            (added.Place, added.Extent) = (room.Min, room.Size);
            return new Scope(this);
        }
        Open(GuiKind.Area, style);
        return new Scope(this);
    }

    /// <summary>What is named inside stands side by side.</summary>
    public Scope Row(GuiStyle? style = null, GuiSize size = default) => Group(GuiKind.Row, style, size);

    /// <summary>What is named inside stands one below the other, as it does in an area.</summary>
    public Scope Column(GuiStyle? style = null, GuiSize size = default) => Group(GuiKind.Column, style, size);

    /// <summary>A column that can be larger than its room. The wheel and its bars move it.</summary>
    /// <param name="position">How far it has been moved; kept by the caller.</param>
    /// <param name="bar">Its width is that of the bars: with 0 there are none.</param>
    public Scope Scroll(ref Vector2 position, GuiStyle bar, GuiStyle thumb, GuiSize? size = null)
    {
        if (_pass == Pass.Measure)
        {
            Begin(GuiKind.Scroll, bar, size ?? new GuiSize(Stretch: true));
            return new Scope(this);
        }
        Open(GuiKind.Scroll, bar, ref position, thumb);
        return new Scope(this);
    }

    public void Space(float length) => Take(GuiKind.Space, null, new GuiSize(length, length), default);

    /// <summary>Pushes what follows to the other end.</summary>
    public void FlexibleSpace() => Take(GuiKind.Space, null, new GuiSize(Stretch: true), default);

    /// <summary>The room that a text or an icon takes, with the style's padding.</summary>
    public Vector2 Measure(in GuiContent content, GuiStyle style, float width = float.PositiveInfinity) => _tree.Measure(content, style, width);

    /// <summary>Turns what is drawn from here on, in degrees and clockwise, until it is turned back by 0.</summary>
    public void Turn(float degrees, Vector2 around) =>
        _pen.Turn = degrees == 0 ? null : Matrix3x2.CreateRotation(degrees * MathF.PI / 180, around + Origin);

    internal void Measure(GuiPanel panel)
    {
        _tree.Clear();
        _open.Clear();
        Run(panel, Pass.Measure);
    }

    /// <summary>Lets the panel answer to what the hand does.</summary>
    internal void React(GuiPanel panel)
    {
        Measure(panel);
        Run(panel, Pass.React);
    }

    internal void StartDrawing(Mesh mesh)
    {
        _pen.Mesh = mesh;
        _solid.Clear();
        _texts.Sweep();
    }

    internal void Draw(GuiPanel panel)
    {
        Measure(panel);
        Run(panel, Pass.Draw);
    }

    /// <summary>The frontmost panel with something under a point of the screen.</summary>
    internal GuiPanel? PanelAt(Vector2 pixel)
    {
        for (int i = _solid.Count - 1; i >= 0; i--)
        {
            if (_solid[i].Room.Contains(pixel) && _solid[i].Panel.IsRunning)
                return _solid[i].Panel;
        }
        return null;
    }

    private void Run(GuiPanel panel, Pass pass)
    {
        (_pass, _panel, _next, _controls, _fields) = (pass, panel, 0, 0, 0);
        (_pen.Scale, _pen.Color, _pen.Turn) = (panel.Scale, Color.White, null);
        Tooltip = "";
        _views.Clear();
        _views.Add(new View(Vector2.Zero, new Rect(0, 0, Screen.X, Screen.Y)));
        _pen.Clip = Clip;
        EngineLog.Guard((panel, this), static call => call.panel.Draw(call.Item2));
    }

    private Scope Group(GuiKind kind, GuiStyle? style, GuiSize size)
    {
        if (_pass == Pass.Measure)
            Begin(kind, style, size);
        else
            Open(kind, style);
        return new Scope(this);
    }

    private GuiNode Begin(GuiKind kind, GuiStyle? style, in GuiSize size)
    {
        _open.Push(_tree.Count);
        return _tree.Add(kind, style, size);
    }

    private void Open(GuiKind kind, GuiStyle? style)
    {
        var nowhere = Vector2.Zero;
        Open(kind, style, ref nowhere, null);
    }

    private void Open(GuiKind kind, GuiStyle? style, ref Vector2 position, GuiStyle? thumb)
    {
        var node = Find(kind);
        _open.Push(node is null ? _next : _next - 1);
        var room = RoomOf(node);
        Last = room;
        var inner = new View(Origin, Clip);
        if (kind == GuiKind.Scroll)
            inner = OpenScroll(room, node, style!, thumb!, ref position);
        else if (style is { HasBackground: true })
            Background(room, style, _panel.CatchesTouches);
        if (kind == GuiKind.Area)
            inner = new View(room.Min, Clip.Intersect(room));
        _views.Add(inner);
        _pen.Clip = Clip;
    }

    private void End()
    {
        int index = _open.Pop();
        if (_pass == Pass.Measure)
        {
            _tree[index].End = _tree.Count;
            if (_tree[index].Kind == GuiKind.Area)
                _tree.Arrange(index);
            return;
        }
        // Whatever was named differently inside, the rest finds its places.
        if (index < _tree.Count)
            _next = Math.Max(_next, _tree[index].End);
        _views.RemoveAt(_views.Count - 1);
        _pen.Clip = Clip;
    }

    private Rect Take(GuiKind kind, GuiStyle? style, in GuiSize size, in GuiContent content)
    {
        if (_pass == Pass.Measure)
        {
            _tree.Add(kind, style, size, content);
            return default;
        }
        return Last = RoomOf(Find(kind));
    }

    /// <summary>The part that is named now, as it was when the room was given out.</summary>
    private GuiNode? Find(GuiKind kind) => _next < _tree.Count && _tree[_next].Kind == kind ? _tree[_next++] : null;

    private Rect RoomOf(GuiNode? node) => node is null ? default : Rect.FromCorners(Origin + node.Place, Origin + node.Place + node.Extent);

    private Vector2 ToPanel(Vector2 pixel) => new Vector2(pixel.X, Engine.Screen.Height - pixel.Y) / _pen.Scale;

    private bool IsUnderPointer(Rect room) => IsInFront && room.Intersect(Clip).Contains(Pointer);

    private void Background(Rect room, GuiStyle style, bool isSolid)
    {
        if (_pass != Pass.Draw)
            return;
        _pen.Fill(room, style.Picture, style.Fill ?? Color.White);
        if (style.Frame is { } frame)
            _pen.Fill(room, frame, style.FrameColor);
        if (isSolid)
            MarkSolid(room);
    }

    /// <summary>Touches here don't reach what lies behind.</summary>
    private void MarkSolid(Rect room)
    {
        if (_pass != Pass.Draw)
            return;
        var seen = room.Intersect(Clip);
        float scale = _pen.Scale;
        if (seen.Width > 0 && seen.Height > 0)
            _solid.Add((new Rect(seen.X * scale, Engine.Screen.Height - seen.Top * scale, seen.Width * scale, seen.Height * scale), _panel));
    }

    /// <summary>Ends an area, a row, a column or a scroll view at the end of its <c>using</c>.</summary>
    public readonly struct Scope : IDisposable
    {
        private readonly Gui _gui;

        internal Scope(Gui gui) => _gui = gui;

        public void Dispose() => _gui.End();
    }

    private readonly record struct View(Vector2 Origin, Rect Clip);
}
