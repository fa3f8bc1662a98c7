using Kernova.Analytics;

namespace KontagentCustomEvents;

/// <summary>The player has given items away.</summary>
public sealed class TrackInventorySpendCommand(TokenInventoryItem spent, PaymentSource source) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO)
    {
        (evtVO.eventName, evtVO.subtype1, evtVO.eventValue) = ("spend", "inventory", spent.Count);
        (evtVO.subtype2, evtVO.subtype3) = ReportedItem.Classify(spent.Name);
    }

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        data.SetValues(spent);
        data.SetSource(source);
    }
}

/// <summary>The player has paid from a purse.</summary>
public class TrackSpendCurrencyCommand(TokenCachedCurrency spend, PaymentSource source) : AbstractTrackCommand
{
    /// <summary>Crystals before the payment, whatever was paid with.</summary>
    private readonly int _balance = PortfolioManager.Instance.CrystalsCount + (spend.Currency == ECurrency.Crystals ? spend.Count : 0);

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3, evtVO.eventValue) = ("spend", "inventory", "currency", $"{spend.Currency}", spend.Count);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        data.SetValues(spend);
        data.SetSource(source);
        data["balance"] = _balance;
    }
}

/// <summary>The player has paid for time.</summary>
public sealed class TrackSpeedUpCommand(TokenCachedCurrency spent, PaymentSource source) : AbstractTrackCommand
{
    private readonly int _balance = PortfolioManager.Instance.CrystalsCount + spent.Count;

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3, evtVO.eventValue) = ("spend", "inventory", "currency", "crystals", spent.Count);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        (data.PrizeValue, data.BuyValue, data.RealValue) = (spent.Prize, spent.BuyCount, spent.RealCost);
        data.SetSource(source);
        data["balance"] = _balance;
    }
}

/// <summary>A recipe makes its thing, or has made it.</summary>
/// <param name="spent">What went into it.</param>
public sealed class TrackProduceCraftCommand(JConfigRecipe recipe, string source, TokenCachedItemPack spent, TrackProduceCraftCommand.ProduceActionType type)
    : AbstractTrackCommand
{
    public enum ProduceActionType
    {
        Start = 0,
        Finish = 1,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{type}", "producing", ReportedItem.KindOf(recipe.Result), recipe.Result);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        (data.Source, data.SubSource) = (source, recipe.Self);
        data.SetValues(spent);
    }
}
