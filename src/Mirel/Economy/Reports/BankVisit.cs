using Kernova.Analytics;

namespace KontagentCustomEvents;

/// <summary>What has led the player to the bank. All reports of the visit tell it.</summary>
public static class BankTrackingCacheManager
{
    public static AnalyticsGameDataVO CachedData { get; private set; } = new();

    public static void ClearCache() => CachedData = new AnalyticsGameDataVO();

    /// <param name="shortage">Crystals that the player lacks; null when it isn't about that.</param>
    public static void CacheItem(PaymentSource source, int? shortage = null)
    {
        CachedData = new AnalyticsGameDataVO { Source = source.Source, SubSource = source.SubSource, Subject = source.Subject, Subsubject = source.SubSubject };
        CachedData["balance"] = PortfolioManager.Instance.CrystalsCount;
        CachedData["shortage"] = shortage;
    }
}

/// <summary>Tells all that is known of the visit to the bank.</summary>
public abstract class TrackBankBaseCommand(string name, string subType2) : AbstractTrackCommand
{
    protected static AnalyticsGameDataVO Visit => BankTrackingCacheManager.CachedData;

    protected virtual int Balance => PortfolioManager.Instance.CrystalsCount;

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = (name, "bank", subType2, "crystals");

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        (Visit["balance"], Visit["currency"]) = (Balance, NativeHelper.GetCountryCurrencyCode());
        data.CopyData(Visit);
    }
}

/// <summary>Crystals have come from the bank, a level or an offer.</summary>
public sealed class TrackReceiveCurrencyCommand(int v) : TrackBankBaseCommand("receive", "currency")
{
    protected override int Balance => base.Balance - v;

    protected override void BaseFillEventVO(CustomEventVO evtVO)
    {
        base.BaseFillEventVO(evtVO);
        (evtVO.subtype1, evtVO.eventValue) = ("inventory", v);
    }

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        Visit.Origin ??= "buy";
        base.BaseFillData(data);
    }
}
