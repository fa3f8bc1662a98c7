using Kernova.Utils.Files;

namespace LevelEditor;

/// <summary>
/// What nobody has saved lies in a draft of its own, "NAME (unsaved)": once a minute, and when another level comes or the editor ends.
/// </summary>
public sealed class UnsavedWork(EditorTab tab, SaveController saves)
{
    private const string Mark = " (unsaved)";
    private const string NoName = "level";

    private string _known = "";
    private string? _draft;

    /// <summary>The board is now as it lies on the disk, or new.</summary>
    public void Settle()
    {
        _known = Describe();
        Forget();
    }

    public void Keep()
    {
        string now = Describe();
        if (now == _known)
            return;
        string name = tab.Settings.LevelName.Trim();
        string draft = (DataPath.IsFileName(name) ? name : NoName) + Mark;
        // The level may have another name by now.
        if (draft != _draft)
            Forget();
        _draft = draft;
        try
        {
            saves.SaveDraft(draft, isCopy: true);
            _known = now;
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

    private void Forget()
    {
        // The designer may have deleted it meanwhile.
        if (_draft is { } draft && LevelFolders.Exists(draft))
            LoadController.Delete(draft);
        _draft = null;
    }

    private string Describe() => EditorFiles.Write(tab.Board) + EditorFiles.Write(tab.Settings);
}
