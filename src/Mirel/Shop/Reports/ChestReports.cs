using Chests;
using Kernova.Analytics;

namespace Mirel.Shop;

/// <summary>The player has a chest, or looks at one.</summary>
/// <param name="origin">How it came.</param>
public sealed class TrackChestsCommand(string action, string chestId, string? origin = null) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = (action, "ui", "chest", chestId);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        if (origin is not null)
            data.Origin = origin;
        data["free_av"] = ChestsManager.Instance.IsFreeChestAvailable() ? "1" : "0";
        data["ad_av"] = ChestsManager.Instance.IsAdsChestAvailable() ? "1" : "0";
        data.Location = ObjectScene.GetCurrentLocationName();
    }
}
