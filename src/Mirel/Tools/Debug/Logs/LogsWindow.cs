using dev.Core.Logger;

namespace Mirel.Debuggers;

/// <summary>The game's log with its segments, senders and files, and the logs of earlier runs.</summary>
public sealed class LogsWindow : DevWindow
{
    private const float RowHeight = 22;
    private const float ListHeight = 260;
    private const int MostKept = 4;

    private static readonly LogSegment[] Segments = Enum.GetValues<LogSegment>();
    private static readonly Color ErrorColor = Color.Parse("#FF9CA4");
    private static readonly Color WarningColor = DevSkin.Gold;

    /// <summary>Until the game ends, also while no window is open.</summary>
    private static readonly List<MessageFiltersSet> KeptFilters = [];

    private readonly LogItemsFilter _filter = new();
    private MessageFilter _content = new() { Type = MessageFilterType.ByMessage, IsActive = false };
    private MessageFilter _search = new() { Type = MessageFilterType.ByMessage, IsSearch = true };
    private LogsProvider? _provider;
    private string[] _files = [];
    private int _file = -1;
    private LogItem? _selected;
    private bool _isShort = true;

    /// <summary>Whoever has scrolled to the end stays there.</summary>
    private bool _isAtEnd;
    private bool _hasNews;
    private Vector2 _scroll;
    private Vector2 _detailScroll;
    private GuiStyle? _row;
    private GuiStyle? _warning;
    private GuiStyle? _error;
    private GuiStyle? _found;

    protected override string Title => "Logs";

    protected override Vector2 Size => new(940, 620);

    protected override void OnEnabled()
    {
        Use(_content, _search);
        _provider = new LogsProvider();
        _provider.OnMessagesChanged += () => _hasNews = true;
        _files = [.. Directory.GetFiles(Log.GetLogDir, "*.log").Order()];
        _file = -1;
    }

    protected override void OnDisabled() => _provider?.Dispose();

    protected override void DrawContent(Gui gui, DevSkin skin)
    {
        if (_provider is not { } provider)
            return;
        DrawSources(gui, skin, provider);
        DrawFilters(gui, skin, provider);
        DrawList(gui, skin, provider.GetItems(_filter));
        gui.Space(8);
        using (gui.Scroll(ref _detailScroll, skin.Bar, skin.Thumb))
        {
            foreach (string line in _selected?.GetLinksText(isFormatted: true, _isShort) ?? [])
                gui.Label(line, skin.RichParagraph);
        }
    }

    private void DrawSources(Gui gui, DevSkin skin, LogsProvider provider)
    {
        using (gui.Row())
        {
            if (gui.Button("This run", provider.IsSourceDev ? skin.Chosen : skin.Button, new GuiSize(90, 28)))
            {
                provider.SetSourceDev();
                _file = -1;
            }
            if (gui.Button(provider.IsSourceDev ? "Earlier runs" : provider.SourceName, provider.IsSourceDev ? skin.Button : skin.Chosen, new GuiSize(210, 28)) && _files.Length > 0)
            {
                // The newest first.
                _file = (_file <= 0 ? _files.Length : _file) - 1;
                provider.SetSourceFile(_files[_file]);
            }
            gui.FlexibleSpace();
            Level($"Verbose {provider.OthersCount}", _filter.ShowVerbose, on => _filter.ShowVerbose = on);
            Level($"Info {provider.InfosCount}", _filter.ShowInfo, on => _filter.ShowInfo = on);
            Level($"Warnings {provider.WarningsCount}", _filter.ShowWarnings, on => _filter.ShowWarnings = on);
            Level($"Errors {provider.ErrorsCount}", _filter.ShowErrors, on => _filter.ShowErrors = on);
            if (gui.Button("Clear", skin.Button, new GuiSize(70, 28)))
                provider.Clear();
        }

        void Level(string text, bool isOn, Action<bool> set)
        {
            if (!gui.Button(text, isOn ? skin.Chosen : skin.Button, new GuiSize(Height: 28)))
                return;
            set(!isOn);
            provider.SetDirty();
        }
    }

    private void DrawFilters(Gui gui, DevSkin skin, LogsProvider provider)
    {
        bool hasChanged;
        using (gui.Row())
        {
            hasChanged = DrawFilter(gui, skin, "Mark", _search);
            gui.FlexibleSpace();
            _isShort = gui.Toggle(_isShort, "short names", skin.Button, skin.Chosen, new GuiSize(Height: 30));
        }
        using (gui.Row())
        {
            hasChanged |= DrawFilter(gui, skin, "Show", _content);
            gui.FlexibleSpace();
            hasChanged |= DrawKept(gui, skin);
        }
        if (!hasChanged)
            return;
        _content.IsActive = _content.Type == MessageFilterType.BySegment ? _content.Segments.Count > 0 : _content.Value.Trim().Length > 0;
        provider.SetDirty();
    }

