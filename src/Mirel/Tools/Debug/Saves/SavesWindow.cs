namespace Mirel.Debuggers;

/// <summary>The save files of this game, with what each is about.</summary>
public sealed class SavesWindow : DevWindow
{
    private SaveInfoAsyncLoader? _loader;
    private (string File, DebugSaveInfo? Info)[] _saves = [];
    private double _listedAt = double.MinValue;
    private string _remote = "";
    private string _answer = "";
    private Vector2 _scroll;

    protected override string Title => "Saves";

    protected override Vector2 Size => new(620, 360);

    protected override void OnEnabled()
    {
        _loader = new SaveInfoAsyncLoader(Storage.DataFolder);
        _loader.TrySubscribeObInfoUpdate(List);
    }

    protected override void OnDisabled() => _loader?.Dispose();

    protected override void OnFrame()
    {
        DevThreads.EditorUpdate();
        if (Time.RealNow >= _listedAt + 1)
            List();
    }

    protected override void DrawContent(Gui gui, DevSkin skin)
    {
        SavesDebugger.UseClearCacheEveryStart.Value = gui.Toggle(
            SavesDebugger.UseClearCacheEveryStart, "Each start without what was fetched before", skin.Button, skin.Chosen, new GuiSize(Height: 30));
        DrawRemote(gui, skin);
        using (gui.Scroll(ref _scroll, skin.Bar, skin.Thumb))
        {
            foreach (var (file, info) in _saves)
            {
                using (gui.Row())
                {
                    gui.Label(Path.GetFileName(file), skin.Title);
                    if (file.StartsWith(LoadRemoteSaveCommand.Folder, StringComparison.Ordinal) && gui.Button("Play it from the next start on", skin.Button, new GuiSize(Height: 26)))
                        _answer = SavesDebugger.PlayOn(file) ? "" : "It can't be played now";
                }
                if (info is null)
                    gui.Label("…", skin.Text);
                else if (info.LoadingError.Length > 0)
                    gui.Label(info.LoadingError, skin.Paragraph);
                else
                    Describe(info);
                gui.Space(8);
            }
        }

        void Describe(DebugSaveInfo info)
        {
            foreach (var (name, value) in (ReadOnlySpan<(string, string)>)
                [("Player", info.UserName), ("Version", info.AppVersion), ("Last seen", info.LastEnterDate), ("Quest line", info.ActiveQuestline), ("A/B test", info.AbTest)])
            {
                if (value.Length == 0)
                    continue;
                using (gui.Row())
                {
                    gui.Label(name, skin.Heading, new GuiSize(90, 20));
                    gui.Label(value, skin.Rich, new GuiSize(Height: 20));
                }
            }
        }
    }

    /// <summary>A player's save that waits on the content server.</summary>
    private void DrawRemote(Gui gui, DevSkin skin)
    {
        using (gui.Row())
        {
            gui.Label("Of a player", skin.Heading, new GuiSize(90, 30));
            _remote = gui.TextField(_remote, skin.Field, new GuiSize(220, 30));
            if (gui.Button("Fetch", skin.Button, new GuiSize(80, 30)))
            {
                _answer = "…";
                new LoadRemoteSaveCommand(_remote.Trim()).ExecuteThen(load => _answer = load.Success ? "It is here" : "There is none");
            }
            gui.Label(_answer, skin.Text, new GuiSize(Height: 30));
        }
    }

    private void List()
    {
        _listedAt = Time.RealNow;
        IEnumerable<string> fetched = Directory.Exists(LoadRemoteSaveCommand.Folder)
            ? Directory.GetFiles(LoadRemoteSaveCommand.Folder, "*.db", SearchOption.AllDirectories)
            : [];
        _saves = [.. fetched.Order().Concat(Directory.GetFiles(Storage.DataFolder, "*.db").Order()).Select(file => (file, _loader?.GetInfo(file)))];
    }
}
