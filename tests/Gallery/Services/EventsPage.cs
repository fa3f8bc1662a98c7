/*
 * Show repeats Play until it returns false; each Play starts the game and its services, makes the
 * tasks from the save or from the Tasks text, and reads lines until one ends it. Do turns a line
 * into an event, an item, a shift of the clock or a command. Events reach the tasks through their
 * EventChecker, which calls HandleChange, and that prints the change and writes the task back to
 * the save. The page's folder outlives a restart, so the next Play finds what the last one saved.
 */
using System.Globalization;
using Events;
using Kernova.Extensions;
using Kernova.TimerSystem;
using Kernova.Utils;
using Mirel.App;
using Mirel.Persistence;
using Mirel.Quests;
using Newtonsoft.Json;

namespace Gallery;

/// <summary>
/// Tasks that wait for events, which come as typed lines. What is left of a task lies in the save, and "restart" goes on from
/// there: <c>dotnet run --project tests/Gallery -- events</c>
/// </summary>
internal static class EventsPage
{
    private const string Questline = "quest_lines/gallery";

    private const string Help = """
        EVENT [ITEM [VALUE [LOCATION]]]   happens, such as: ResourceGained resources/coin 4
        have ITEM COUNT                   into the inventory
        clock 90m                         moves the clock on (s, m, h, d)
        pause, resume                     the events wait meanwhile
        restart                           ends the game and starts it from its save
        tasks, help, quit
        """;

    /// <summary>
    /// A task is done when its list is empty, so the three entries of "errands" must all happen,
    /// while "builder" and "supper" hold one entry that joins others.
    /// </summary>
    private const string Tasks = """
        {
          "coins":   [{"event": "ResourceGained", "item": "resources/coin", "value": 10}],
          "forest":  [{"event": "TileEntered", "item": "3/4", "location": "location/forest"}],
          "builder": [{"and": [{"event": "QuestComplete", "item": "quests/well"}, {"event": "CraftingFinished", "item": "recipes/rope", "value": 2}]}],
          "supper":  [{"or": [{"event": "HasResource", "item": "resources/bread", "value": 3}, {"event": "HasResource", "item": "resources/pie"}]}],
          "errands": [{"event": "WindowOpen", "item": "Tweak.Settings"}, {"event": "M3BoosterUsed", "item": "begin_bomb"}, {"event": "Accumulate", "item": "win_level", "value": 3}],
          "market":  [{"event": "TimePeriod", "item": "market"}]
        }
        """;

    public static void Show(string[] args)
    {
        PageFolder.Use("events");
        Console.WriteLine(Help);
        Console.WriteLine("  Tasks wait for what stands behind them. [ ] is met already, x3 is how often it must still happen.");
        while (Play())
            Console.WriteLine("-- The game starts from its save.");
        PageFolder.Clear();
    }

    /// <returns>Whether the game shall start again.</returns>
    private static bool Play()
    {
        using var game = new Game();
        using var services = GameServices.Start();
        OpenMarketInAnHour();
        // ToList makes the tasks once and now. Left lazy, each pass over them would build new ones
        // that listen to events as well.
        var tasks = JsonConvert.DeserializeObject<Dictionary<string, List<TokenEvent>>>(Tasks)!.Select(static task => new Task(task.Key, task.Value)).ToList();
        tasks.ForEach(static task => task.Tell());
        // Null goes on reading, true starts the game again, false quits.
        bool? restart = null;
        while (restart is null)
        {
            Console.Write($"{SynchronousDateTime.UtcNow.ToLocalTime():ddd HH:mm:ss}> ");
            // The end of piped input counts as "quit", so a script without a last command still
            // ends.
            string line = Console.ReadLine() ?? "quit";
            // Piped input is not echoed by a terminal, so it is printed to make the transcript
            // readable.
            if (Console.IsInputRedirected)
                Console.WriteLine(line);
            string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            restart = words.Length == 0 ? null : Do(words, tasks);
        }
        // Tasks stop listening before the game ends, because the next Play makes its own in the
        // same process.
        tasks.ForEach(static task => task.Stop());
        SaveFacade.Instance.Save();
        return restart.Value;
    }

