/*
 * Show has two modes, both inside a folder of the page's own that is taken before and cleared
 * after. With a number it hands the work to SecondBook and prints its verdict; without one, Play
 * walks through a fixed story of rewards, crafting, buying, lost lives and prizes. Tell prints the
 * purse after each chapter and returns it as text. Play saves, ends the first EconomyRun, starts a
 * second one and compares the two texts to see whether the save brought everything back.
 */
using System.Diagnostics;
using System.Globalization;
using Mirel.Economy;
using Mirel.Persistence;

namespace Gallery;

/// <summary>
/// What a player has after some play, and after a restart: <c>dotnet run --project tests/Gallery -- economy</c>.
/// With a number it does as many random things, is killed now and then, and checks each step against a second book.
/// </summary>
public static class EconomyPage
{
    private const string Wood = "craft_items/grandfather/wood";
    private const string Iron = "craft_items/grandfather/iron";

    public static void Show(string[] args)
    {
        PageFolder.Use("economy");
        // The second argument is the seed, 1 if it is left out; the same pair of numbers asks for
        // the same run.
        if (args is [var operations, ..])
            Check(int.Parse(operations, CultureInfo.InvariantCulture), args.Length > 1 ? int.Parse(args[1], CultureInfo.InvariantCulture) : 1);
        else
            Play();
        PageFolder.Clear();
    }

    private static void Check(int operations, int seed)
    {
        var clock = Stopwatch.StartNew();
        var result = SecondBook.Run(operations, seed);
        Console.WriteLine($"{operations} operations, {result.Saves} saves and {result.Kills} kills in {clock.Elapsed.TotalSeconds:0.0} s.");
        // A Fault of null means that no step differed.
        Console.WriteLine(result.Fault ?? "Both books agree.");
    }

    private static void Play()
    {
        string before;
        // The block ends this run before the next one is made, so that the second starts afresh
        // from the save.
        using (var run = new EconomyRun())
        {
            var portfolio = PortfolioManager.Instance;
            Tell("A new player");

            for (int i = 0; i < 10; i++)
                portfolio.AddRewardsByChance(DropSetsConfig.Instance.GetAsDropGroup("trash_grandfather"), "trash", ItemTypeEnum.GRIND);
            Tell("Ten pieces of trash cleared");

            // Laid in by hand because the trash above gives its rewards by chance and may not
            // yield what the plank needs.
            portfolio.AddItem(Wood, 2, ItemTypeEnum.GRIND, isNeedDrop: false);
            portfolio.AddItem(Iron, 1, ItemTypeEnum.GRIND, isNeedDrop: false);
            var plank = BalanceManager.Instance.GetQuestLineRecipe("craft_items/grandfather/plank", "grandfather")!;
            bool crafted = portfolio.CraftLocationRecipe(plank);
            Tell(crafted ? "A plank crafted of wood and iron" : "Not enough for a plank");

            var price = BalanceManager.Instance.ParseBundledPrices()["craft_items/m3/bomb"][0];
            portfolio.PurchaseForCrystals("craft_items/m3/bomb", price.Count, price.Value, showRewardWindow: false);
            Tell($"A bomb bought for {price.GetLocalizedPriceString()}");

            portfolio.SpendLife();
            portfolio.SpendLife();
            Tell("Two levels lost");
            // One second more than five minutes, so that a limit of exactly 300 s has surely
            // passed.
            run.Pass(301);
            portfolio.UpdateLivesRestore();
            Tell("Five minutes later");

            portfolio.AddItem(PortfolioManager.RESOURCES_EXP, 250, ItemTypeEnum.PRIZE, isNeedDrop: false);
            portfolio.AddItem(PortfolioManager.RESOURCES_ENDLESS_LIVES, 1800, ItemTypeEnum.PRIZE, isNeedDrop: false);
            // The last Tell before saving is the one to compare with; nothing may change the purse
            // between it and Save.
            before = Tell("250 experience and half an hour of endless lives");
            Console.WriteLine(SaveFacade.Instance.Save() ? "\nSaved. The game starts again." : "\nNot saved!");
        }
        // The text includes the seconds of endless lives, so the two are equal if game time stands
        // at the same second in both.
        using (new EconomyRun())
            Console.WriteLine(Tell("After the restart") == before ? "\nNothing is lost." : "\nThat is not what was there before!");
    }

    /// <summary>
    /// Returns the purse without its title, so that tellings under different titles can be
    /// compared.
    /// </summary>
    private static string Tell(string title)
    {
        var portfolio = PortfolioManager.Instance;
        int endless = AbilitiesManager.Instance.TimeLeft(Abilities.endless_lives);
        // Items appear by the last part of their key, "craft_items/grandfather/wood" as "wood".
        // Lives give way to the seconds left while endless lives last.
        string purse = $"  {portfolio.Crystals.Count} crystals, {portfolio.Coins.Count} coins, "
            + (endless > 0 ? $"endless lives for {endless} s" : $"{portfolio.LivesAmount} lives")
            + $", level {portfolio.ExperienceLevel} with {portfolio.ExperienceAmount} experience ({portfolio.ExpProgress:0%})\n  "
            + string.Join(", ", SaveFacade.Inventory.GetItemsByMask("").Select(static item => $"{item.Value.Count} {item.Key.Split('/')[^1]}"));
        Console.WriteLine($"\n{title}\n{purse}");
        return purse;
    }
}
