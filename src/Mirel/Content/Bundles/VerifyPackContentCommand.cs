using System.Globalization;

namespace Kernova.Bundles;

/// <summary>Whether all files of a pack are there, undamaged, and of the version that the device should have.</summary>
/// <param name="root">Where the pack is unpacked; left out, where packs are installed.</param>
public sealed class VerifyPackContentCommand(string clusterName, string? root = null) : AbstractThreadedCommand
{
    private readonly string _root = root ?? Storage.DataFolder;
    private string? _stamp;

    public string? ErrorMessage { get; private set; }

    /// <summary>The files fit together, though they may be of another version.</summary>
    public bool IsWhole { get; private set; }

    protected override void ExecInternal()
    {
        string pack = BundlesModel.Instance.GetActualClusterPackName(clusterName) ?? "";
        _stamp = pack[(pack.LastIndexOf(BundlesSysConst.FILENAME_DELITER) + 1)..];
        base.ExecInternal();
    }

    protected override void ThreadFunction()
    {
        string? fault = FindFault(out bool isOtherVersion);
        IsWhole = fault is null;
        if (fault is null && isOtherVersion)
            fault = "wrong timestamp";
        Success = fault is null;
        if (fault is null)
            return;
        ErrorMessage = $"Content verification '{clusterName}' failed: {fault}";
        Log.WarningThreadSafe(ErrorMessage);
    }

    private string? FindFault(out bool isOtherVersion)
    {
        isOtherVersion = false;
        string path = PackDescription.GetPath(clusterName, _root);
        if (!File.Exists(path))
            return $"'{path}' not exists";
        var description = PackDescription.Load(clusterName, path);
        if (description.FilesCrcMap.Count == 0)
            return "checksums empty";
        isOtherVersion = description.Stamp?.ToString(CultureInfo.InvariantCulture) != _stamp;
        return description.FilesCrcMap.AsParallel().AsOrdered().Select(FindFault).FirstOrDefault(static fault => fault is not null);
    }

    private string? FindFault(KeyValuePair<string, int> listed)
    {
        string file = Path.Combine(_root, listed.Key);
        if (!File.Exists(file))
            return $"'{file}' not exist";
        return PackCRC.GetCRCForFile(file) == listed.Value ? null : $"'{file}' CRC invalid";
    }
}
