
namespace Mirel.Economy;

/// <summary>What the player has of one currency. It changes the record in the save itself.</summary>
public sealed class CurrencyWallet(Func<TokenCachedCurrency?> findRecord)
{
    /// <summary>Gets the new balance, and whether it may show at once: otherwise something flies to the counter first.</summary>
    public event Action<int, bool>? OnChanged;

    public int Count => token?.Count ?? 0;

    /// <summary>Asked anew each time: the whole save can be replaced by another one.</summary>
    private TokenCachedCurrency? token => findRecord();

    public void AddPrize(int amount, bool waitForDrop)
    {
        if (token is not { } record)
            return;
        record.Prize += amount;
        Notify(amount, !waitForDrop);
    }

    public void AddBuyHistory(TokenCachedCurrencyPack data, bool waitForDrop)
    {
        if (token is not { } record)
            return;
        record.AddBuyHistory(data);
        Notify(data.BuyValue, !waitForDrop);
    }

    /// <returns>The part that was spent; null, and nothing spent, when there is not enough.</returns>
    public TokenCachedCurrency? Spend(ECurrency currency, int amount)
    {
        var spent = token?.Substract(currency, amount);
        if (spent is not null)
            Notify(-amount, immediateUpdate: true);
        return spent;
    }

    public void SetToZero()
    {
        if (token is { } record)
            Spend(record.Currency, record.Count);
    }

    /// <summary>The money has moved already: whoever fails to hear of it does not stop what it pays for.</summary>
    private void Notify(int delta, bool immediateUpdate)
    {
        EngineLog.Guard((token, delta), static change => CountIn(change.token, change.delta));
        foreach (var listener in Delegate.EnumerateInvocationList(OnChanged))
            EngineLog.Guard((listener, Count, immediateUpdate), static call => call.listener(call.Count, call.immediateUpdate));
    }

    private static void CountIn(TokenCachedCurrency? record, int delta)
    {
        switch (record?.Currency)
        {
            case ECurrency.Crystals:
                Stats.SetParam(StatParam.hard_balance, record.Count);
                break;
            case ECurrency.Coins:
                Stats.SetParam(StatParam.coin_balance, record.Count);
                if (delta > 0)
                    Stats.SetParam(StatParam.coin_receive, int.CreateSaturating((long)Stats.GetIntParam(StatParam.coin_receive) + delta));
                else if (delta < 0)
                    Stats.SetParam(StatParam.coin_spent, Stats.GetIntParam(StatParam.coin_spent) - delta);
                break;
            default:
                BugTrack.NotifyError(BugData.Get(typeof(CurrencyWallet)).Add("Setting stats for unknown currency!"));
                break;
        }
    }
}
