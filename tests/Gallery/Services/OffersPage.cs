/*
 * Plays a shop with offers in the console, or tests by killing player processes that purchases are
 * neither lost nor doubled. Show has three ways: as a child process it buys until asked to stop,
 * with a number it runs Kill, and otherwise Play. Kill starts this same program through Life,
 * again and again on one folder per buyer, and at last compares the purchases paid with those
 * delivered. ShopRun is one run of the game; its Ledger stands between the game and the store and
 * counts in a file, so the count outlives a kill.
 */
using System.Diagnostics;
using System.Globalization;
using Events;
using Kernova.IAP;
using Kernova.IAP.Adapter;
using Microsoft.Extensions.DependencyInjection;
using Mirel.App;
using Mirel.Economy;
using Mirel.Persistence;
using Mirel.Services;
using Mirel.Shop;
using Mirel.Travel;
using Offers;

namespace Gallery;

/// <summary>
/// Offers that come and go while the clock is moved, and purchases: <c>dotnet run --project tests/Gallery -- offers</c>.
/// With a number, a player who buys all the time is killed as often: <c>-- offers 500</c>
/// </summary>
public static class OffersPage
{
    private const string Player = "player";
    private const string Pouch = "mirel.crystals.pouch";
    private const string ToolCrate = "mirel.pack.tool_crate";

    public static void Show(string[] args)
    {
        // Must come before the number is parsed: this is the command line that Life gives to its
        // child, and "player" is no number.
        if (args is [Player, var folder])
        {
            BuyUntilKilled(folder);
            return;
        }
        PageFolder.Use("offers");
        if (args is [var kills, ..])
            Kill(int.Parse(kills, CultureInfo.InvariantCulture));
        else
            Play();
        PageFolder.Clear();
    }

    private static void Play()
    {
        using (var shop = new ShopRun())
        {
            Tell("A new player");
            SaveFacade.Quests.SaveQuestLine("quest_lines/grandfather", new() { Completed = true });
            SignalsContext.Dispatch(EventEnum.QuestLineComplete, "quest_lines/grandfather");
            Tell("The first place is finished");
            Stats.Increment(StatParam.session_count, 2);
            Tell("The player has come back twice");
            shop.Buy(Pouch);
            Tell("A pouch of crystals");
            shop.Pass(86_400);
            Stats.Increment(StatParam.unique_active_days, 1);
            Tell("A day later");
            shop.Buy(ToolCrate);
            Tell("The pack is bought");
            // The second run starts from what is on disk, so without this save it would not know
            // of the purchases and the finished place.
            SaveFacade.Instance.Save();
        }
        using (var shop = new ShopRun())
        {
            Tell("The game starts again");
            shop.Pass(5 * 86_400);
            Tell("Five days later");
        }
    }

    private static void Tell(string title)
    {
        Console.WriteLine($"\n{title}: {PortfolioManager.Instance.CrystalsCount} crystals");
        foreach (var (offer, _) in OffersModel.Instance.OffersDebugData.GetData())
            Console.WriteLine("  " + offer);
    }

    private static void Kill(int kills)
    {
        var clock = Stopwatch.StartNew();
        int left = kills;
        int sold = 0;
        var faults = new List<string>();
        // Each iteration is one buyer with a folder of its own. The iterations share the number of
        // kills that are left, so a fast buyer takes more of them.
        Parallel.For(0, int.Max(1, Environment.ProcessorCount / 2), _ =>
        {
            string folder = Directory.CreateTempSubdirectory("buyer-").FullName;
            // With 500 kills the decrement returns 499 down to 0, which makes 500 lives. Further
            // calls go below zero and end the loops of the other buyers.
            while (Interlocked.Decrement(ref left) >= 0)
                Life(folder, Random.Shared.Next(60));
            // One more life without a kill lets the game deliver what is still open and tell its
            // two numbers, such as "41 41".
            string[] last = Life(folder, killAfter: null).Split(' ');
            Interlocked.Add(ref sold, int.Parse(last[0], CultureInfo.InvariantCulture));
            if (last[0] != last[1])
            {
                lock (faults)
                    faults.Add($"{last[0]} paid, {last[1]} delivered");
            }
            // Only now, since all lives of this buyer have to find the same save and ledger.
            Directory.Delete(folder, recursive: true);
        });
        Console.WriteLine($"{kills} kills and {sold} purchases in {clock.Elapsed.TotalSeconds:0} s.");
        Console.WriteLine(faults.Count == 0 ? "Each was delivered exactly once." : string.Join('\n', faults));
        // Zero, and so success for a calling script, if no buyer had a difference.
        Environment.ExitCode = faults.Count;
    }

    /// <param name="killAfter">Milliseconds from the first purchase on; null lets the player finish.</param>
    /// <returns>What the player has said last.</returns>
    private static string Life(string folder, int? killAfter)
    {
        // Input is redirected too, so that the child waits for a line from here and not from the
        // terminal.
        var start = new ProcessStartInfo("dotnet", [typeof(OffersPage).Assembly.Location, "offers", Player, folder])
        {
            RedirectStandardOutput = true,
            RedirectStandardInput = true,
        };
        start.Environment["DOTNET_TieredPGO"] = "0";
        using var game = Process.Start(start)!;
        // Blocks until the child says that its shop is open, so the wait below is counted from
        // there and not from the start of the process.
        string said = game.StandardOutput.ReadLine() ?? "";
        if (killAfter is { } wait)
        {
            Thread.Sleep(wait);
            // Spreads the kills over fractions of a millisecond, which Sleep cannot do.
            Thread.SpinWait(Random.Shared.Next(20_000));
            game.Kill();
        }
        else
        {
            game.StandardInput.WriteLine("That's all.");
            // Reading to the end waits until the child has closed its output. The last line holds
            // the two numbers.
            said = game.StandardOutput.ReadToEnd().TrimEnd().Split('\n')[^1];
        }
        game.WaitForExit();
        return said;
    }

