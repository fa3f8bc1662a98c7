using Kernova.Analytics;
using Mirel.Economy;

namespace KontagentCustomEvents;

/// <summary>The player has given items away.</summary>
public sealed class TrackInventorySpendCommand(TokenInventoryItem spent, string source, string? subSource, string? subject = null, string? subSubject = null)
    : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO)
    {
        (evtVO.eventName, evtVO.subtype1, evtVO.eventValue) = ("spend", "inventory", spent.Count);
        (evtVO.subtype2, evtVO.subtype3) = ReportedItem.Classify(spent.Name);
    }

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        data.SetValues(spent);
        (data.Source, data.SubSource) = (source, subSource);
        data.SetSubject(subject, subSubject);
    }
}

/// <summary>The player has paid from a purse.</summary>
public class TrackSpendCurrencyCommand(TokenCachedCurrency spend, string source, string? subSource, string? subject = null, string? subSubject = null)
    : AbstractTrackCommand
{
    /// <summary>Crystals before the payment, whatever was paid with.</summary>
    private readonly int _balance = PortfolioManager.Instance.CrystalsCount + (spend.Currency == ECurrency.Crystals ? spend.Count : 0);

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3, evtVO.eventValue) = ("spend", "inventory", "currency", $"{spend.Currency}", spend.Count);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        data.SetValues(spend);
        (data.Source, data.SubSource) = (source, subSource);
        data.SetSubject(subject, subSubject);
        data["balance"] = _balance;
    }
}

/// <summary>The player has paid for time.</summary>
public sealed class TrackSpeedUpCommand(TokenCachedCurrency spent, string source, string? subSource, string? subSubject) : AbstractTrackCommand
{
    private readonly int _balance = PortfolioManager.Instance.CrystalsCount + spent.Count;

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3, evtVO.eventValue) = ("spend", "inventory", "currency", "crystals", spent.Count);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        (data.PrizeValue, data.BuyValue, data.RealValue) = (spent.Prize, spent.BuyCount, spent.RealCost);
        (data.Source, data.SubSource, data["balance"]) = (source, subSource, _balance);
        data.SetSubject("speed_up", subSubject);
    }
}