    private static bool? Do(string[] words, List<Task> tasks)
    {
        // The number is the third word both for events and for "have". If it is missing or no
        // number it is 1: "have resources/pie" adds one pie.
        int value = int.TryParse(words.ElementAtOrDefault(2), CultureInfo.InvariantCulture, out int number) ? number : 1;
        switch (words)
        {
            case ["quit"]:
                return false;
            case ["restart"]:
                return true;
            case ["help"]:
                Console.WriteLine(Help);
                break;
            case ["tasks"]:
                tasks.ForEach(static task => task.Tell());
                break;
            case ["pause" or "resume"]:
                SignalsContext.Pause = words[0] == "pause";
                break;
            case ["clock", var time]:
                // Wraps the word in JSON to use the converter that reads time spans: "90m" becomes
                // 5400 seconds. Shifts add up over several commands.
                SynchronousDateTime.DebugTimeShift += JsonConvert.DeserializeObject<Span>($$"""{"time": "{{time}}"}""")!.Seconds;
                // The clock has jumped, so the timers are checked at once.
                TimerContext.Instance.Check();
                break;
            case ["have", var item, ..]:
                SaveFacade.Inventory.AddItem(item, new(item, value, Mirel.Economy.ItemTypeEnum.GRIND));
                // Sends the total now owned and not the amount added: 2 loaves and then 1 more
                // report 3, which is what "supper" asks for.
                SignalsContext.Dispatch(EventEnum.HasResource, item, SaveFacade.Inventory.CountItem(item));
                break;
            default:
                // Any other first word is taken for the name of an event. Words left out arrive as
                // null, except the value.
                SignalsContext.Dispatch(words[0], words.ElementAtOrDefault(1), value, words.ElementAtOrDefault(3));
                break;
        }
        return null;
    }

    private static void OpenMarketInAnHour()
    {
        // Periods that are there already are kept; the scheduler is started in either case.
        if (JConfigTimePeriods.Instance.Periods.Count == 0)
        {
            var opening = SynchronousDateTime.UtcNow.ToLocalTime().AddHours(1);
            // DayOfWeek counts Sunday as 0, here it is 7, and Monday to Saturday keep 1 to 6.
            int day = opening.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)opening.DayOfWeek;
            // Day and time come from the same moment: at 23:30 on a Sunday the market opens on day
            // 1 at 1800 seconds after midnight.
            JConfigTimePeriods.Instance.Periods["market"] = [new TokenTimePeriod { Day = day, StartTime = (int)opening.TimeOfDay.TotalSeconds }];
        }
        TimePeriodsSheduler.Instance.Init();
    }

    /// <summary>Keeps in the save what is left of it.</summary>
    private sealed class Task
    {
        private readonly EventChecker _checker = new();
        private readonly string _name;
        /// <summary>
        /// The checker works on the events inside this object, so what is saved and described is
        /// the state it has reached.
        /// </summary>
        private readonly TokenCachedTask _saved;
        private string _told;

        public Task(string name, List<TokenEvent> conditions)
        {
            _name = name;
            // A saved task wins over the text in Tasks, which is how progress survives a restart.
            // A new one gets copies, so counting down leaves the given conditions alone.
            _saved = SaveFacade.Quests.GetTask(Questline, name, "1") ?? new TokenCachedTask { Id = 1, Events = conditions.CloneList() };
            ChangeEventContext.CheckActivationEvent(_saved.Events!);
            // A task that was finished earlier has nothing left to listen for.
            if (_saved.Events!.Count > 0)
                _checker.Init(_saved.Events, changeCallBack: HandleChange);
            _told = Describe();
            Keep();
        }

        public void Tell() => Console.WriteLine($"  {_name,-8} {_told}");

        public void Stop() => _checker.CleanUp();

        private void HandleChange()
        {
            // The events have changed already when this is called, so the old wording can come
            // from nowhere but _told.
            string before = _told;
            _told = Describe();
            Console.WriteLine($"  {_name,-8} {before}  ->  {_told}");
            Keep();
        }

        private void Keep()
        {
            // Derived anew at each save, so the mark cannot disagree with the list.
            _saved.Completed = _saved.Events!.Count == 0;
            SaveFacade.Quests.SaveTask(Questline, _name, "1", _saved);
        }

        private string Describe() => _saved.Events!.Count == 0 ? "done" : string.Join(", ", _saved.Events.Select(Describe));

        /// <summary>
        /// The case for Value 0 must stand before the general leaf, or met conditions would not get
        /// their brackets. Value is what is still missing: of 10 coins, after 4 it reads "x6". A
        /// condition that needed one from the start shows no count, while one that is down to its
        /// last reads "x1".
        /// </summary>
        private static string Describe(TokenEvent condition) => condition switch
        {
            TokenAndListEvents and => $"({string.Join(" and ", and.AndList!.Select(Describe))})",
            TokenOrListEvents or => $"({string.Join(" or ", or.OrList!.Select(Describe))})",
            TokenNotEvent not => $"not {Describe(not.Not!)}",
            TokenActivationEvent { Value: 0 } met => $"[{met.Event} {met.Item}]",
            TokenActivationEvent leaf => $"{leaf.Event} {leaf.Item}{(leaf.Location is null ? "" : " in " + leaf.Location)}{(leaf.OriginalValue > 1 ? $" x{leaf.Value}" : "")}",
            _ => condition.ToString(),
        };
    }

    /// <summary>
    /// Exists to carry the converter, which is attached to a property and so needs an object around
    /// the value.
    /// </summary>
    private sealed class Span
    {
        [JsonProperty("time"), JsonConverter(typeof(Kernova.Configs.TimespanToSecondsConverter))]
        public int Seconds { get; set; }
    }
}
