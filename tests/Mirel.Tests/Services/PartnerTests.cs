/*
 * Plays the services of partners, such as attribution, achievements and the help desk, against a
 * local server whose answers each test chooses by path. The server answers in real time while the
 * game only moves when it is stepped, so the tests wait with StepUntil, which steps until a
 * condition holds. Count tells how often a path was asked for, which shows repeated or missing
 * requests. The constructor makes sure that the connection has been checked before a test begins,
 * and Dispose removes the saves, so that no test finds what another has left.
 */
using Kernova.Connection;
using Kernova.Google;
using Kernova.MobileAttribution;
using Kernova.PlatformSocial;
using Kernova.Signals;
using Kernova.Support;
using Mirel.Tests.Ui;

namespace Mirel.Tests.Services;

/// <summary>The services of others fail now and then, and come back.</summary>
public sealed class PartnerTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();
    private readonly RawServer _server = new();

    public PartnerTests()
    {
        // The answer has to be there before CheckConnection asks for it at the end of the
        // constructor.
        _server.On("connection", "cdn_avaliable");
        ConnectionFacade.Settings.CheckFileRepoURL = _server.Address;
        CheckConnection();
    }

    /// <summary>
    /// The neighbours are static and would otherwise keep the achievements service of this test.
    /// </summary>
    public void Dispose()
    {
        EventNeighbours.Reset();
        _interface.Dispose();
        _server.Dispose();
        SavedGames.Delete();
    }

    [Fact]
    public void Attribution_hears_all_in_its_order_and_tells_once_where_the_player_comes_from()
    {
        var bus = new SignalBus();
        List<ConversionDataSignal> told = [];
        bus.Subscribe<ConversionDataSignal>(told.Add);
        // Starts a tracker as a new run of the game would. Both trackers share the bus, so a
        // conversion told twice would be seen.
        AppsFlyerTracker Start(RawServer server)
        {
            server.On("start", "ok");
            var tracker = new AppsFlyerTracker(new("key", false, "app"), new AttributionClient(server.Address), bus);
            tracker.Initialize("player");
            return tracker;
        }

        using (var busy = new RawServer())
        {
            // A 503 means that the service is busy, not that it refuses the event, so the event
            // must be kept and tried again.
            busy.On("events", "", "503 Busy");
            var former = Start(busy);
            former.TrackPurchase(new PurchaseData("lot", 5, "USD"));
            former.TrackEvent("af_first_purchase", []);
            // Nobody has refused anything, however long it takes.
            Patience.Until(() => Count("events", busy) == 6, () => _interface.Step(1));
            Assert.Equal((1, 0), (Count("start", busy), Count("install", busy)));
        }
        // The game has ended before the service was back.
        List<string> heard = [];
        // Keeps the body alone, which begins after the empty line that ends the headers.
        _server.On("events", (request, stream) =>
        {
            heard.Add(request[request.IndexOf("\r\n\r\n", StringComparison.Ordinal)..].Trim());
            return stream.WriteAsync(RawServer.Page("ok"u8.ToArray())).AsTask();
        });
        _server.On("install", """{ "af_status": "Non-organic", "campaign": "spring" }""");
        // This tracker is given no events. The two that arrive were remembered by the former one.
        Start(_server);
        StepUntil(() => told.Count == 1);
        // Another check steps the game further, so that a second signal or a repeated event would
        // show in the counts below.
        CheckConnection();
        Assert.Equal([new ConversionDataSignal(TrafficType.commercial, "spring")], told);
        Assert.Equal((2, 1), (heard.Count, Count("install")));
        // The price of 5 is in hundredths and is sent as 0.05. The purchase was tracked first and
        // so has to arrive first.
        Assert.Contains("af_revenue=0.05", heard[0]);
        Assert.Contains("af_first_purchase", heard[1]);
    }

    [Fact]
    public void What_attribution_refuses_is_dropped_after_a_few_tries()
    {
        List<string> heard = [];
        // The file outlives the tracker, which is how the second run learns of events and refusals
        // from the first.
        static string Remembered() => File.ReadAllText(Path.Combine(Storage.DataFolder, "attribution_events"));
        void Play(RawServer server, int tries, params string[] events)
        {
            server.On("start", "ok");
            server.On("install", "{}");
            server.On("events", (request, stream) =>
            {
                string evt = request.Contains("broken") ? "broken" : "whole";
                heard.Add(evt);
                return stream.WriteAsync(RawServer.Page("ok"u8.ToArray(), evt == "broken" ? "400 Bad Request" : "200 OK")).AsTask();
            });
            var tracker = new AppsFlyerTracker(new("key", false, "app"), new AttributionClient(server.Address), new SignalBus());
            tracker.Initialize("player");
            foreach (string evt in events)
                tracker.TrackEvent(evt, []);
            // Each round waits for one answer. The long step between rounds lets the pause before
            // the next try pass; it is left out after the last one, so that no further request
            // slips in.
            for (int i = 0; i < tries; i++)
            {
                // The game has heard the answer when it remembers it.
                string before = Remembered();
                StepUntil(() => Remembered() != before);
                if (i < tries - 1)
                    _interface.Step(60);
            }
        }

        using (var server = new RawServer())
            Play(server, tries: 2, "broken", "whole");
        // The game has ended meanwhile.
        Play(_server, tries: 4);
        // The refusals are counted across both runs: two in the first and three in the second make
        // five, then "broken" is dropped. Only now is "whole" sent, as the fourth request of the
        // second run, because events keep their order.
        Assert.Equal(["broken", "broken", "broken", "broken", "broken", "whole"], heard);
    }

    [Fact]
    public void An_achievement_waits_for_the_service_and_goes_to_whoever_is_signed_in()
    {
        var account = new GamesAccount("", "");
        var games = new GooglePlatform(_server.Address, account);
        games.Configure();
        EventNeighbours.Achievements = games;
        var unlock = new UnlockGooglePlayAchivementStrategy();
        unlock.HandleEvent("well");
        // Nobody is signed in yet, so the achievement is kept in the save.
        Assert.Equal(["well"], SaveFacade.UserInfo.UnaccountedAchievements!);

        account.SignIn("Ann/..");
        // The slash in the name is escaped, so that a name cannot lead to another path on the
        // server.
        const string Address = "Ann%2F../achievements";
        // Only "new" counts as an answer, in small letters. After each of the others the
        // achievement must still wait, and just once, although it is handled anew each time.
        foreach (string nonsense in (string[])["", "<html>", "NEW"])
        {
            _server.On(Address, nonsense);
            int asked = Count(Address);
            unlock.HandleEvent("well");
            StepUntil(() => Count(Address) > asked);
            // The server has noted the request before the game has heard the answer, so a few more
            // steps are needed for a wrong answer to do its work.
            _interface.Step(times: 5);
            Assert.Equal(["well"], SaveFacade.UserInfo.UnaccountedAchievements!);
        }
        _server.On(Address, "new");
        unlock.HandleEvent("well");
        StepUntil(static () => SaveFacade.UserInfo.UnaccountedAchievements is null);
        account.SignOut();
    }

    [Fact]
    public void The_games_service_tells_how_somebody_plays_or_nothing()
    {
        var account = new GamesAccount("", "");
        var games = new GooglePlatform(_server.Address, account);
        games.Configure();
        var told = new List<PlayerStats>();
        games.GetStats(told.Add);
        account.SignIn("Ann");
        foreach (string answer in (string[])["<html>", "{}", """{ "NumberOfSessions": 12 }"""])
        {
            _server.On("Ann/stats", answer);
            int before = told.Count;
            games.GetStats(told.Add);
            StepUntil(() => told.Count > before);
        }
        // The first of the four belongs to the question asked before anybody was signed in. A page
        // that is no JSON and an object without figures both give NULL too, so the caller is
        // answered in every case here.
        Assert.Equal([PlayerStats.NULL, PlayerStats.NULL, PlayerStats.NULL, new PlayerStats(NumberOfSessions: 12)], told);
        account.SignOut();
    }

    [Fact]
    public void Without_screens_only_the_save_is_sent()
    {
        var sender = new Sender();
        var support = new EditorSupport(sender);
        support.ShowRequestCreation();
        // Before Initialize nothing is sent. Of the three calls after it, two dispatch the save.
        Assert.Equal(0, sender.Sent);
        support.Initialize();
        support.ShowHelpCenter();
        support.ShowRequestCreation();
        support.ShowRequestList();
        Assert.Equal(2, sender.Sent);
    }

    [Fact]
    public void A_letter_to_the_help_desk_stays_until_it_has_arrived()
    {
        var desk = new ZendeskController(new Desk(_server.Address));
        desk.Initialize();
        desk.ShowRequestCreation();
        _interface.Wait();
        var letter = Engine.Game.Current.Scenes.FindAll<TextField>().Find(static field => field.Owner.ActiveInTree)!;
        letter.Value = "Where is the cat?";
        // An answer does arrive, but not one that the desk accepts, and the player is shown the
        // same error as for a timeout.
        _server.On("requests", "<html>");
        _interface.Press("Send");
        StepUntil(static () => InterfaceUnderTest.Windows.IsTopActiveWindow("Error.ConnectionTimeout"));
        _interface.Wait();
        _interface.Press("Ok");
        _interface.Wait();
        // Typed without choosing the field again, so the field must have the focus once the error
        // is closed.
        Input.Write(" It glows.");
        _interface.Step();
        Assert.Equal("Where is the cat? It glows.", letter.Value);
        Assert.Equal(letter.Value, SaveFacade.MiscInfo.HelpLetter);

        string request = "";
        _server.On("requests", (text, stream) =>
        {
            request = text;
            return stream.WriteAsync(RawServer.Page("taken"u8.ToArray())).AsTask();
        });
        _interface.Press("Send");
        StepUntil(() => !letter.Owner.ActiveInTree);
        // The custom field of Desk, 42 with the value "hidden", has to go along with the letter.
        Assert.Contains("42=hidden", request);
        Assert.Null(SaveFacade.MiscInfo.HelpLetter);
    }

    [Fact]
    public void A_letter_that_comes_back_to_somebody_who_has_left_waits_for_them()
    {
        var desk = new ZendeskController(new Desk(_server.Address));
        desk.Initialize();
        // Begins at zero and so holds the answer back until Release, which leaves time to act
        // while the letter is on its way.
        var busy = new SemaphoreSlim(0);
        _server.On("requests", async (_, stream) =>
        {
            await busy.WaitAsync();
            await stream.WriteAsync(RawServer.Page("<html>"u8.ToArray()));
        });
        var letter = OpenLetter();
        letter.Value = "Where is the cat?";
        _interface.Press("Send");
        // Whoever writes on meanwhile sends nothing twice.
        letter.Value += " ";
        Assert.False(Engine.Game.Current.Scenes.FindAll<Engine.Button>().Find(static button => button.Owner is { Name: "Send", ActiveInTree: true })!.Interactable);
        // The window is opened anew while the letter is still on its way, and has to be empty, or
        // the same text could be sent again.
        Assert.Equal("", OpenLetter().Value);
        busy.Release();
        // The answer released is not accepted, so the letter comes back. An open window is not
        // relied on here: each check closes it and opens another.
        StepUntil(() => OpenLetter().Value.StartsWith("Where is the cat?", StringComparison.Ordinal));
        Assert.Equal(1, Count("requests"));

        TextField OpenLetter()
        {
            InterfaceUnderTest.Windows.CloseAllWindows();
            desk.ShowRequestCreation();
            _interface.Wait();
            return Engine.Game.Current.Scenes.FindAll<TextField>().Find(static field => field.Owner.ActiveInTree)!;
        }
    }

    [Fact]
    public void An_answer_opens_one_window_and_none_for_somebody_who_has_gone_on()
    {
        var desk = new ZendeskController(new Desk(_server.Address));
        desk.Initialize();
        var busy = new SemaphoreSlim(0);
        int answered = 0;
        _server.On("requests", async (_, stream) =>
        {
            await busy.WaitAsync();
            await stream.WriteAsync(RawServer.Page("[]"u8.ToArray()));
            answered++;
        });
        // The round in which the player goes on comes first, as a list opened by the other round
        // would still be there and spoil its check.
        foreach (bool goesOn in (ReadOnlySpan<bool>)[true, false])
        {
            desk.ShowRequestList();
            // Asking twice must lead to one request, which makes two for both rounds.
            desk.ShowRequestList();
            if (goesOn)
                _interface.CoverWindow(tenthsOfSecond: 5);
            busy.Release();
            StepUntil(() => goesOn ? answered > 0 : IsListOpen());
            // That a window does not open can only be seen by waiting. The short sleeps give the
            // answer time to travel from the server to the game.
            for (int i = 0; i < 50; i++)
            {
                Thread.Sleep(1);
                _interface.Step();
            }
            Assert.Equal(!goesOn, IsListOpen());
        }
        Assert.Equal(2, Count("requests"));

        static bool IsListOpen() => InterfaceUnderTest.Windows.IsTopActiveWindow("HelpDesk.RequestList");
    }

    /// <summary>
    /// Compares the path alone: "GET /events?id=1 HTTP/1.1" is split at spaces and the question
    /// mark, and its second part is "/events".
    /// </summary>
    private int Count(string path, RawServer? server = null) =>
        (server ?? _server).Requests.Count(line => line.Split(' ', '?')[1] == "/" + path);

    private void CheckConnection()
    {
        var check = new CheckInternetCommand();
        check.Execute();
        StepUntil(() => check.Complete);
    }

    /// <summary>
    /// The steps are tiny, so hardly any game time passes while the server answers, and the waits
    /// of the game do not run out meanwhile.
    /// </summary>
    private void StepUntil(Func<bool> condition) => Patience.Until(condition, () => _interface.Step(0.001f));

    private sealed class Sender : ISendSupportSave
    {
        public int Sent { get; private set; }

        public void SetNeedSend() { }

        public void DispatchSave() => Sent++;
    }

    private sealed class Desk(string url) : IZendeskDataProvider
    {
        public string ApplicationId => "application";

        public string Url => url;

        public string AuthClientId => "client";

        public IReadOnlyDictionary<long, string> GetCustomFields() => new Dictionary<long, string> { [42] = "hidden" };
    }
}
