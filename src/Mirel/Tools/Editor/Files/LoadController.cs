/*
 * Fills the window's list of levels and brings a chosen level onto the board. Load first lets the
 * unsaved work be kept, then goes one of two ways: a level of the game is read from its export
 * alone, a draft from separate files for board, history and settings, with an export beside them
 * if there is one. Both ways end in TakeSettings, which makes the level the known one and closes
 * the window. The order matters throughout, since the board, the history, EditorLevelSaver.Opened
 * and the known name are shared with saving.
 */
using System.Globalization;
using Kernova.Utils.Files;

namespace LevelEditor;

/// <summary>Lists, opens and deletes levels.</summary>
public sealed class LoadController(
    LoadLevelWindow window, BoardController boardController, WindowController windowController, SaveController saveController, BoardPainter painter,
    EditorTab tab, EditorConfiguration catalogue)
{
    /// <summary>Why a level was not opened, or not whole.</summary>
    public event Action<string>? OnRefused;

    /// <summary>
    /// Both callers ask LevelFolders.Exists first, because Directory.Delete throws when the folder
    /// is missing. File.Delete accepts a missing file, so a draft that was never exported can go
    /// too.
    /// </summary>
    public static void Delete(string draft)
    {
        Directory.Delete(LevelFolders.FolderOf(draft), recursive: true);
        File.Delete(LevelFolders.ExportOf(draft));
    }

    /// <summary>Drafts first, then the levels of the game.</summary>
    public void UpdateLevelsInfo()
    {
        var levels = new List<LevelInfo>();
        if (Directory.Exists(LevelFolders.Drafts))
        {
            foreach (string folder in Directory.GetDirectories(LevelFolders.Drafts).Order(StringComparer.OrdinalIgnoreCase))
            {
                if (Describe(Path.GetFileName(folder)) is { } level)
                    levels.Add(level);
            }
        }
        if (LevelFolders.Game is { } game)
        {
            var numbers = Directory.GetFiles(game, "*.json").Select(static file => Path.GetFileNameWithoutExtension(file)).Where(LevelFolders.IsOfTheGame);
            // Sorted as numbers, so that 10 comes after 9 and not after 1. int.Parse throws on
            // other names and relies on the IsOfTheGame filter before it. The preview stays null
            // until SetCurrentLevelInfo paints it.
            levels.AddRange(numbers.OrderBy(static number => int.Parse(number, CultureInfo.InvariantCulture)).Select(static number => new LevelInfo(number, null, [])));
        }
        window.Levels = levels;
    }

    /// <summary>Levels of the game are painted when somebody looks at them.</summary>
    public void SetCurrentLevelInfo(LevelInfo info) =>
        window.CurrentLevelInfo = info.Preview is null && info.Name is { } name ? info with { Preview = Paint(name) } : info;

    /// <summary>Opens the level that was chosen in the window.</summary>
    public void Load() => Load(window.SelectedLevelName ?? "");

    public void Load(string name)
    {
        try
        {
            if (!DataPath.IsFileName(name) || !LevelFolders.Exists(name))
            {
                Log.Error("Bad level name!");
                OnRefused?.Invoke($"There is no level \"{name}\".");
                return;
            }
            // Has to come before the board changes: it writes the present work to a draft if it
            // differs from what was last saved or kept. It also forgets that draft's name, so that
            // the Settle inside Know doesn't delete it a moment later.
            saveController.Unsaved.Leave();
            if (LevelFolders.IsOfTheGame(name))
                LoadFromGame(name);
            else
                LoadDraft(name);
        }
        catch (Exception e) when (e is JsonException or InvalidDataException or IOException or ArgumentException)
        {
            // A draft may fail after its board was already built, so the board can show the new
            // level while its history or settings are missing.
            Log.Error(e.Message);
            OnRefused?.Invoke($"\"{name}\" can't be opened whole. {e.Message}");
        }
    }

    public void DeleteSelectedLevel() => DeleteLevel(window.SelectedLevelName);

    /// <summary>Levels of the game are deleted with the project's own tools.</summary>
    public void DeleteLevel(string? name)
    {
        // Refuses without a message; the list is read again only after something was deleted.
        if (string.IsNullOrEmpty(name) || !DataPath.IsFileName(name) || LevelFolders.IsOfTheGame(name) || !LevelFolders.Exists(name))
            return;
        Delete(name);
        UpdateLevelsInfo();
    }

    public bool LoadBoard(string levelName, out string data) => Read(levelName, PathConsts.BOARD_FILE, out data);

    public bool LoadHistory(string levelName, out string data) => Read(levelName, PathConsts.HISTORY_FILE, out data);

    public bool LoadLevelSettings(string levelName, out string data) => Read(levelName, PathConsts.PROPERTIES_FILE, out data);

    /// <summary>
    /// The sprite is null whenever the result is false.
    /// </summary>
    public bool LoadPreview(string levelName, out Sprite? sprite)
    {
        try
        {
            sprite = new Sprite(Texture.FromFile(File.ReadAllBytes(Path.Combine(LevelFolders.FolderOf(levelName), PathConsts.PREVIEW_FILE))));
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            sprite = null;
            return false;
        }
    }

    /// <summary>
    /// A level that can't be read gets no preview, but stays in the list.
    /// </summary>
    private Sprite? Paint(string name)
    {
        try
        {
            return painter.Paint(OpenedLevel.Read(LevelFolders.ExportOf(name), catalogue).Board, tab.Board);
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            Log.Error($"{name}: {e.Message}");
            return null;
        }
    }

    /// <summary>
    /// On failure the text is empty and the error is logged, so callers have to look at the result
    /// and not at the text.
    /// </summary>
    private static bool Read(string levelName, string file, out string data)
    {
        try
        {
            data = File.ReadAllText(Path.Combine(LevelFolders.FolderOf(levelName), file));
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error(e.Message);
            data = "";
            return false;
        }
    }

    /// <returns>Null for a draft that can't be shown.</returns>
    private LevelInfo? Describe(string name)
    {
        try
        {
            // A draft needs both its picture and its settings to be listed. One with damaged
            // settings is left out by the catch below, and the others still appear.
            return LoadPreview(name, out var preview) && LoadLevelSettings(name, out string settings)
                ? new LevelInfo(name, preview, EditorFiles.Read<LevelSettings>(settings).Tags)
                : null;
        }
        catch (JsonException e)
        {
            Log.Error($"{name}: {e.Message}");
            return null;
        }
    }

    private void LoadFromGame(string name)
    {
        // Read before anything is changed: if it throws, the board and history edited before are
        // still there.
        var opened = OpenedLevel.Read(LevelFolders.ExportOf(name), catalogue);
        boardController.BuildBoard(opened.Board);
        tab.History.Clear();
        TakeSettings(name, opened.Settings, opened);
    }

    private void LoadDraft(string name)
    {
        if (!LoadBoard(name, out string data))
            return;
        // Parsed before the shared state is touched, so a damaged board file leaves the former
        // level in place.
        var board = EditorFiles.Read<Board>(data);
        // Should the rest be damaged, this board must not go over the level edited before without a question.
        EditorLevelSaver.Opened = null;
        // Until TakeSettings runs, the settings still carry the former level's name. With no known
        // name, SaveController.WouldReplace finds that name on the disk and asks before writing.
        saveController.Know(null);
        tab.History.Clear();
        boardController.BuildBoard(board);
        TakeHistory(name);
        if (!LoadLevelSettings(name, out data))
            return;
        var settings = EditorFiles.Read<LevelSettings>(data);
        // ReadExport compares with tab.Board, so the board must be built by now. The settings are
        // passed along because tab.Settings is filled only afterwards, in TakeSettings.
        TakeSettings(name, settings, ReadExport(name, settings));
    }

    /// <returns>Null when there is none that helps: the draft itself is whole without it.</returns>
    private OpenedLevel? ReadExport(string name, LevelSettings settings)
    {
        string kept = Path.Combine(LevelFolders.FolderOf(name), PathConsts.FOREIGN_FILE);
        // The file kept in the draft's own folder goes before the game's export. Only from the
        // kept one are missing elements added to the board; the export serves just as the level to
        // build on.
        string export = File.Exists(kept) ? kept : LevelFolders.ExportOf(name);
        if (!File.Exists(export))
            return null;
        try
        {
            var opened = OpenedLevel.ReadBeside(export, tab.Board, settings.Shift, catalogue);
            if (export == kept)
                boardController.AddMissing(opened.Board);
            return opened;
        }
        catch (InvalidDataException e)
        {
            // The draft then opens without this level. An IOException isn't caught here and ends
            // the whole loading in Load.
            Log.Error(e.Message);
            return null;
        }
    }

    /// <summary>All up to where the designer stood; what was undone then is gone.</summary>
    private void TakeHistory(string name)
    {
        tab.History.Clear();
        if (!LoadHistory(name, out string data))
        {
            Log.Error("Change history was not loaded!");
            return;
        }
        var stored = EditorFiles.Read<History>(data);
        var commands = new Stack<Commands.IBoardCommand>();
        // Pop gives the newest group first, so the order has to be turned round. If it gives {c}
        // and then {b, a}, the stack takes c, b, a and is walked as a, b, c, which pushes the
        // oldest command first.
        while (stored.Pop() is { } group)
        {
            foreach (var command in group)
                commands.Push(command);
        }
        foreach (var command in commands)
            tab.History.Push(command);
    }

    private void TakeSettings(string name, LevelSettings settings, OpenedLevel? opened)
    {
        // Null is a valid value here: the draft has no level of the game to build on.
        EditorLevelSaver.Opened = opened;
        tab.Settings.LoadOtherSettings(settings);
        opened?.BeginEditing(tab.Board, tab.Settings);
        // Must follow the settings and BeginEditing: Know takes a snapshot of board and settings,
        // and any later change to them would count as unsaved work.
        saveController.Know(name);
        windowController.CloseLoadLevelWindow();
    }
}
