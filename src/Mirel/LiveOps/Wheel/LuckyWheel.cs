using System.Globalization;
using KontagentCustomEvents;

namespace Mirel.LiveOps;

/// <summary>What a spin has brought. The player has it already.</summary>
/// <param name="Sector">From 0, clockwise.</param>
public sealed record WheelSpin(int Sector, TokenReward Prize);

/// <summary>
/// The wheel's rules. A spin is free now and then, and costs crystals in between. Its price, its prize and the wait for the
/// next free one are one change of the save, made before anything turns.
/// </summary>
public static class LuckyWheel
{
    public const int SectorsCount = 12;

    /// <summary>Seconds for which the wheel turns.</summary>
    public const int RotationTime = 4;

    private const int UsualSpinCost = 25;

    public static JConfigM3WheelOfFortune Config => ConfigManager.GetConfigOrDefault<JConfigM3WheelOfFortune>(JConfigM3WheelOfFortune.CONFIG_PATH);

    /// <summary>Of the next spin that is not free.</summary>
    public static int SpinCost => Config.SpinCost is { Count: > 0 } prices ? prices[int.Clamp(Saved.PaidSpinsCounter, 0, prices.Count - 1)] : UsualSpinCost;

    /// <summary>In seconds; below 1 it is there.</summary>
    public static int TimeToFreeSpin => Saved.FreeSpinCountdown - SynchronousDateTime.UtcNowTimeStamp;

    public static bool IsFreeSpinAvailable => Config.IsFreeSpinEnabled && TimeToFreeSpin < 1;

    private static LuckyWheelEntry Saved => SaveFacade.LuckyWheel;

    /// <summary>Nobody waits longer because the clock was set back since the last game. Once for each start.</summary>
    public static void Init()
    {
        if (TimeToFreeSpin > 0 && SaveFacade.Instance.SecondsSetBack is > 0 and var setBack)
            Saved.FreeSpinCountdown -= setBack;
    }

    /// <returns>Null, and nothing has changed, when there is nothing to win.</returns>
    public static WheelSpin? SpinForFree() => Spin(static () =>
    {
        Saved.FreeSpinCountdown = SynchronousDateTime.UtcNowTimeStamp + Config.CountdownInSeconds + RotationTime;
        Saved.PaidSpinsCounter = 0;
        return true;
    });

    /// <returns>Null, and nothing was paid, when there is nothing to win or there are too few crystals.</returns>
    public static WheelSpin? SpinForCrystals() => Spin(static () =>
    {
        if (PortfolioManager.Instance.Spend(ECurrency.Crystals, SpinCost) is not { } spent)
            return false;
        // Before the prize, which may be crystals, too.
        new TrackWheelSpendCurrencyCommand(spent).Execute();
        Saved.PaidSpinsCounter++;
        return true;
    });

    /// <summary>The sector that the next spin wins; null when there is none.</summary>
    public static int? CalculatePrizeSector()
    {
        var config = Config;
        var sectors = config.Sectors.Take(SectorsCount).ToList();
        string spin = (Saved.SpinsCounter + 1).ToString(CultureInfo.InvariantCulture);
        if (config.PredefinedSpins.TryGetValue(spin, out int predefined) && predefined >= 1 && predefined <= sectors.Count)
            return predefined - 1;
        return Luck.Draw(sectors, static sector => sector.Chance) is >= 0 and var drawn ? drawn : null;
    }

    private static WheelSpin? Spin(Func<bool> pay)
    {
        if (CalculatePrizeSector() is not { } sector)
            return null;
        var drawn = Config.Sectors[sector];
        var spin = new WheelSpin(sector, new TokenReward(drawn.Item, drawn.Value));
        int attempt = Saved.SpinsCounter;
        bool isPaid = SaveFacade.Instance.KeepTogether(() =>
        {
            if (!pay())
                return false;
            Saved.SpinsCounter++;
            // The window shows how it flies to its counter.
            PortfolioManager.Instance.AddItemsWithoutDrop([spin.Prize], "wheel", ItemTypeEnum.PRIZE);
            SignalsContext.Dispatch(EventEnum.Accumulate, "rotate_wheel", 1);
            return true;
        });
        if (!isPaid)
            return null;
        new TrackInventoryReceivePrizeListCommand<TokenReward>([spin.Prize], PrizeSourceType.Wheel, "spin").Execute();
        new TrackM3WheelSpinCommand(attempt, sector + 1).Execute();
        return spin;
    }
}
