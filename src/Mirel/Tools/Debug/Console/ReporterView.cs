namespace ReporterConsole;

/// <summary>
/// Draws the console: buttons, the list of which only the rows in view are made, and the selected message. A finger that
/// moves anywhere in a part scrolls it.
/// </summary>
public sealed partial class ReporterView : GuiPanel
{
    private ReporterStyles? _styles;
    private Reporter _reporter = null!;
    private Vector2 _toolbarScrollPosition;
    private Vector2 _scrollPosition;
    private Vector2 _scrollPosition2;
    private Vector2 _infoScrollPosition;

    /// <summary>The list's share of the screen's height.</summary>
    [Authored] private float _logsListPercent = 0.75f;

    /// <summary>Over all other tools.</summary>
    public override int Order => 100;

    /// <summary>In ninja mode only what still works takes touches.</summary>
    public override bool CatchesTouches => !Settings.NinjaMode;

    private Images Images => field ??= new Images();

    private ReporterSettings Settings => _reporter.Settings;

    private ReporterStyles Styles => _styles?.Size == Settings.Size ? _styles : _styles = new ReporterStyles(Images, Settings.Size);

    private float ToolbarHeight => 2 * Settings.Size;

    private float ListEnd => MathF.Max(_logsListPercent * Screen.Height, ToolbarHeight + Settings.Size);

    private int RowsInView => (int)MathF.Ceiling((ListEnd - ToolbarHeight) / Settings.Size);

    private int StartIndex => Math.Clamp((int)(_scrollPosition.Y / Settings.Size), 0, _reporter.CurrentLog.Count);

    /// <summary>A row has come: the list goes on with it while its end is in view.</summary>
    public void FollowEnd()
    {
        if (StartIndex >= _reporter.CurrentLog.Count - 1 - RowsInView)
            _scrollPosition.Y += Settings.Size;
    }

    public void ScrollTo(int row) => _scrollPosition.Y = row * Settings.Size;

    protected override void OnCreated() => _reporter = Get<Reporter>()!;

    protected override void OnFrame()
    {
        if (Settings.NinjaMode || Input.Touches is not [{ IsMain: true } finger])
            return;
        // The bars at the right side move by themselves.
        if (finger.Start.X > Screen.Width - 2 * Settings.Size)
            return;
        var way = WayOf(finger);
        float start = Screen.Height - finger.Start.Y;
        if (Settings.CurrentView == ReportView.Info)
            _infoScrollPosition.Y += way.Y;
        else if (start < ToolbarHeight)
            _toolbarScrollPosition.X -= way.X;
        else if (start < ListEnd)
            _scrollPosition.Y += way.Y;
        else
            _scrollPosition2.Y += way.Y;
    }

    protected override void Draw(Gui gui)
    {
        gui.Color = Color.White.WithAlpha(Settings.NinjaMode ? Settings.NinjaModeAlpha : Settings.Alpha);
        if (Settings.CurrentView == ReportView.Info)
        {
            DrawInfo(gui);
        }
        else
        {
            DrawToolbar(gui);
            DrawLogs(gui);
            DrawDetails(gui);
        }
        if (gui.Tooltip.Length == 0)
            return;
        var size = gui.Measure(gui.Tooltip, Styles.Count);
        var place = gui.Pointer + new Vector2(0, Settings.Size);
        gui.Label(new Rect(Math.Min(place.X, Screen.Width - size.X - 16), place.Y, size.X + 16, Settings.Size), gui.Tooltip, Styles.Count);
    }

    /// <summary>In this frame.</summary>
    private static Vector2 WayOf(Touch finger)
    {
        var way = Vector2.Zero;
        for (int i = 0; i < Input.Steps.Count; i++)
        {
            var step = Input.Steps[i];
            if (step.Touch == finger && step.Phase == TouchPhase.Moved)
                way += step.Position - step.PreviousPosition;
        }
        return way;
    }

    /// <summary>In ninja mode a picture of a button.</summary>
    private bool Button(Gui gui, in GuiContent content, GuiStyle style, GuiSize size = default)
    {
        if (!Settings.NinjaMode)
            return gui.Button(content, style, size);
        gui.Label(content, style, size);
        return false;
    }

