using System.Text;
using Kernova.Utils.Files;
using Match3;

namespace LevelEditor;

/// <summary>Writes the edited level to the disk.</summary>
public sealed class SaveController(ILevelEditorSaver exporter, EditorTab tab, BoardPainter painter)
{
    /// <summary>What this level was called when it was opened or saved last.</summary>
    private string? _knownName;

    /// <summary>A level of another name would be replaced: whoever listens asks the designer and calls back to go on.</summary>
    public event Action<string, Action>? OnReplace;

    /// <summary>Why nothing was saved, and which cell it is about.</summary>
    public event Action<string, IntVector2?>? OnRefused;

    public event Action<string>? OnSaved;

    /// <summary>The level on the board has this name on the disk.</summary>
    public void Know(string? name) => _knownName = name;

    public void TrySaveCurrentLevel()
    {
        string name = tab.Settings.LevelName.Trim();
        if (WouldReplace(name))
        {
            OnReplace?.Invoke(name, () =>
            {
                // The answer was for this name only.
                if (tab.Settings.LevelName.Trim() == name)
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
        string name = tab.Settings.LevelName.Trim();
        return LevelFolders.IsOfTheGame(name) || WouldReplace(name) || Save();
    }

    /// <returns>False after an error. Without a name there is nothing to do.</returns>
    public bool Save()
    {
        string name = tab.Settings.LevelName.Trim();
        if (name.Length == 0)
            return true;
        try
        {
            if (!DataPath.IsFileName(name))
                throw new InvalidDataException($"\"{name}\" is no name for a file.");
            // A draft may be unfinished; only the game's own form of it has to wait then.
            if (!LevelFolders.IsOfTheGame(name))
                SaveDraft(name);
            exporter.Save(tab.Board, tab.Settings);
            Know(name);
            OnSaved?.Invoke(name);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or LevelFaultException)
        {
            Log.Error(e.Message);
            OnRefused?.Invoke(e.Message, (e as LevelFaultException)?.Cell);
            return false;
        }
    }

    public void SaveBoard(string levelName) => Write(levelName, PathConsts.BOARD_FILE, Encoding.UTF8.GetBytes(EditorFiles.Write(tab.Board)));

    public void SaveHistory(string levelName) => Write(levelName, PathConsts.HISTORY_FILE, Encoding.UTF8.GetBytes(EditorFiles.Write(tab.History)));

    public void SaveLevelSettings(string levelName) => Write(levelName, PathConsts.PROPERTIES_FILE, Encoding.UTF8.GetBytes(EditorFiles.Write(tab.Settings)));

    public void SaveScreenShot(string levelName) => Write(levelName, PathConsts.PREVIEW_FILE, GetBoardScreenShot());

    public byte[] GetBoardScreenShot()
    {
        tab.Markers.ClearMarkers();
        tab.ElementConflicts.Clear();
        return painter.Paint();
    }

    private bool WouldReplace(string name) =>
        name.Length > 0 && name != _knownName && DataPath.IsFileName(name) && LevelFolders.Exists(name);

    private void SaveDraft(string name)
    {
        Directory.CreateDirectory(LevelFolders.FolderOf(name));
        SaveBoard(name);
        SaveHistory(name);
        SaveLevelSettings(name);
        SaveScreenShot(name);
        if (EditorLevelSaver.WriteForeign(tab.Board, tab.Settings) is { } level)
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
