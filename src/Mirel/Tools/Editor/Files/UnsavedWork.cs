using Kernova.Utils.Files;

namespace LevelEditor;

/// <summary>
/// What nobody has saved lies in a draft of its own, "NAME (unsaved)": once a minute, and when another level comes or the editor ends.
/// </summary>
public sealed class UnsavedWork(EditorTab tab, SaveController saves)
{
    private const string NoName = "level";

    private string _known = "";
    private string? _draft;

    /// <summary>The board is now as it lies on the disk, or new.</summary>
    public void Settle()
    {
        _known = Describe();
        if (_draft is { } draft && LevelFolders.Exists(draft))
            LoadController.Delete(draft);
        _draft = null;
    }

    public void Keep()
    {
        string now = Describe();
        if (now == _known)
            return;
        _draft ??= FindFreeName();
        try
        {
            saves.SaveDraft(_draft, isCopy: true);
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

    /// <summary>What was left there earlier stays.</summary>
    private string FindFreeName()
    {
        string name = tab.Settings.LevelName.Trim();
        if (!DataPath.IsFileName(name))
            name = NoName;
        string draft = $"{name} (unsaved)";
        for (int i = 2; LevelFolders.Exists(draft); i++)
            draft = $"{name} (unsaved {i})";
        return draft;
    }

    private string Describe() => EditorFiles.Write(tab.Board) + EditorFiles.Write(tab.Settings);
}
