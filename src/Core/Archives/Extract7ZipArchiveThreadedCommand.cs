/*
 * Unpacks a 7z archive off the calling thread while a timer polls the progress. ExecInternal
 * starts the base command's work and books the first PollProgress; ThreadFunction runs the
 * decompressor and stores its code in Result, from which Success and ErrorMessage follow. Both
 * sides share the _progress array: the decompressor writes the percentage and the poll hands it to
 * the progress handler. Entry, path mode and handler have to be set before the command is
 * executed.
 */
using Kernova.Utils.Compress;

namespace Kernova.Commands;

/// <summary>Extracts a 7z archive on a pool thread.</summary>
/// <param name="fullPaths">Keep the archive's folders.</param>
/// <param name="entry">Only this file; null for all.</param>
[LogSegment(LogSegment.file)]
public sealed class Extract7ZipArchiveThreadedCommand(string zipPath, string extractionPath, bool fullPaths = true, string? entry = null)
    : AbstractThreadedCommand, IProgressCommand
{
    private const int UPDATE_INTERVAL_MS = 100;

    /// <summary>
    /// Result is 0 until ThreadFunction has stored a code, so 0 has a text for the time in between.
    /// A code that is missing here is shown by its number.
    /// </summary>
    private static readonly Dictionary<int, string> Errors = new()
    {
        [ExtractionResult.Success] = "Successed!",
        [ExtractionResult.NoSuchEntry] = "Could not find requested file in archive",
        [0] = "==still working==",
        [ExtractionResult.NoArchive] = "Could not open input(7z) file",
        [ExtractionResult.UnknownFormat] = "Decoder doesn't support this archive",
        [ExtractionResult.OutOfMemory] = "Can not allocate memory",
        [ExtractionResult.Damaged] = "CRC error of 7z file",
        [ExtractionResult.UnknownError] = "Unknown error",
        [ExtractionResult.BadOutputPath] = "Can not open output file (usually when the path to write to, is invalid)",
        [ExtractionResult.WriteFailed] = "Can not write output file",
        [-8] = "Can not close output file",
    };

    /// <summary>
    /// An array, so that the decompressor can write into element 0 while PollProgress reads it.
    /// </summary>
    private readonly int[] _progress = [0];
    private bool _fullPaths = fullPaths;
    private string? _entry = entry;
    private Action<ProgressEvent>? _progressEvent;

    /// <summary>One of <see cref="ExtractionResult"/>.</summary>
    public int Result { get; private set; }

    public string ErrorMessage => Errors.GetValueOrDefault(Result, $"==unknown {Result}==");

    public void SetEntry(string entry) => _entry = entry;

    /// <summary>Puts all files into the extraction folder itself.</summary>
    public void UseShortPaths() => _fullPaths = false;

    /// <summary>Replaces the one before.</summary>
    public void AddProgressHandler(Action<ProgressEvent> progressHandler) => _progressEvent = progressHandler;

    /// <summary>
    /// Once Complete is set, a repeated call returns before it could log the failure again.
    /// </summary>
    public override void NotifyComplete()
    {
        if (Complete)
            return;
        base.NotifyComplete();
        _progress[0] = 100;
        if (!Success)
            LogError(ErrorMessage, "zipPath =", zipPath, "exctractionPath =", extractionPath, "entry=", _entry);
    }

    protected override void ExecInternal()
    {
        base.ExecInternal();
        Loom.DelayCall(PollProgress, UPDATE_INTERVAL_MS);
    }

    protected override void ThreadFunction()
    {
        Result = CompressFacade.GetLzmaCompressor.Decompress7ZipFile(zipPath, extractionPath, _entry, _fullPaths, _progress);
        Success = Result == ExtractionResult.Success;
    }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        $"Result: {ErrorMessage}, _zipPath: {zipPath}, _extractionPath: {extractionPath}, _entry: {_entry}";

    /// <summary>
    /// Books itself again until the command is complete or 100 is reached. Without a handler the
    /// chain ends at its first run and nothing restarts it, so a handler added later gets no
    /// events.
    /// </summary>
    private void PollProgress()
    {
        if (_progressEvent is null || Complete)
            return;
        _progressEvent(new ProgressEvent(_progress[0]));
        LogDebug("extracting", _progress[0]);
        if (_progress[0] <= 99)
            Loom.DelayCall(PollProgress, UPDATE_INTERVAL_MS);
    }
}
