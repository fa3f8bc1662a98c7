using Kernova.Ad;
using Kernova.Bundles;

namespace Mirel.LiveOps;

/// <summary>A window's wish for a film from the main bar: one answer for each, until the window goes.</summary>
/// <param name="onFailed">The player has left it early, or it has not begun.</param>
/// <param name="onNoConnection">Nobody was asked for a film: the player can try again.</param>
public sealed class FilmRequest(Action onSeen, Action onFailed, Action onNoConnection)
{
    private bool _isListening;

    private static AdsVideoManager Films => AdsVideoManager.Instance;

    public void Listen()
    {
        if (_isListening)
            return;
        _isListening = true;
        Films.AdShowCompleteEvent += OnCompleteShowAds;
        Films.AdShowFailedEvent += OnFailedShowAds;
    }

    public void StopListening()
    {
        _isListening = false;
        Films.AdShowCompleteEvent -= OnCompleteShowAds;
        Films.AdShowFailedEvent -= OnFailedShowAds;
    }

    /// <summary>Films from the net begin only when the server can be reached.</summary>
    public void Start()
    {
        if (!AdAggregatorsFacade.Aggregator.NeedsConnection)
        {
            Films.ShowVideo(nameof(AdTarget.interface_v2));
            return;
        }
        var probe = new DownloadServerVersionCommand();
        probe.AddCompleteHandler(CompleteCheckInternet);
        probe.Execute();
    }

    private void CompleteCheckInternet(ICommand probe)
    {
        if (!_isListening)
            return;
        if (probe.Success)
            Films.ShowVideo(nameof(AdTarget.interface_v2));
        else
            onNoConnection();
    }

    private void OnCompleteShowAds(AdTarget target, string requestId)
    {
        if (target == AdTarget.interface_v2)
            onSeen();
    }

    private void OnFailedShowAds(AdTarget target, string requestId)
    {
        if (target == AdTarget.interface_v2)
            onFailed();
    }
}
