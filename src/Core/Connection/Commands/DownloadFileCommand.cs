using System.Globalization;
using Kernova.Connection.Http;
using Kernova.Utils.Files;

namespace Kernova.Commands;

/// <summary>
/// Fetches a file into memory or onto the disk. A file appears under its name only when it is whole; until then an older one
/// stays.
/// </summary>
/// <param name="useStreaming">Take the body in pieces as it arrives, with progress.</param>
public class DownloadFileCommand : AbstractServiceCommand
{
    /// <summary>A file has it until it is whole.</summary>
    public const string PART_EXTENSION = ".part";

    private const long GuessedLength = 5 * 1024 * 1024;
    private const string EmptyBody = "Downloaded bytes in null";
    private const string NotStored = "Can't cache file on disk";

    private readonly bool _useStreaming;
    private readonly bool _cacheToDisk;
    private byte[]? _loadedBytes;
    private MemoryStream? _cacheStream;
    private Action<ProgressEvent>? _progressEvent;

    public DownloadFileCommand(string url, string? path = null, bool useStreaming = false, bool cacheToDisk = true)
    {
        endpoint = url;
        method = HTTPMethods.Get;
        FilePath = path ?? "";
        _useStreaming = useStreaming;
        _cacheToDisk = cacheToDisk;
    }

    /// <summary>Expected size in bytes; 0 while unknown.</summary>
    public long DownloadLength { get; private set; }

    /// <summary>Bytes received so far.</summary>
    public long DownloadProgress { get; private set; }

    /// <summary>On a full disk, ask the player to make room and then go on. Otherwise the command fails.</summary>
    public bool AsksForRoom { get; set; } = true;

    /// <summary>Without one the file goes to the cache folder.</summary>
    public string FilePath { get; set; }

    /// <summary>The body, for completion handlers: afterwards it is released.</summary>
    public byte[]? LoadedBytes => _loadedBytes ??= _cacheStream?.ToArray();

    private string SidePath => FilePath + PART_EXTENSION;

    public override void AddProgressHandler(Action<ProgressEvent> progressHandler) => AddHandler(ref _progressEvent, progressHandler);

    public override void NotifyComplete()
    {
        if (!Complete)
        {
            _progressEvent = null;
            if (_useStreaming && _cacheToDisk && FilePath.Length > 0)
                FileFacade.DeleteSafe(SidePath);
        }
        base.NotifyComplete();
        if (Complete)
            ForgetBody();
    }

    protected override void ExecRequest()
    {
        AbortRequest();
        ForgetBody();
        (DownloadLength, DownloadProgress) = (0, 0);
        if (string.IsNullOrEmpty(endpoint))
            Fail(ErrorCodes.UNKNOWN_ERROR, "file url is null or not set");
        else if (_cacheToDisk && !PrepareTargetPath())
            Fail(ErrorCodes.CACHE_ERROR, "Can't prepare target cache path!");
        else
            SendData(null);
    }

    protected override IRequest CreateRequest()
    {
        var created = base.CreateRequest();
        if (created.IsSupportStreaming)
            created.UseStreaming = _useStreaming;
        return created;
    }

    protected override void ResultHandler(IRequest request, IResponse? response)
    {
        try
        {
            if (request.State == RequestStates.Processing && response is not null)
                ProcessFragments(response);
            else if (request.State == RequestStates.Finished && response is { IsSuccess: true })
                FinishDownload(request, response);
            else
                base.ResultHandler(request, response);
        }
        catch (Exception e)
        {
            AbortRequest();
            LogError(e.Message, e.StackTrace);
            Fail(ErrorCodes.PARSE_ERROR, e.Message);
        }
    }

    /// <summary>Takes the whole body of a download that was not streamed.</summary>
    protected virtual void ProcessLoadedBytes(IResponse response)
    {
        _loadedBytes = response.Data;
        errorCode = ErrorCodes.NO_ERROR;
        if (_cacheToDisk && !FileFacade.WriteAllBytesSafe(FilePath, _loadedBytes))
            SetError(ErrorCodes.CACHE_ERROR, NotStored);
    }

