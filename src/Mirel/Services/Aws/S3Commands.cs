using System.Globalization;
using System.Net;
using Amazon.Runtime;
using Kernova.Utils.Files;

namespace Kernova.AWS.S3;

public abstract class AbstractSendToAwsS3Command : AwsBaseCommand
{
    protected abstract string GetPostedAwsS3Path();

    protected abstract Stream GetPostedStream();

    protected override void ProcessObject()
    {
        int run = RunNumber;
        string key = GetPostedAwsS3Path();
        var stream = GetPostedStream();
        AwsFacade.S3Client.PostObject(key, stream, error =>
        {
            stream.Dispose();
            if (!Executing || run != RunNumber)
                return;
            if (error is not null)
                NotifyExeptionToCrashReport(error, "Exception while posting the result object");
            else
                LogInfo($"Object {key} posted to bucket {AwsFacade.Settings.BucketName}");
            Success = error is null;
            NotifyComplete();
        });
    }
}

/// <summary>A copy of the save that the support can bring back.</summary>
public sealed class SendProgressBytesToAwsS3Command(byte[]? save) : AbstractSendToAwsS3Command
{
    protected override string GetPostedAwsS3Path()
    {
        string time = SynchronousDateTime.UtcNow.ToString("yyyyMMdd_HH:mm:ss", CultureInfo.InvariantCulture);
        return $"{AwsFacade.Settings.GetProgressSavePrefix()}{time}/{AwsFacade.Settings.SaveName}.db";
    }

    protected override Stream GetPostedStream() => new MemoryStream(save!);

    protected override void ExecInternal()
    {
        if (save is null)
            NotifyComplete();
        else
            base.ExecInternal();
    }
}

/// <summary>The save loop's way to the support.</summary>
public sealed class SupportCopy : ISaveCopy
{
    public SaveFlags Target => SaveFlags.S3;

    public bool IsOpen => AwsFacade.IsUsed;

    public bool IsDue => false;

    public ICommand Send(byte[]? save) => new SendProgressBytesToAwsS3Command(save);
}

public class LoadBytesFromAwsS3Command(string key) : AwsBaseCommand
{
    public byte[]? LoadedBytes { get; private set; }

    /// <summary>There is no such file.</summary>
    public bool IsMissing { get; private set; }

    protected override void ProcessObject()
    {
        int run = RunNumber;
        string bucket = AwsFacade.Settings.BucketName;
        LogInfo($"fetching {key} from bucket {bucket}");
        AwsFacade.S3Client.GetObject(key, (error, bytes) =>
        {
            if (!Executing || run != RunNumber)
                return;
            if (error is not null)
            {
                IsMissing = error is AmazonServiceException { StatusCode: HttpStatusCode.NotFound };
                NotifyExeptionToCrashReport(error, "Exception while loading file = " + key);
            }
            else
            {
                LoadedBytes = bytes;
                LogInfo($"Object {key} loaded from bucket {bucket} size= {bytes?.Length.ToString(CultureInfo.InvariantCulture) ?? "null"}");
            }
            Success = error is null;
            NotifyComplete();
        });
    }
}

/// <summary>A save that the support has put in order for this player.</summary>
public sealed class LoadRecoverySaveFromAwsS3Command(string saveName) : LoadBytesFromAwsS3Command(AwsFacade.Settings.GetRecoverySavePrefix() + saveName);

public enum TypeSave
{
    Support = 0,
    LastLog = 1,
}

/// <summary>Sends the support what it needs to help: the player's files, or only the last log. One at a time.</summary>
public sealed class SendSaveToAwsS3Command(TypeSave type) : AbstractSendToAwsS3Command
{
    private static SendSaveToAwsS3Command? _current;

    private readonly string _archive = Path.Combine(Storage.DataFolder, "save");

    public override void NotifyComplete()
    {
        if (!Complete && _current == this)
        {
            _current = null;
            FileFacade.DeleteSafe(_archive);
        }
        base.NotifyComplete();
    }

    protected override string GetPostedAwsS3Path()
    {
        var now = DateTimeOffset.UtcNow;
        string day = now.ToString("yyyyMMdd", CultureInfo.InvariantCulture);
        string kind = type.ToString().ToLowerInvariant();
        return $"{AwsFacade.Settings.PlayerPrefix}{day}/{kind}_{AwsFacade.Settings.SaveName}"
            + $"_rev_{NativeHelper.GetCurrentRevision()}_ver_{NativeHelper.GetCurrentVersion()}-{now.ToUnixTimeSeconds()}.zip";
    }

    protected override Stream GetPostedStream() => File.OpenRead(_archive);

    protected override void ProcessObject()
    {
        if (_current is { Executing: true })
        {
            NotifyToCrashReport("Create Save progress allready run. Concurent behavior!");
            TerminateSafe();
            return;
        }
        _current = this;
        RunThen(new CompressSaveCommand(type, _archive), packed =>
        {
            if (packed.Success)
                base.ProcessObject();
            else
                TerminateSafe();
        });
    }
}
