/*
 * Applies seeded random operations to the real portfolio and repeats each on a Page, which keeps
 * counts by simple rules of its own. After every operation Compare sets the two against each other
 * and ends the run at the first difference. A save marks the page as the one to return to; a kill
 * disposes the run without saving, starts a new one and expects that page again. Listeners that
 * sometimes save in the middle of an operation test that no half-done state is kept.
 */
using Match3.Infrastructure;
using Mirel.Economy;
using Mirel.Persistence;

namespace Common;

/// <summary>
/// Does random things with the player's purse, and writes down by simple rules of its own what must be in it. After a kill
/// it must be what the last finished save had, whole.
/// </summary>
public sealed class SecondBook
{
    private const string Crystals = PortfolioManager.RESOURCES_CRYSTAL;
    private const string Coins = PortfolioManager.RESOURCES_COIN;
    private const string Exp = PortfolioManager.RESOURCES_EXP;
    private const string Life = PortfolioManager.RESOURCES_ONE_LIFE;
    private const string Endless = PortfolioManager.RESOURCES_ENDLESS_LIVES;
    private const string Machine = "objects/cauldron";

    /// <summary>
    /// Must stay above Recipes, since static fields are initialized in the order of the text, and
    /// the recipes pick their items by position here.
    /// </summary>
    private static readonly string[] Items =
    [
        Crystals, Coins, Exp, Life, Endless, PortfolioManager.RESOURCES_ENERGY, "craft_items/m3/bomb", "craft_items/grandfather/wood",
        "craft_items/grandfather/iron", "craft_items/grandfather/plank", "craft_items/grandfather/cloth", "craft_items/grandfather/herb",
    ];

    /// <summary>
    /// The third recipe names wood and coins twice on purpose of the sums: it costs 3 wood and 7
    /// coins altogether.
    /// </summary>
    private static readonly JConfigRecipe[] Recipes =
    [
        Recipe(Items[9], 1, (Items[7], 2), (Items[8], 1)),
        Recipe(Items[6], 3, (Coins, 20), (Crystals, 5)),
        Recipe(Items[10], 2, (Items[7], 1), (Coins, 3), (Items[7], 2), (Coins, 4)),
        Recipe(Coins, 30, (Items[11], 2), (Items[9], 1)),
        Recipe(Exp, 40, (Items[10], 1)),
        Recipe(Endless, 60, (Items[11], 5)),
    ];

    private readonly Random _random;
    /// <summary>
    /// Created before the constructor's body runs, which already needs the portfolio and the save.
    /// </summary>
    private EconomyRun _run = new();
    private Page _now;
    private Page _saved;
    private bool _isSavedMeanwhile;

    private SecondBook(int seed)
    {
        _random = new Random(seed);
        Listen();
        _now = new Page();
        // The first page is copied from the game, so the book checks changes and not the starting
        // values.
        foreach (string item in Items)
            _now[item] = Held(item);
        (_now.Level, _now.RestoreTime) = (PortfolioManager.Instance.ExperienceLevel, PortfolioManager.Instance.LifeRestoreTime);
        // A kill before the first save leads back to this start.
        _saved = _now.Copy();
    }

    private static PortfolioManager Portfolio => PortfolioManager.Instance;

    private static TokeLives LivesRules => ConfigMatch3.Instance.Lives;

    /// <returns>What does not agree, if anything.</returns>
    public static (int Saves, int Kills, string? Fault) Run(int operations, int seed)
    {
        // The seed determines the sequence of draws, so a reported fault can be looked for again
        // with the same seed and number of operations.
        var book = new SecondBook(seed);
        int saves = 0;
        int kills = 0;
        try
        {
            for (int i = 0; i < operations; i++)
            {
                string what = book.DoSomething();
                saves += what == "save" ? 1 : 0;
                kills += what == "kill" ? 1 : 0;
                if (book.Compare() is { } fault)
                    return (saves, kills, $"Seed {seed}, operation {i}, {what}: {fault}");
            }
            return (saves, kills, null);
        }
        finally
        {
            // Kill replaces the run, so the one that is current at the end is disposed.
            book._run.Dispose();
        }
    }

    private static JConfigRecipe Recipe(string result, int count, params (string Item, int Count)[] needed) => new(
        10, result, count, [.. needed.Select(static n => new TokenStateItemNeeded { Item = n.Item, Value = n.Count })],
        null, null, isDiscountActive: false, self: result);

