namespace Engine;

/// <summary>Texts as they stand. One that has not been asked for in a while makes room for another.</summary>
internal sealed class GuiTexts
{
    private const int FramesKept = 60;

    /// <summary>For games without any font, as in tests.</summary>
    private static readonly TextLayout Nothing = new();

    private readonly Dictionary<Key, Entry> _known = [];
    private readonly Stack<TextLayout> _spare = [];
    private long _sweptIn;

    public TextLayout Get(string text, GuiStyle style, float width)
    {
        if ((style.Font ?? Font.Default) is null)
            return Nothing;
        var key = new Key(text, style.TextStyle(width));
        if (!_known.TryGetValue(key, out var entry))
        {
            if (!_spare.TryPop(out var layout))
                layout = new TextLayout();
            layout.Set(text, key.Style);
            entry = _known[key] = new Entry(layout);
        }
        entry.UsedIn = Time.Frame;
        return entry.Layout;
    }

    public void Sweep()
    {
        if (Time.Frame < _sweptIn + FramesKept)
            return;
        _sweptIn = Time.Frame;
        foreach (var (key, entry) in _known)
        {
            if (entry.UsedIn > Time.Frame - FramesKept)
                continue;
            _known.Remove(key);
            _spare.Push(entry.Layout);
        }
    }

    private readonly record struct Key(string Text, TextStyle Style);

    private sealed class Entry(TextLayout layout)
    {
        public TextLayout Layout { get; } = layout;

        public long UsedIn;
    }
}
