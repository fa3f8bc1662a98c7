using Kernova.Connection.Http;

namespace Kernova.Commands;

/// <summary>Fetches a picture. All who ask for the same address at the same time share one command. Only a sound picture is stored.</summary>
public sealed class DownloadTextureCommand : DownloadFileCommand
{
    private static readonly CommandsDictionary<DownloadTextureCommand> ActiveCommands = new();

    private readonly string _url;

    /// <param name="cachePath">Where to store the file, too; empty for nowhere.</param>
    public DownloadTextureCommand(string url, string cachePath = "") : base(url, cachePath, cacheToDisk: cachePath.Length > 0)
    {
        _url = url;
        ActiveCommands.Add(url, this);
    }

    public Texture? LoadedTexture { get; set; }

    /// <summary>A missing picture is no defect.</summary>
    public bool CanBeAbsent { get; set; }

    /// <summary>The running command for this address, or a new one.</summary>
    public static DownloadTextureCommand Get(string url, string cachePath = "") =>
        ActiveCommands.Get(url) ?? new DownloadTextureCommand(url, cachePath);

    public static bool IsLoading(string url) => ActiveCommands.Contains(url);

    public override void NotifyComplete()
    {
        // Before the handlers run: one that asks for the same address again gets a new command.
        ActiveCommands.Release(_url, this);
        base.NotifyComplete();
    }

    protected override void ProcessLoadedBytes(IResponse response)
    {
        string? contentType = response.GetFirstHeaderValue("CONTENT-TYPE");
        if (contentType?.Contains("image/") != true)
        {
            SetError(ErrorCodes.HTTP_ERROR, $"responseHeaders not contains image, contentType ={contentType} url={_url}");
            return;
        }
        try
        {
            LoadedTexture = Texture.FromFile(response.Data);
        }
        catch (InvalidDataException)
        {
            SetError(ErrorCodes.PARSE_ERROR, $"Fail texture was loaded, contentType ={contentType} url={_url}");
            return;
        }
        base.ProcessLoadedBytes(response);
    }

    protected override bool NeedNotifyCrashReportOnComplete() =>
        !(CanBeAbsent && errorCode == ErrorCodes.NOT_FOUND_ERROR) && base.NeedNotifyCrashReportOnComplete();
}
