namespace Mirel.Crafting;

/// <summary>
/// For a while all that a repair lacks costs less. Who has paid little for earlier repairs gets more off. For machines it is
/// remembered when the window closes.
/// </summary>
public sealed class RepairDiscount(string objectName, bool isRemembered, bool isAllowed)
{
    /// <summary>So many of the last repairs count.</summary>
    private const int FIRST_DISCOUNT_POINT_COUNT = 2;

    private const float DefaultDiscount = 0.2f;
    private const float Smallest = 0.000001f;

    private int _oldCost;

    public TokenMonetizationPointData Data { get; private set; } = new();

    /// <summary>Its time goes on while the window is closed.</summary>
    public bool IsRemembered => isRemembered;

    public bool IsRunning => Data.Discount > 0 && SecondsLeft > 0;

    public int SecondsLeft => Data.DiscountEnd - SynchronousDateTime.UtcNowTimeStamp;

    /// <summary>0 when there is none.</summary>
    public int Percent => (Data.Discount * 100).FloorToInt1But0();

    /// <summary>Whether it is a sale, for reports.</summary>
    public string Subject => Data.Discount > Smallest ? "buy_all_offer" : "buy_all";

    private static JConfigDiscount? Rules => ConfigManager.GetConfig<JConfigDiscount>(JConfigDiscount.CONFIG_PATH);

    private static List<TokenMonetizationPointData> Points => SaveFacade.UserInfo.MonetizationPointList;

    /// <param name="startCost">Of all that the repair needs.</param>
    /// <param name="missingCost">Of what is missing.</param>
    /// <returns>What it costs now.</returns>
    public int Apply(float startCost, float missingCost)
    {
        _oldCost = missingCost.FloorToInt1But0();
        if (isRemembered)
            Data = SaveFacade.Machines.GetMonetizationPointData(objectName);
        // As long as there are no sales, none is missed.
        if (Data.DiscountEnd == 0 && Rules is { After: { Length: > 0 } line } && SaveFacade.Quests.GetQuestLine(line) is not { Completed: true })
            return _oldCost;
        if (Data.DiscountEnd == 0)
            Begin(startCost);
        // It lasts no longer, even after the clock was set back.
        if (SecondsLeft > Data.Duration)
            Data.DiscountEnd = SynchronousDateTime.UtcNowTimeStamp + Data.Duration;
        if (SecondsLeft <= 0)
            End();
        int cost = GetCost(Data.Discount);
        // One that saves no whole crystal is none.
        if (cost == _oldCost)
            Data.Discount = 0;
        return cost;
    }

    /// <summary>Its time is over.</summary>
    public void End()
    {
        if (Data.Discount > Smallest)
            Report(DiscountEvent.Timeout, 0);
        (Data.DiscountEnd, Data.Duration, Data.Discount) = (SynchronousDateTime.UtcNowTimeStamp, 0, 0);
    }

    public void AddPay(int crystals) => Data.Payed += crystals;

    public void ReportSpent(int crystals) => Report(DiscountEvent.Spend, crystals);

    /// <summary>The repair is paid: what was spent on it decides on the next discounts.</summary>
    public void Complete()
    {
        if (Data.FullCost <= 0)
            return;
        (Data.Discount, Data.DiscountEnd) = (0, 0);
        Points.Add(new TokenMonetizationPointData { FullCost = Data.FullCost, Payed = Data.Payed });
        (Data.FullCost, Data.Payed) = (0, 0);
        if (Points.Count > FIRST_DISCOUNT_POINT_COUNT)
            Points.RemoveAt(0);
    }

    private int GetCost(float discount) => ((1 - discount) * _oldCost).FloorToInt1But0();

    private void Begin(float startCost)
    {
        int now = SynchronousDateTime.UtcNowTimeStamp;
        if (!isAllowed || Rules is not { IsActive: true } rules)
        {
            (Data.Discount, Data.DiscountEnd) = (0, now);
            return;
        }
        (Data.FullCost, Data.Duration, Data.DiscountEnd) = (startCost, rules.Duration, now + rules.Duration);
        Data.Discount = Points.Count < FIRST_DISCOUNT_POINT_COUNT ? rules.FirstDiscount : CalculateDiscount(rules);
        if (Data.Discount > Smallest && GetCost(Data.Discount) != _oldCost)
            Report(DiscountEvent.Receive, 0);
    }

    private float CalculateDiscount(JConfigDiscount rules)
    {
        float full = Points.Sum(static point => point.FullCost);
        float paid = full > 0 ? Points.Sum(static point => point.Payed) / full : 0;
        float balance = _oldCost > 0 ? (float)PortfolioManager.Instance.CrystalsCount / _oldCost : float.MaxValue;
        return rules.BonusTable.Find(rule => paid >= rule.Proportion && balance >= rule.Balance)?.BonusValue ?? DefaultDiscount;
    }

    private void Report(DiscountEvent evt, int paid) => new TrackDiscountCommand(evt, objectName, Data, _oldCost, paid).Execute();
}