    /// <summary>
    /// Experience, lives and endless lives are kept outside the item counts and are read from their
    /// own places.
    /// </summary>
    private static int Held(string item) => item switch
    {
        Exp => Portfolio.ExperienceAmount,
        Life => Portfolio.LivesAmount,
        Endless => SaveFacade.Abilities.TemporaryAbilities.GetValueOrDefault(Abilities.endless_lives),
        _ => Portfolio.ItemsCount(item),
    };

    /// <summary>
    /// The draw from 0 to 999 sets the shares: below 350 is an addition, 35 percent; 994 to 997 is
    /// a save, 0.4 percent; 998 and 999 are a kill, 0.2 percent. Counts run from 0 to 29, so zero
    /// is tried as well.
    /// </summary>
    private string DoSomething()
    {
        string item = Items[_random.Next(Items.Length)];
        int count = _random.Next(30);
        switch (_random.Next(1000))
        {
            case < 350:
                // Source and drop are random but unknown to the page: neither may alter the
                // amount.
                Portfolio.AddItem(item, count, Source(), isNeedDrop: _random.Next(2) == 0);
                _now.Add(item, count);
                return $"add {count} {item}";
            case < 400:
                Portfolio.AddItems([new TokenReward(item, count), new TokenReward(Exp, 5), new TokenReward(Crystals, 1)], "test", ItemTypeEnum.PRIZE, isNeedDrop: false);
                _now.Add(item, count);
                _now.Add(Exp, 5);
                _now.Add(Crystals, 1);
                return $"rewards with {item}";
            case < 430:
                Portfolio.AddBuyCrystals(new TokenCachedCurrencyPack(4.99f, count, EconomyRun.Now - _random.Next(100)));
                _now.Add(Crystals, count);
                return $"buy {count} crystals";
            case < 530:
                bool isBought = Portfolio.PurchaseForCrystals(item, count, 25, showRewardWindow: false) is not null;
                // Take runs in either case. If the game refuses although the page holds 25
                // crystals, the page is now 25 short, and Compare reports that with this text.
                if (isBought != _now.Take(Crystals, 25))
                    return "purchase refused or given for nothing";
                if (isBought)
                    _now.Add(item, count);
                return $"purchase {count} {item}";
            case < 600:
                var currency = _random.Next(2) == 0 ? ECurrency.Crystals : ECurrency.Coins;
                Portfolio.Spend(currency, count);
                // The result is ignored: with too little the page stays as it was, and the game is
                // expected to take nothing either.
                _now.Take(currency == ECurrency.Crystals ? Crystals : Coins, count);
                return $"spend {count} {currency}";
            // For experience, lives and endless lives the guard fails, and the draw falls through
            // to crafting below.
            case < 650 when item is not (Exp or Life or Endless):
                Portfolio.RemoveItemFromInventory(item, count);
                _now.Take(item, count);
                return $"remove {count} {item}";
            case < 750:
                var recipe = Recipes[_random.Next(Recipes.Length)];
                // The page pays only after the game has accepted, because Pay takes part after
                // part and does not give back what it took before a part that is lacking.
                if (Portfolio.CraftLocationRecipe(recipe) && _now.Pay(recipe))
                    _now.Add(recipe.Result!, recipe.Value);
                return $"craft {recipe.Result}";
            case < 800:
                return CraftOnMachine();
            case < 870:
                Portfolio.SpendLife();
                _now.SpendLife();
                return "lose a level";
            case < 880:
                Portfolio.SetLives(LivesRules.MaxCount);
                (_now[Life], _now.RestoreTime) = (LivesRules.MaxCount, EconomyRun.Now);
                return "refill lives";
            case < 994:
                _run.Pass(_random.Next(1, 200));
                Portfolio.UpdateLivesRestore();
                _now.Wait();
                return "wait";
            case < 998:
                SaveFacade.Instance.Save();
                return "save";
            default:
                Kill();
                return "kill";
        }
    }

    private ItemTypeEnum Source() => (ItemTypeEnum)_random.Next(5);

    /// <summary>Starts with one call and is collected by another. In between anything can happen.</summary>
    private string CraftOnMachine()
    {
        if (_now.Crafting is { } ready)
        {
            Portfolio.FinishCraftRecipe(ready, Machine);
            _now.Crafting = null;
            _now.Add(ready.Result!, ready.Value);
            return $"collect {ready.Result}";
        }
        var recipe = Recipes[_random.Next(Recipes.Length)];
        // The parts are paid at the start, while the result is added only when it is collected.
        if (Portfolio.StartCraftRecipe(recipe, Machine) && _now.Pay(recipe))
            _now.Crafting = recipe;
        return $"start {recipe.Result}";
    }

