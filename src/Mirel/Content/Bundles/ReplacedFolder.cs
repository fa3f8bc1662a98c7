namespace Kernova.Bundles;

/// <summary>
/// A folder whose content is replaced as a whole. The new content is made in <see cref="Draft"/>; until it is complete the
/// old one stays, and it comes back when the game was killed in between.
/// </summary>
public sealed class ReplacedFolder(string path)
{
    private readonly string _former = path + "~old";

    public string Draft { get; } = path + "~new";

    /// <summary>Clears away what an interrupted replacement has left.</summary>
    public void Recover()
    {
        Delete(Draft);
        if (!Directory.Exists(path) && Directory.Exists(_former))
            Directory.Move(_former, path);
        Delete(_former);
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
