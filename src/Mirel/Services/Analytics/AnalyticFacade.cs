using System.Diagnostics.CodeAnalysis;
using Kernova.Utils.Cryptography;

namespace Kernova.Analytics;

/// <summary>
/// Reports how the game is used. Whoever calls this never waits and never hears of failures: reports are kept on the disk
/// until the server has confirmed them.
/// </summary>
public sealed class AnalyticFacade(IAnalyticsTracker tracker) : Inst<AnalyticFacade>
{
    private readonly IAnalyticsTracker _tracker = tracker;

    /// <summary>Where the player is.</summary>
    public static Func<string?>? LocationNameMethod { get; private set; }

    /// <summary>Every report is dropped. So it is until the start has found somebody who listens.</summary>
    public static bool SkipAnalytics { get; set; } = true;

    /// <summary>Somebody wants to know. Otherwise nothing needs to be measured.</summary>
    public static bool IsHeard => Instance is not null && !SkipAnalytics;

    /// <param name="userId">Without one, a new id is made up for this run.</param>
    public static void Init(string apiKey, string? userId, Func<string?>? locationNameMethod)
    {
        Log.RequiredInfo(nameof(AnalyticFacade), userId);
        Instance._tracker.Init(apiKey, userId.IsFilled() ? userId : UnicalIdProvider.GenerateSenderId());
        LocationNameMethod = locationNameMethod;
    }

    public void UpdateUserId(string userId)
    {
        _tracker.ChangeUserId(userId);
        Log.Verbose("ChangeUserId to = ", userId);
    }

    public static void ChangeApiKey(string apiKey)
    {
        Instance._tracker.ChangeApiKey(apiKey);
        Log.Verbose("The key of the analytics service was changed");
    }

    /// <summary>The game was installed.</summary>
    public static void TrackAppAdded()
    {
        var record = new AppAddedVO
        {
            uniqueTrackingTag = UnicalIdProvider.GenerateTrackingId(),
            shortUniqueTrackingTag = UnicalIdProvider.GenerateShortTrackingId(),
        };
        if (IsCanTrack(record))
            Instance._tracker.TrackAppAdded(record);
    }

    public static void TrackDeviceInfo(DeviceInfoVO? record)
    {
        if (IsCanTrack(record))
            Instance._tracker.TrackDeviceInfo(record);
    }

    /// <summary>The game was opened through a link.</summary>
    public static void TrackOpenURL(ThirdPartyVO? record)
    {
        if (IsCanTrack(record))
            Instance._tracker.TrackThirdParty(record);
    }

    public static void TrackCustomEvent(CustomEventVO? record)
    {
        if (IsCanTrack(record))
            Instance._tracker.TrackCustomEvent(record);
    }

    public static void TrackTempEvent(CustomEventVO? record)
    {
        if (IsCanTrack(record))
            Instance._tracker.TrackTempEvent(record);
    }

    public static void TrackRevenue(RevenueVO? record)
    {
        if (IsCanTrack(record))
            Instance._tracker.TrackRevenue(record);
    }

    public static void TrackIns(InsVO? record)
    {
        if (IsCanTrack(record))
            Instance._tracker.TrackIns(record);
    }

    public static bool IsCanTrack([NotNullWhen(true)] AbstractDataVO? record)
    {
        if (record is null)
            return false;
        if (Instance is not null)
            return !SkipAnalytics;
        Log.Warning(typeof(AnalyticFacade), "AnalyticFacade not initialized but game call track methods!");
        return false;
    }
}
