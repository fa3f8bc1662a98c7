using System.Text;
using Kernova.Utils.Files;
using Match3;

namespace LevelEditor;

/// <summary>Writes the edited level to the disk.</summary>
public sealed class SaveController
{
    private readonly ILevelEditorSaver _exporter;
    private readonly EditorTab _tab;
    private readonly BoardPainter _painter;

    /// <summary>What this level was called when it was opened or saved last.</summary>
    private string? _knownName;

    public SaveController(ILevelEditorSaver exporter, EditorTab tab, BoardPainter painter)
    {
        (_exporter, _tab, _painter) = (exporter, tab, painter);
        Unsaved = new UnsavedWork(tab, this);
    }

    /// <summary>A level of another name would be replaced: whoever listens asks the designer and calls back to go on.</summary>
    public event Action<string, Action>? OnReplace;

    /// <summary>Why the level was not saved, or only as a draft, and which cell it is about.</summary>
    public event Action<string, IntVector2?>? OnRefused;

    public event Action<string>? OnSaved;

    public UnsavedWork Unsaved { get; }

    /// <summary>The level on the board has this name on the disk; null for a new one.</summary>
    public void Know(string? name)
    {
        _knownName = name;
        Unsaved.Settle();
    }

    public void TrySaveCurrentLevel()
    {
        string name = _tab.Settings.LevelName.Trim();
        if (name.Length == 0)
            OnRefused?.Invoke("Not saved. The level has no name.", null);
        else if (WouldReplace(name))
        {
            OnReplace?.Invoke(name, () =>
            {
                // The answer was for this name only.
                if (_tab.Settings.LevelName.Trim() == name)
                    Save();
                else
                    TrySaveCurrentLevel();
            });
        }
        else
            Save();
    }

    /// <summary>Keeps a draft before it is played. Levels of the game, and drafts of the same name, change only when somebody says so.</summary>
    /// <inheritdoc cref="Save"/>
    public bool SaveBeforePlay()
    {
        string name = _tab.Settings.LevelName.Trim();
        return LevelFolders.IsOfTheGame(name) || WouldReplace(name) || Save();
    }

    /// <returns>False after an error. Without a name there is nothing to do.</returns>
    public bool Save()
    {
        string name = _tab.Settings.LevelName.Trim();
        if (name.Length == 0)
            return true;
        bool isDraft = !LevelFolders.IsOfTheGame(name);
        try
        {
            if (!DataPath.IsFileName(name))
                throw new InvalidDataException($"\"{name}\" is no name for a file.");
            // A draft may be unfinished; only the game's own form of it has to wait then.
            if (isDraft)
            {
                SaveDraft(name);
                Know(name);
            }
            _exporter.Save(_tab.Board, _tab.Settings);
            Know(name);
            OnSaved?.Invoke(name);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or LevelFaultException)
        {
            Log.Error(e.Message);
            var fault = e as LevelFaultException;
            string outcome = isDraft && fault is not null ? "Saved as a draft that can't be played yet." : "Not saved.";
            OnRefused?.Invoke($"{outcome} {e.Message}", fault?.Cell);
            return false;
        }
    }

    public void SaveBoard(string levelName) => Write(levelName, PathConsts.BOARD_FILE, Encoding.UTF8.GetBytes(EditorFiles.Write(_tab.Board)));

    public void SaveHistory(string levelName) => Write(levelName, PathConsts.HISTORY_FILE, Encoding.UTF8.GetBytes(EditorFiles.Write(_tab.History)));

    public void SaveLevelSettings(string levelName) => Write(levelName, PathConsts.PROPERTIES_FILE, Encoding.UTF8.GetBytes(EditorFiles.Write(_tab.Settings)));

    public void SaveScreenShot(string levelName) => Write(levelName, PathConsts.PREVIEW_FILE, GetBoardScreenShot());

    public byte[] GetBoardScreenShot()
    {
        _tab.Markers.ClearMarkers();
        _tab.ElementConflicts.Clear();
        return _painter.Paint();
    }

    private bool WouldReplace(string name) =>
        name.Length > 0 && name != _knownName && DataPath.IsFileName(name) && LevelFolders.Exists(name);

    /// <summary>All but the game's own form of the level.</summary>
    /// <inheritdoc cref="EditorLevelSaver.WriteForeign"/>
    public void SaveDraft(string name, bool isCopy = false)
    {
        Directory.CreateDirectory(LevelFolders.FolderOf(name));
        SaveBoard(name);
        SaveHistory(name);
        SaveLevelSettings(name);
        SaveScreenShot(name);
        if (EditorLevelSaver.WriteForeign(_tab.Board, _tab.Settings, isCopy) is { } level)
            Write(name, PathConsts.FOREIGN_FILE, Encoding.UTF8.GetBytes(level));
        else
            File.Delete(Path.Combine(LevelFolders.FolderOf(name), PathConsts.FOREIGN_FILE));
    }

    /// <summary>The last file stays whole until the new one is.</summary>
    private static void Write(string levelName, string file, byte[] content)
    {
        string path = Path.Combine(LevelFolders.FolderOf(levelName), file);
        File.WriteAllBytes(path + "~", content);
        File.Move(path + "~", path, overwrite: true);
    }
}
