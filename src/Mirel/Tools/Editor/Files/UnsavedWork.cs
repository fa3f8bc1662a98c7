using Kernova.Utils.Files;

namespace LevelEditor;

/// <summary>
/// What nobody has saved lies in a draft of its own, "NAME (unsaved)": once a minute, and when another level comes or the editor ends.
/// </summary>
public sealed class UnsavedWork(EditorTab tab, SaveController saves)
{
    private const string Mark = " (unsaved";
    private const string NoName = "level";

    private string _known = "";
    private string? _draft;

    /// <summary>The board is now as it lies on the disk, or new.</summary>
    public void Settle()
    {
        _known = Describe();
        Delete(_draft);
        _draft = null;
    }

    public void Keep()
    {
        string now = Describe();
        if (now == _known)
            return;
        string name = tab.Settings.LevelName.Trim();
        if (!DataPath.IsFileName(name))
            name = NoName;
        string? former = _draft;
        if (former?.StartsWith(name + Mark, StringComparison.Ordinal) != true)
            _draft = FindFree(name);
        try
        {
            saves.SaveDraft(_draft!, isCopy: true);
            _known = now;
            // The level may have another name by now.
            if (former != _draft)
                Delete(former);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Error(e.Message);
        }
    }

    /// <summary>Another level comes.</summary>
    public void Leave()
    {
        Keep();
        _draft = null;
    }

    /// <summary>What was left there earlier stays.</summary>
    private static string FindFree(string name)
    {
        string draft = $"{name}{Mark})";
        for (int i = 2; LevelFolders.Exists(draft); i++)
            draft = $"{name}{Mark} {i})";
        return draft;
    }

    /// <summary>The designer may have done it already.</summary>
    private static void Delete(string? draft)
    {
        if (draft is not null && LevelFolders.Exists(draft))
            LoadController.Delete(draft);
    }

    private string Describe() => EditorFiles.Write(tab.Board) + EditorFiles.Write(tab.Settings);
}
