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

    protected override void Refresh() => Label = AdsVideoManager.Instance.IsVideoAvailable() ? "Film" : "Film (none left)";
}
