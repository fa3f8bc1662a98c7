namespace Mirel.Debuggers;

/// <summary>The save files of this game, with what each is about.</summary>
public sealed class SavesWindow : DevWindow
{
    private SaveInfoAsyncLoader? _loader;
    private (string Name, DebugSaveInfo? Info)[] _saves = [];
    private double _listedAt = double.MinValue;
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
        using (gui.Scroll(ref _scroll, skin.Bar, skin.Thumb))
        {
            foreach (var (name, info) in _saves)
            {
                gui.Label(name, skin.Title);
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

    private void List()
    {
        _listedAt = Time.RealNow;
        _saves = [.. Directory.GetFiles(Storage.DataFolder, "*.db").Order().Select(file => (Path.GetFileName(file), _loader?.GetInfo(file)))];
    }
}