    /// <summary>Says how many purchases were paid and how many have arrived, once somebody asks for it.</summary>
    private static void BuyUntilKilled(string folder)
    {
        // Has to be set before the ShopRun, which loads its save from there.
        Storage.Root = folder;
        using var shop = new ShopRun();
        bool isAsked = false;
        // A background thread, since a blocked ReadLine would otherwise keep the process alive.
        var listener = new Thread(() => isAsked = Console.ReadLine() is not null) { IsBackground = true };
        listener.Start();
        Console.WriteLine("The shop is open.");
        while (!isAsked)
            shop.Buy(Pouch);
        // The save knows crystals, not purchases. If a pouch held 100 and the history said 700, 7
        // pouches would have arrived.
        int pouch = BankConfig.Bank.GetTokenBankItem(Pouch)!.Value;
        Console.WriteLine($"{shop.Paid} {SaveFacade.UserInfo.CurrencyPurchaseHistory / pouch}");
    }
}

/// <summary>A run of the game with a shop. Leaving it is like a kill.</summary>
public sealed class ShopRun : IPaymentDesk, IDisposable
{
    private readonly EconomyRun _run;
    private readonly Ledger _ledger;

    public ShopRun(Action<IServiceCollection>? install = null)
    {
        // The ledger must exist before the run, whose installation registers it. This object is
        // the till at which the store asks for payment.
        _ledger = new Ledger(new LocalStore(this));
        _run = new EconomyRun(services =>
        {
            install?.Invoke(services);
            services.AddSingleton<ILiveGame, LiveGame>();
            ShopInstaller.InstallBindings(services);
            // Registered last, because the container hands out the last registration when a single
            // store is asked for. One that comes from install or the ShopInstaller thus gives way
            // to the ledger.
            services.AddSingleton<IInAppStore>(_ledger);
        });
        new InitializeOffersCommand().Execute();
        var bank = new LoadBankCommand(silentMode: true);
        bank.Execute();
        // The bank loads while the run goes on; passing zero seconds lets it work without moving
        // the clock. There is no time limit.
        while (!bank.Complete)
            Pass(0);
        Pass(0);
    }

    /// <summary>What the player does at the till.</summary>
    public Func<PaymentAnswer> Answer { get; set; } = static () => PaymentAnswer.Pay;

    /// <summary>How many purchases the store knows of, from all runs.</summary>
    public int Paid => _ledger.Count;

    /// <summary>The store hears no confirmations.</summary>
    public bool IsStoreDeaf { set => _ledger.IsDeaf = value; }

    public void Pass(int seconds) => _run.Pass(seconds);

    public void Buy(string product)
    {
        // The purchase is not finished when this returns; the two passes after it give store and
        // game the turns to answer and deliver.
        IAPFacade.BuyProduct(product);
        Pass(0);
        Pass(0);
    }

    /// <summary>
    /// Answers at once, inside the store's call. The function is asked anew for each payment, so a
    /// change of Answer counts from the next one.
    /// </summary>
    public void Ask(StoreProduct product, Action<PaymentAnswer> answer) => answer(Answer());

    public void Dispose()
    {
        ShopNeighbours.Reset();
        EventNeighbours.Reset();
        _run.Dispose();
    }

    /// <summary>Writes down the number of each purchase of which the store tells, as often as it does.</summary>
    private sealed class Ledger(IInAppStore store) : IInAppStore, IStoreCustomer
    {
        private readonly IInAppStore _store = store;
        private IStoreCustomer? _customer;

        /// <summary>The store no longer hears that something is done.</summary>
        public bool IsDeaf { get; set; }

        public bool NeedsConnection => false;

        /// <summary>
        /// A purchase that the store reports again after a kill has the same number and counts
        /// once: the lines A, B, A make 2. Without a file nothing has been bought yet.
        /// </summary>
        public int Count => File.Exists(FilePath) ? File.ReadLines(FilePath).Distinct().Count() : 0;

        private static string FilePath => Path.Combine(Storage.DataFolder, "ledger");

        public void Open(IReadOnlyList<string> productIds, IStoreCustomer customer)
        {
            _customer = customer;
            // The ledger gives itself as the customer, so that the store's reports pass through it
            // on their way to the game.
            _store.Open(productIds, this);
        }

        public void Buy(StoreProduct product) => _store.Buy(product);

        /// <summary>
        /// While deaf, the store isn't even asked, and the game learns that the confirmation
        /// failed.
        /// </summary>
        public bool Confirm(StorePurchase purchase) => !IsDeaf && _store.Confirm(purchase);

        public void OnStoreOpened(IReadOnlyList<StoreProduct> products) => _customer!.OnStoreOpened(products);

        public void OnStoreFailed(StoreFailure reason) => _customer!.OnStoreFailed(reason);

        public void OnPurchased(StorePurchase purchase)
        {
            // Written before the game hears of it. If the kill falls between the two, the purchase
            // counts as paid and the next run has to deliver it.
            File.AppendAllText(FilePath, purchase.TransactionId + "\n");
            _customer!.OnPurchased(purchase);
        }

        public void OnPurchaseFailed(string productId, PurchaseFailure reason) => _customer!.OnPurchaseFailed(productId, reason);
    }
}