    private bool Switch(Gui gui, bool isOn, in GuiContent content, string? value = null)
    {
        if (Button(gui, content, isOn ? Styles.ButtonActive : Styles.Bar, Styles.ToolbarButton))
            isOn = !isOn;
        if (value is { Length: > 0 })
            gui.Label(gui.Last, value, Styles.LowerLeft);
        return isOn;
    }

    private void DrawToolbar(Gui gui)
    {
        var (settings, styles) = (Settings, Styles);
        var filter = FilterNow();
        using (gui.Area(new Rect(0, 0, Screen.Width, ToolbarHeight), styles.Back))
        using (gui.Scroll(ref _toolbarScrollPosition, styles.HiddenBar, styles.HiddenBar))
        using (gui.Row(null, new GuiSize(Height: ToolbarHeight)))
        {
            if (Button(gui, Images.Clear, styles.Bar, styles.ToolbarButton))
                _reporter.Clear();
            settings.Collapse = Switch(gui, settings.Collapse, Images.Collapse);
            if (settings.ShowButtonNinja)
                DrawNinja(gui);
            if (settings.ShowButtonClearOnNewSceneLoaded)
                settings.ClearOnNewSceneLoaded = Switch(gui, settings.ClearOnNewSceneLoaded, Images.ClearOnNewScene);
            if (settings.ShowButtonTime)
                settings.ShowTime = Switch(gui, settings.ShowTime, Images.ShowTime, SecondsText);
            if (settings.ShowButtonScene)
                settings.ShowScene = Switch(gui, settings.ShowScene, Images.ShowScene, _reporter.CurrentScene);
            if (settings.ShowButtonMemory)
                settings.ShowMemory = Switch(gui, settings.ShowMemory, Images.ShowMemory, MemoryText);
            if (settings.ShowButtonFps)
                settings.ShowFps = Switch(gui, settings.ShowFps, Images.ShowFps, _reporter.FpsText);
            if (settings.ShowSearchText)
                DrawSearch(gui);
            if (Button(gui, Images.Info, styles.Bar, styles.ToolbarButton))
                settings.CurrentView = ReportView.Info;
            gui.FlexibleSpace();
            var counts = settings.Collapse ? _reporter.CollapsedCounts : _reporter.Counts;
            settings.ShowInfos = Count(settings.ShowInfos, Images.LogInfo, counts.Infos);
            settings.ShowWarnings = Count(settings.ShowWarnings, Images.LogWarning, counts.Warnings);
            settings.ShowErrors = Count(settings.ShowErrors, Images.LogError, counts.Errors);
            if (Button(gui, Images.Close, styles.Bar, styles.ToolbarButton))
                _reporter.Hide();
        }
        if (filter != FilterNow())
            _reporter.CalculateCurrentLog();

        bool Count(bool isOn, in GuiContent icon, int count)
        {
            // Large numbers get a wider button.
            var size = new GuiSize(Height: styles.ToolbarButton.Height, MinWidth: styles.ToolbarButton.Width!.Value);
            return Button(gui, icon with { Text = Number(count) }, isOn ? styles.ButtonActive : styles.Bar, size) ? !isOn : isOn;
        }

        (bool, bool, bool, bool, string?) FilterNow() =>
            (settings.Collapse, settings.ShowInfos, settings.ShowWarnings, settings.ShowErrors, settings.FilterText);
    }

    /// <summary>The way back stays in sight, however faint the rest is.</summary>
    private void DrawNinja(Gui gui)
    {
        var faint = gui.Color;
        gui.Color = Color.White.WithAlpha(Settings.Alpha);
        if (gui.Button(Images.Ninja, Settings.NinjaMode ? Styles.ButtonActive : Styles.Bar, Styles.ToolbarButton))
            _reporter.SwitchNinjaMode();
        gui.Color = faint;
    }

    private void DrawSearch(Gui gui)
    {
        var settings = Settings;
        string? text = settings.FilterText;
        if (Button(gui, Images.Search, text is null ? Styles.Bar : Styles.ButtonActive, Styles.ToolbarButton))
            text = text is null ? "" : null;
        if (text is not null)
            text = gui.TextField(text, Styles.Search, new GuiSize(2 * Settings.Size, ToolbarHeight - 8, MaxWidth: 20 * Settings.Size, Stretch: true));
        settings.FilterText = text;
    }

