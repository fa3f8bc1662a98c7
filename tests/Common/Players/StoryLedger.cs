/*
 * Measures what a played story costs by listening to the inventory and summing its changes, while
 * the caller reports levels, waiting and passed time. Begin has to follow the loading of the save,
 * because it subscribes to the save's inventory. Changes go into the current part; closing a quest
 * prints that part, adds it to the total and starts an empty one. Time passed here also moves the
 * game's clock.
 */
using Kernova.Utils;
using Mirel.Economy;
using Mirel.Persistence;

namespace Common;

/// <summary>What each part of the story has taken from a player and given back, as a table.</summary>
public sealed class StoryLedger
{
    private static readonly string[] Things = ["wood", "stone", "herb", "cloth", "glass", "iron", "plank", "rope", "potion", "lens", "lamp", "gear", "clockwork", "paint", "curtain", "mosaic"];

    private static readonly string[] Places = ["grandfather", "ml_1_07_carl", "ml_1_08_dramatist", "greenhouse"];

    private double _seconds;
    private Part _part;
    private Part _all = new();

    /// <param name="day">When the story begins; null for today.</param>
    public StoryLedger(DateTime? day = null)
    {
        if (day is { } chosen)
            Pass((chosen - DateTime.UtcNow).TotalSeconds);
        // Pass has booked the jump to the chosen day as playing time. A new part drops that, while
        // _seconds keeps it for later shifts.
        _part = new Part();
    }

    public bool HasBegun { get; private set; }

    /// <summary>Once the save is there.</summary>
    public void Begin()
    {
        HasBegun = true;
        // The handlers read the field _part when they run, so a change counts for the quest that
        // is open at that moment.
        SaveFacade.Inventory.SubscribeOnChange(PortfolioManager.RESOURCES_ENERGY, difference => Count(ref _part.EnergyWon, ref _part.EnergySpent, difference));
        foreach (string thing in from place in Places from thing in Things select $"craft_items/{place}/{thing}")
            SaveFacade.Inventory.SubscribeOnChange(thing, difference => Count(ref _part.ThingsGot, ref _part.ThingsUsed, difference));
        Console.WriteLine($"{"",-28}{"levels",8}{"lost",6}{"energy",16}{"left",6}{"things",12}{"coins",7}{"crystals",10}{"minutes",9}{"waited",8}");
    }

    /// <summary>The game's time goes on, too.</summary>
    public void Pass(double seconds)
    {
        _seconds += seconds;
        _part.Seconds += seconds;
        // The sum stays a double, so fractions are not lost: two passes of 0.6 seconds shift the
        // clock by 1, not 0.
        SynchronousDateTime.DebugTimeShift = (int)_seconds;
    }

    /// <summary>There was nothing to do.</summary>
    public void Wait(double seconds)
    {
        // Pass adds the same seconds to the part's time, so the waited minutes are contained in
        // the minutes column.
        _part.Waited += seconds;
        Pass(seconds);
    }

    public void PassLevel(bool isWon, double seconds)
    {
        (isWon ? ref _part.Won : ref _part.Lost)++;
        Pass(seconds);
    }

    public void CloseQuest(string quest)
    {
        Print(quest, _part);
        _all += _part;
        _part = new Part();
    }

    public void PrintAll() => Print("all", _all);

    private static void Count(ref int plus, ref int minus, int difference)
    {
        // Of a signed difference only one side grows: -3 adds 0 to plus and 3 to minus.
        plus += int.Max(difference, 0);
        minus += int.Max(-difference, 0);
    }

    /// <summary>
    /// Energy left, coins and crystals are read from the portfolio at the moment of printing, so in
    /// the row of the total they are present holdings and not sums.
    /// </summary>
    private static void Print(string name, Part part) => Console.WriteLine(
        $"{name,-28}{part.Won,8}{part.Lost,6}{$"+{part.EnergyWon} -{part.EnergySpent}",16}{PortfolioManager.Instance.ItemsCount(PortfolioManager.RESOURCES_ENERGY),6}"
        + $"{$"+{part.ThingsGot} -{part.ThingsUsed}",12}{PortfolioManager.Instance.Coins.Count,7}{PortfolioManager.Instance.CrystalsCount,10}{part.Seconds / 60,9:0.0}{part.Waited / 60,8:0.0}");

    private struct Part
    {
        public int Won, Lost, EnergyWon, EnergySpent, ThingsGot, ThingsUsed;
        public double Seconds, Waited;

        /// <summary>
        /// A new field has to be added here as well, or it stays zero in the total.
        /// </summary>
        public static Part operator +(Part a, Part b) => new()
        {
            Won = a.Won + b.Won,
            Lost = a.Lost + b.Lost,
            EnergyWon = a.EnergyWon + b.EnergyWon,
            EnergySpent = a.EnergySpent + b.EnergySpent,
            ThingsGot = a.ThingsGot + b.ThingsGot,
            ThingsUsed = a.ThingsUsed + b.ThingsUsed,
            Seconds = a.Seconds + b.Seconds,
            Waited = a.Waited + b.Waited,
        };
    }
}