    private void Kill()
    {
        _run.Dispose();
        _run = new EconomyRun();
        Listen();
        // A copy, so that the saved page stays intact for another kill.
        _now = _saved.Copy();
        // The shifted clock goes on into the new run, so the saved page has to catch up on
        // regained lives and ended endless lives.
        _now.Wait();
    }

    /// <summary>Listeners may do anything, also save at the worst moment or fail.</summary>
    private void Listen()
    {
        // Each new run has new objects to listen to, so this is called again after a kill.
        SaveFacade.Instance.Saved += () => _isSavedMeanwhile = true;
        Portfolio.Crystals.OnChanged += (_, _) => Disturb();
        Portfolio.OnLevelChanged += (_, _) => Disturb();
        SaveFacade.Inventory.SubscribeOnAnyChange((_, _) => Disturb());
    }

    private void Disturb()
    {
        // Draws from the same Random as the operations, so a change in how often the game notifies
        // alters the rest of the sequence for a seed.
        if (_random.Next(1000) == 0)
            SaveFacade.Instance.Save();
    }

    private string? Compare()
    {
        // Copied only after the operation has been written to the page in full. A save that a
        // listener made halfway is thus held to the finished result, and a half-done one shows
        // after the next kill.
        if (_isSavedMeanwhile)
            _saved = _now.Copy();
        _isSavedMeanwhile = false;
        foreach (string item in Items)
        {
            if (Held(item) != _now[item])
                return $"{item}: {Held(item)} in place of {_now[item]}";
        }
        return Portfolio.ExperienceLevel != _now.Level ? $"level {Portfolio.ExperienceLevel} in place of {_now.Level}" : null;
    }

    /// <summary>What the player has at one moment.</summary>
    private sealed class Page
    {
        private Dictionary<string, int> _counts = [];

        public int Level { get; set; }

        public int RestoreTime { get; set; }

        public JConfigRecipe? Crafting { get; set; }

        /// <summary>
        /// The count of endless lives is the time stamp at which they end, not an amount.
        /// </summary>
        private bool IsEndless => this[Endless] > EconomyRun.Now;

        public int this[string item]
        {
            get => _counts.GetValueOrDefault(item);
            set => _counts[item] = value;
        }

        public Page Copy()
        {
            var copy = (Page)MemberwiseClone();
            // The clone shares the dictionary at first; without one of its own, later changes
            // would also alter the saved page.
            copy._counts = new(_counts);
            return copy;
        }

        public void Add(string item, int count)
        {
            // Time that has run out is not made up for: at 1000, adding 60 to an end of 400 gives
            // 1060, but to an end of 1030 gives 1090.
            if (item == Endless && count > 0)
                this[Endless] = int.Max(this[Endless], EconomyRun.Now);
            this[item] += count;
            var levels = PortfolioManager.LevelConfig!.Levels;
            // Experience is not used up by a level. With thresholds of 10 and 25 and at least
            // three levels, 30 points lead from level 1 to 3.
            while (item == Exp && this[Exp] > 0 && Level < levels.Count && this[Exp] >= levels[Level - 1].Exp)
            {
                // The level rises before its reward is added, so experience within a reward can
                // raise it further without giving the same reward twice.
                foreach (var reward in levels[Level++].Reward)
                    Add(reward.Item!, reward.Value);
            }
        }

        /// <summary>
        /// All or nothing: too small a count is left unchanged, and taking zero from an empty one
        /// succeeds.
        /// </summary>
        public bool Take(string item, int count)
        {
            if (this[item] < count)
                return false;
            this[item] -= count;
            return true;
        }

        public bool Pay(JConfigRecipe recipe) => recipe.Components.TrueForAll(needed => Take(needed.Item!, needed.Value));

        public void SpendLife()
        {
            if (IsEndless)
                return;
            // Lives regained by now have to be counted first, as the next line asks whether they
            // are full.
            Wait();
            // The clock starts with the first life lost from a full count; further losses leave it
            // running.
            if (this[Life] >= LivesRules.MaxCount)
                RestoreTime = EconomyRun.Now + LivesRules.RestoreTimeInSeconds;
            this[Life] = int.Max(0, this[Life] - 1);
        }

        public void Wait()
        {
            if (!IsEndless)
                this[Endless] = 0;
            // Each round gives one life and moves the time on by one period. With a period of 100,
            // a restore time of 1000 and 1150 now, two lives return and the next is due at 1200. A
            // full count stops it.
            for (; this[Life] < LivesRules.MaxCount && RestoreTime < EconomyRun.Now; RestoreTime += LivesRules.RestoreTimeInSeconds)
                this[Life]++;
        }
    }
}