    /// <summary>A full disk has a notice of its own.</summary>
    protected override bool NeedNotifyCrashReportOnComplete() =>
        errorCode != ErrorCodes.CACHE_ERROR && base.NeedNotifyCrashReportOnComplete();

    protected void SetError(ErrorCodes code, string message)
    {
        errorCode = code;
        errorMessage = message;
    }

    private void Fail(ErrorCodes code, string message)
    {
        SetError(code, message);
        TerminateSafe();
    }

    private bool PrepareTargetPath()
    {
        if (FilePath.Length == 0)
            FilePath = Path.Combine(Storage.CacheFolder, Path.GetFileNameWithoutExtension(new Uri(endpoint).AbsolutePath));
        else if (Path.GetDirectoryName(FilePath) is { Length: > 0 } folder && !FileFacade.CreateDirectorySafe(folder))
            return false;
        FilePath = FilePath.Replace('\\', '/');
        if (FileFacade.IsFileExists(FilePath))
            LogWarning($"Overwriting file at {FilePath} with file from {endpoint}");
        return !FileFacade.IsFileExists(SidePath) || FileFacade.DeleteSafe(SidePath);
    }

    private void FinishDownload(IRequest request, IResponse response)
    {
        if (request.UseStreaming)
        {
            LogInfo("Streaming request Finished:", response.IsStreamingFinished);
            if (!ProcessFragments(response) || !response.IsStreamingFinished)
                return;
            LogInfo("Request Streaming Finished! DownloadedSize =", DownloadProgress);
            if (DownloadProgress == 0)
                SetError(ErrorCodes.UNKNOWN_ERROR, EmptyBody);
            else
                KeepStreamed();
        }
        else if (response.Data.Length == 0)
        {
            SetError(ErrorCodes.UNKNOWN_ERROR, EmptyBody);
        }
        else
        {
            LogInfo("DownloadedSize =", response.Data.Length);
            ProcessLoadedBytes(response);
        }
        this.request = null;
        TerminateSafe();
    }

    private void KeepStreamed()
    {
        if (_cacheToDisk)
            File.Move(SidePath, FilePath, overwrite: true);
        errorCode = ErrorCodes.NO_ERROR;
    }

    /// <returns>False when the disk is full: the download has failed, or starts anew once the player has made room.</returns>
    private bool ProcessFragments(IResponse response)
    {
        if (DownloadLength == 0)
            DownloadLength = ReadLength(response);
        var fragments = response.GetStreamedFragments() ?? [];
        if (!_cacheToDisk && DownloadProgress > IResponse.MostBytesInMemory)
            throw new InvalidDataException($"The file is larger than {IResponse.MostBytesInMemory} bytes");
        try
        {
            using var file = _cacheToDisk ? new FileStream(SidePath, FileMode.Append) : null;
            Stream target = file ?? (Stream)(_cacheStream ??= new MemoryStream());
            foreach (byte[] fragment in fragments)
                target.Write(fragment);
        }
        catch (IOException e) when (FileFacade.IsDiskFull(e))
        {
            AbortRequest();
            FileFacade.DeleteSafe(SidePath);
            if (AsksForRoom)
                FileFacade.DiskIsFullException(Retry);
            else
                Fail(ErrorCodes.CACHE_ERROR, NotStored);
            return false;
        }
        DownloadProgress += fragments.Sum(static fragment => (long)fragment.Length);
        if (fragments.Count > 0)
            CallHandlers(_progressEvent, new ProgressEvent(DownloadProgress * 100 / DownloadLength, DownloadProgress, DownloadLength), "progressEvent");
        return true;
    }

    private long ReadLength(IResponse response)
    {
        string? header = response.GetFirstHeaderValue("content-length");
        if (string.IsNullOrEmpty(header))
        {
            LogInfo("Streaming Content Length is empty.");
            return GuessedLength;
        }
        long length = long.Parse(header, CultureInfo.InvariantCulture);
        LogInfo("DownloadLength =", length);
        return length;
    }

    private void ForgetBody()
    {
        _loadedBytes = null;
        _cacheStream = null;
    }
}