    /// <returns>Whether other filters were taken.</returns>
    private bool DrawKept(Gui gui, DevSkin skin)
    {
        MessageFiltersSet? wanted = null;
        foreach (var kept in KeptFilters)
        {
            if (gui.Button(kept.Name, skin.Button, new GuiSize(Height: 30, MaxWidth: 90)))
                wanted = kept;
        }
        if (gui.Button("Keep", skin.Button, new GuiSize(56, 30)))
            Keep();
        if (wanted is not { Filters: [var content, var search] })
            return false;
        Use(content, search);
        return true;
    }

    private void Keep()
    {
        string name = _content.Words.Length > 0 ? _content.Words : _search.Words;
        if (name.Length == 0)
            return;
        KeptFilters.RemoveAll(kept => kept.Name == name);
        KeptFilters.Add(new MessageFiltersSet(name, [_content, _search]));
        if (KeptFilters.Count > MostKept)
            KeptFilters.RemoveAt(0);
    }

    private void Use(MessageFilter content, MessageFilter search)
    {
        (_content, _search) = (content, search);
        _filter.ContentFilters.Clear();
        _filter.ContentFilters.AddRange([content, search]);
    }

    /// <returns>Whether it was changed.</returns>
    private static bool DrawFilter(Gui gui, DevSkin skin, string title, MessageFilter filter)
    {
        var before = (filter.Value, filter.Type, filter.Invert, filter.IdemIdentity, filter.Segments.Count);
        gui.Label(title, skin.Heading, new GuiSize(36, 30));
        if (gui.Button(NameOf(filter.Type), skin.Button, new GuiSize(100, 30)))
            filter.Type = filter.Type == MessageFilterType.ByMethod ? MessageFilterType.BySegment : filter.Type + 1;
        if (filter.Type == MessageFilterType.BySegment)
        {
            foreach (var segment in Segments)
            {
                if (gui.Button(segment.ToString(), filter.Segments.Contains(segment) ? skin.Chosen : skin.Button, new GuiSize(Height: 30)))
                    filter.SwitchSegment(segment);
            }
        }
        else
        {
            filter.Value = gui.TextField(filter.Value, skin.Field, new GuiSize(220, 30));
            filter.IdemIdentity = gui.Toggle(filter.IdemIdentity, "exactly", skin.Button, skin.Chosen, new GuiSize(Height: 30));
            if (!filter.IsSearch)
                filter.Invert = gui.Toggle(filter.Invert, "all others", skin.Button, skin.Chosen, new GuiSize(Height: 30));
        }
        return before != (filter.Value, filter.Type, filter.Invert, filter.IdemIdentity, filter.Segments.Count);
    }

    /// <summary>Only the rows in view.</summary>
    private void DrawList(Gui gui, DevSkin skin, List<LogItem> items)
    {
        _row ??= skin.Row(DevSkin.TextColor);
        _warning ??= skin.Row(WarningColor);
        _error ??= skin.Row(ErrorColor);
        _found ??= skin.Row(DevSkin.Ground, DevSkin.Gold);
        float end = items.Count * RowHeight - ListHeight;
        if (_hasNews && _isAtEnd)
            _scroll.Y = Math.Max(end, 0);
        (_isAtEnd, _hasNews) = (_scroll.Y >= end - RowHeight, false);
        using (gui.Scroll(ref _scroll, skin.Bar, skin.Thumb, new GuiSize(Height: ListHeight)))
        {
            int start = Math.Clamp((int)(_scroll.Y / RowHeight), 0, Math.Max(0, items.Count - 1));
            int last = Math.Min(items.Count, start + (int)(ListHeight / RowHeight) + 2);
            gui.Space(start * RowHeight);
            for (int i = start; i < last; i++)
            {
                var item = items[i];
                var style = _provider!.IsSearched(item) ? _found : item.Level switch
                {
                    LogLevel.ERROR or LogLevel.EXCEPTION or LogLevel.ASSERT => _error,
                    LogLevel.WARNING => _warning,
                    _ => _row,
                };
                using (gui.Row(item == _selected ? skin.Thumb : null, new GuiSize(Height: RowHeight)))
                {
                    gui.Label(item.Time, skin.Heading, new GuiSize(80, RowHeight));
                    if (gui.Button(item.GetMarkedLines(1), style, new GuiSize(1, RowHeight, Stretch: true)))
                        _selected = item;
                }
            }
            gui.Space((items.Count - last) * RowHeight);
        }
    }

    private static string NameOf(MessageFilterType type) => type switch
    {
        MessageFilterType.BySegment => "segments",
        MessageFilterType.ByMessage => "text",
        MessageFilterType.ByNsClass => "full class",
        MessageFilterType.ByClass => "class",
        _ => "method",
    };
}
