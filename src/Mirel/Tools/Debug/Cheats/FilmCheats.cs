using Mirel.LiveOps;

namespace Mirel.Debuggers;

/// <summary>Shows a film as the button of the main bar would get it, also between the rows of films.</summary>
public sealed class CheatAdsVideoInit : CheatsButton
{
    public override void Function()
    {
        FoldPanel();
        AdsVideoManager.Instance.ShowVideo(nameof(AdTarget.interface_v2));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        AdsVideoManager.Instance.VideoAvailabilityChangedEvent += VideoLoadedHandler;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        AdsVideoManager.Instance.VideoAvailabilityChangedEvent -= VideoLoadedHandler;
    }

    protected override void Refresh() => VideoLoadedHandler(AdsVideoManager.Instance.IsVideoAvailable());

    private void VideoLoadedHandler(bool isAvailable) => Label = isAvailable ? "Film" : "Film (none left)";
}
