using Kernova.Utils.Files;

namespace Kernova.Bundles;

/// <summary>
/// A folder whose content is replaced as a whole. The new content is made in <see cref="Draft"/>; until it is complete the
/// old one stays, and it comes back when the game was killed in between.
/// </summary>
public sealed class ReplacedFolder(string path)
{
    private readonly string _former = path + "~old";
    private readonly string _next = path + "~next";

    public string Draft { get; } = path + "~new";

    /// <summary>Clears away what an interrupted replacement has left.</summary>
    public void Recover()
    {
        Delete(Draft);
        if (!Directory.Exists(path) && Directory.Exists(_former))
            Directory.Move(_former, path);
        Delete(_former);
    }

    /// <summary>Somebody still reads the old content: the next start takes the draft.</summary>
    public void LeaveDraft()
    {
        Delete(_next);
        Directory.Move(Draft, _next);
    }

    /// <inheritdoc cref="TakeDraft"/>
    public void TakeLeft(Action forgetFormer)
    {
        if (!Directory.Exists(_next))
            return;
        Directory.Move(_next, Draft);
        TakeDraft(forgetFormer);
    }

    /// <summary>Nothing of it stays.</summary>
    public void Remove()
    {
        foreach (string folder in (ReadOnlySpan<string>)[path, Draft, _former, _next])
            FileFacade.DeleteDirectoryRecursiveSafe(folder);
    }

    /// <param name="forgetFormer">Drops whatever is known of the old content. The folder is gone at that moment.</param>
    public void TakeDraft(Action forgetFormer)
    {
        if (Directory.Exists(path))
            Directory.Move(path, _former);
        try
        {
            forgetFormer();
            Directory.Move(Draft, path);
        }
        catch
        {
            Recover();
            throw;
        }
        Delete(_former);
    }

    private static void Delete(string folder)
    {
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
    }
}
