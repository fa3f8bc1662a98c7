using Kernova.Bundles;
using Kernova.Connection;
using Kernova.Utils.Files;
using UI.Setup.Message;

namespace Mirel.Story;

/// <summary>Fetches a comics from the content server, unless it is on this device already, and shows it.</summary>
/// <param name="repository">Null for the game's own server.</param>
public sealed class DownloadAndRunComics(string comicsName, string? repository = null) : AbstractProgressCommand
{
    /// <summary>For each file, in milliseconds. The story waits meanwhile.</summary>
    private const uint Patience = 10_000;

    private string Url => $"{repository ?? BundlesModel.Instance.RepositoryURL}comics/{Uri.EscapeDataString(comicsName)}/";

    protected override void ExecInternal()
    {
        if (!JConfigComics.IsBareName(comicsName))
        {
            LogError($"'{comicsName}' is no name for a comics");
            Terminate();
            return;
        }
        if (JConfigComics.GetConfigForComics(comicsName) is { } known)
        {
            FetchPictures(known);
            return;
        }
        if (!ConnectionFacade.IsConnected)
        {
            Terminate();
            return;
        }
        if (!FileFacade.CreateDirectorySafe(JConfigComics.GetFolder(comicsName)))
        {
            NotifySuccess();
            return;
        }
        var download = Fetch(JConfigComics.CONFIG_NAME);
        download.AddProgressHandler(OnProgress);
        RunThen(download, _ =>
        {
            if (download.Success && JConfigComics.GetConfigForComics(comicsName) is { } config)
                FetchPictures(config);
            else
                Terminate();
        });
    }

    /// <summary>What is missing after that stays invisible this time.</summary>
    private void FetchPictures(JConfigComics config)
    {
        var missing = config.Frames.Values.Select(static frame => frame.Image)
            .Where(image => JConfigComics.IsBareName(image) && !FileFacade.IsFileExists(Path.Combine(JConfigComics.GetFolder(comicsName), image!)));
        RunThen(new BoxCommand([.. missing.Distinct().Select(image => Fetch(image!))]), _ =>
            InterfaceController.Instance.ShowWindow(new ConfigurableComics(comicsName, NotifySuccess)));
    }

    private DownloadFileCommand Fetch(string file) =>
        new(Url + Uri.EscapeDataString(file), Path.Combine(JConfigComics.GetFolder(comicsName), file), useStreaming: true)
        {
            TimeOut = Patience,
            ConnectionCheckBehaviour = ConnectionCheckBehaviour.Silent,
        };
}