    private void DrawLogs(Gui gui)
    {
        var logs = _reporter.CurrentLog;
        float row = Settings.Size;
        using (gui.Area(new Rect(0, ToolbarHeight, Screen.Width, ListEnd - ToolbarHeight), Styles.Back))
        using (gui.Scroll(ref _scrollPosition, Styles.ScrollBar, Styles.ScrollThumb))
        {
            // Two empty spaces stand for all rows that are out of view.
            int start = Math.Min(StartIndex, Math.Max(0, logs.Count - 1));
            int end = Math.Min(start + RowsInView + 1, logs.Count);
            gui.Space(start * row);
            for (int i = start; i < end; i++)
                DrawRow(gui, logs[i], isEven: i % 2 == 0);
            gui.Space((logs.Count - end) * row);
        }
    }

    private void DrawRow(Gui gui, LogEntry entry, bool isEven)
    {
        var (settings, styles) = (Settings, Styles);
        bool isSelected = entry == _reporter.SelectedLog;
        // The message takes what the values leave, and is cut where that is too little.
        var rest = new GuiSize(1, settings.Size, Stretch: true);
        using (gui.Row(isSelected ? styles.SelectedLog : isEven ? styles.EvenLog : styles.OddLog, new GuiSize(Height: settings.Size)))
        {
            if (isSelected)
            {
                gui.Label(Images.GetContent(entry), styles.Icon);
                gui.Label(entry.Line, styles.SelectedLogFont, rest);
            }
            else
            {
                bool isPressed = Button(gui, Images.GetContent(entry), styles.Icon);
                if (Button(gui, entry.Line, styles.LogButton, rest) || isPressed)
                    _reporter.SelectedLog = entry;
            }
            if (settings is { ShowTime: false, ShowScene: false, ShowMemory: false, ShowFps: false, Collapse: false })
                return;
            var sample = _reporter.SampleOf(entry);
            if (settings.ShowTime)
                Column(Images.ShowTime, $"{sample.Time:0.000}");
            if (settings.ShowScene)
                Column(Images.ShowScene, sample.SceneName);
            if (settings.ShowMemory)
                Column(Images.ShowMemory, $"{sample.Memory:0.000} mb");
            if (settings.ShowFps)
                Column(Images.ShowFps, $"{sample.Fps:0.00}");
            if (settings.Collapse)
                gui.Label(Number(entry.Count), styles.Count);
        }

        void Column(in GuiContent icon, string text)
        {
            gui.Label(icon with { Tooltip = "" }, styles.Icon);
            gui.Label(text, styles.Label, new GuiSize(Height: settings.Size));
            gui.Space(settings.Size / 2);
        }
    }

    private void DrawDetails(Gui gui)
    {
        var styles = Styles;
        float bar = _reporter.ShowCallstackMetadata ? Settings.Size : 0;
        var room = new Rect(0, ListEnd, Screen.Width, Screen.Height - ListEnd - bar);
        if (_reporter.SelectedLog is not { } selected)
        {
            gui.Label(room with { Height = room.Height + bar }, "", styles.Back);
            return;
        }
        using (gui.Area(room, styles.Back))
        using (gui.Scroll(ref _scrollPosition2, styles.ScrollBar, styles.ScrollThumb))
        {
            gui.Label(selected.Condition, styles.StackLabel);
            gui.Space(Settings.Size / 4);
            gui.Label(selected.Stacktrace, styles.StackLabel);
            gui.Space(Settings.Size);
        }
        if (bar == 0)
            return;
        var sample = _reporter.SampleOf(selected);
        using (gui.Area(new Rect(0, Screen.Height - bar, Screen.Width, bar), styles.Back))
        using (gui.Row())
        {
            Part(Images.ShowTime, $"{sample.Time:0.000}");
            Part(Images.ShowScene, sample.SceneName);
            Part(Images.ShowMemory, $"{sample.Memory:0.000}");
            Part(Images.ShowFps, $"{sample.Fps:0.00}");
            gui.Label(Number(selected.SampleId), styles.None);
        }

        void Part(in GuiContent icon, string text)
        {
            gui.Label(icon, styles.Icon);
            gui.Label(text, styles.Label);
            gui.Space(Settings.Size);
        }
    }
}
