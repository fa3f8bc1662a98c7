/*
 * Turns the bytes of an asset package, read from the disk or fetched from the server, into an open
 * AssetPackage. Each command runs once, and its caller takes the result in a completion handler,
 * where a null Bundle means that nothing could be opened. Closing the package is left to the
 * caller. The web command also keeps the raw bytes, which the package commands write to the cache.
 */
using Kernova.Connection;
using Kernova.Connection.Http;
using Kernova.Utils.Cryptography;

namespace Kernova.Bundles;

/// <summary>Opens a package that lies on the disk.</summary>
/// <param name="crc">What its checksum must be; 0 for any.</param>
public sealed class LoadAssetBundleFromFileCommand(string path, uint crc = 0) : AbstractCommand
{
    public AssetPackage? Bundle { get; private set; }

    protected override void ExecInternal()
    {
        try
        {
            byte[] bytes = File.ReadAllBytes(path);
            // A wrong checksum throws nothing: Bundle stays null and the command fails, just as it
            // does for an unreadable file.
            if (crc == 0 || (uint)OptimizedCRC32.Compute(bytes) == crc)
                Bundle = AssetPackage.Open(bytes, Path.GetFileName(path));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            LogWarning(e.Message);
        }
        Success = Bundle.IsAlive();
        // On this failure LoadGameBundleCommand deletes the cached file and looks for the package
        // elsewhere.
        if (!Success)
            NotifyToCrashReport("LoadBundle Bundle is null");
        NotifyComplete();
    }

    protected override string GetLogName() => $"{base.GetLogName()} path = {path}";
}

/// <summary>Fetches the package of an asset from the server and opens it.</summary>
public sealed class LoadAssetBundleFromWebCommand : AbstractServiceCommand
{
    private const int MAX_RETRY_COUNT = 5;
    private const long RETRY_TIMEOUT = 1000;
    private const long RETRY_CHECK_INTERNET_TIMEOUT = 3000;

    private readonly GameBundlePathHelper _pathHelper;

    public LoadAssetBundleFromWebCommand(GameBundlePathHelper pathHelper)
    {
        _pathHelper = pathHelper;
        method = HTTPMethods.Get;
        priority = pathHelper.Priority;
        endpoint = pathHelper.GetBundleUrl() ?? "";
        autoNotify = false;
    }

    public AssetPackage? Bundle { get; private set; }

    /// <summary>
    /// Set only after the bytes have opened as a package, so a damaged response is not written to
    /// the cache.
    /// </summary>
    public byte[]? LoadedBundlesBytes { get; private set; }

    protected override void ExecInternal()
    {
        if (!AssetsDebugger.UseLocalAssets)
        {
            base.ExecInternal();
            return;
        }
        // With local assets the endpoint is a file path, which GetBundleUrl builds on the local
        // repository folder.
        if (File.Exists(endpoint))
            Open(File.ReadAllBytes(endpoint));
        else
            (errorCode, errorMessage) = (ErrorCodes.NOT_FOUND_ERROR, $"There is no package \"{endpoint}\"");
        NotifyComplete();
    }

    protected override void ProcessSuccessResponse(IResponse response)
    {
        Open(response.Data);
        // Completes whether or not the bytes opened; handlers tell the difference by Bundle.
        NotifyComplete();
    }

    protected override void ProcessError()
    {
        // A missing package is final and is not asked for again.
        if (errorCode == ErrorCodes.NOT_FOUND_ERROR)
        {
            NotifyComplete();
            return;
        }
        LogError($"Error downloading asset bundle, {_pathHelper}; attempt {repeatCount}/{MAX_RETRY_COUNT}...");
        // Until repeatCount reaches 5 the command stays incomplete and its callers wait. The delay
        // before the next attempt is 1000 with a connection and 3000 without.
        if (repeatCount >= MAX_RETRY_COUNT)
            NotifyComplete();
        else
            Loom.DelayCall(RetryOnce(), ConnectionFacade.IsConnected ? RETRY_TIMEOUT : RETRY_CHECK_INTERNET_TIMEOUT);
    }

    protected override string GetLogName() => $"{base.GetLogName()} {_pathHelper} repeatCount = {repeatCount}";

    private void Open(byte[] bytes)
    {
        if (bytes.Length == 0)
        {
            (errorCode, errorMessage) = (ErrorCodes.PARSE_ERROR, "Response data is null");
            return;
        }
        try
        {
            Bundle = AssetPackage.Open(bytes, _pathHelper.Key);
            LoadedBundlesBytes = bytes;
            errorCode = ErrorCodes.NO_ERROR;
        }
        catch (InvalidDataException)
        {
            (errorCode, errorMessage) = (ErrorCodes.PARSE_ERROR, "Can't create bundle from byte[] with length = " + bytes.Length);
        }
    }
}
