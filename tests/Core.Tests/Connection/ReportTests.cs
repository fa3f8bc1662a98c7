/*
 * Tests the way of analytics messages from the queue through the Daemon to the servers, including
 * failures, restarts and time offline. Start builds one run of the game: clock, session, queue,
 * saver and daemon, which share the data folder on disk with the run before. Tests call it again
 * to act out a restart, and step the Network's game until messages have arrived or the queue has
 * nothing unconfirmed. Both the main server and the mirror are the same RawServer under different
 * paths, so Arrived shows the requests to both in order.
 */
using System.Net;
using System.Text;
using Kernova.Analytics;
using Kernova.Connection;
using Kernova.Utils.Files;
using Kernova.Utils.Serialize;

namespace Core.Tests.Connection;

/// <summary>Reports reach their servers, whatever happens on the way.</summary>
public sealed class ReportTests : IDisposable
{
    private const string Key = "0123456789abcdef0123456789abcdef";
    private const string Mirror = "mirror/api/v1/";

    private readonly Network _network = new Network().GoOnline();
    private readonly AnalyticsSettings _settings;
    private Daemon _daemon = null!;
    private MessageQueue _queue = null!;
    private SessionInfo _session = null!;
    private CacheSaver _saver = null!;

    public ReportTests()
    {
        // The settings take hosts without a scheme, so only host and port are passed on.
        string host = new Uri(_network.Server.Address).Authority + "/";
        // Messages of type mtu go to the mirror as well as to the main server, evt only to the
        // main one. With RetryTimeout at 0 a failed message is tried again without a wait.
        _settings = new AnalyticsSettings([host + "api/v1/"], [host + Mirror], ["mtu"]) { RetryTimeout = 0 };
        foreach (string type in new[] { "evt", "mtu" })
        {
            _network.Server.On($"api/v1/{Key}/{type}/", "OK");
            _network.Server.On($"{Mirror}{Key}/{type}/", "OK");
        }
        Start();
    }

    /// <summary>
    /// The path filter leaves out the internet checks, which go to the same server.
    /// </summary>
    private string[] Arrived => [.. _network.Server.Requests.Where(static line => line.Contains("/v1/"))];

    public void Dispose()
    {
        // The daemon has to end before the network it sends through. The data folder goes last, so
        // that saved messages and the session number do not reach the next test.
        _daemon.Stop();
        _daemon.Owner.Destroy();
        _network.Dispose();
        Directory.Delete(Storage.DataFolder, recursive: true);
    }

    [Fact]
    public void A_message_has_the_form_that_servers_read()
    {
        var record = new CustomEventVO
        {
            eventName = "picture taken",
            eventValue = 0,
            subtype1 = "Wand+ÄÖ~(*)",
            subtype3 = "a&b",
            jsonData = new() { ["Who"] = "Ilvie \"Süß\"", ["nobody"] = "" },
        };
        _queue.Add(new Evt(_session, record).Msg);
        _network.StepUntil(() => Arrived.Length == 1);
        string line = Arrived[0];
        // Escapes use lower-case hex over UTF-8, so Ä becomes %c3%84 and + becomes %2b, while ~(*)
        // stay as they are. The unset subtype2 leaves no st2, but a value of 0 is still sent.
        Assert.StartsWith($"GET /api/v1/{Key}/evt/?st1=Wand%2b%c3%84%c3%96~(*)&st3=a%26b&ts=", line);
        Assert.EndsWith("&n=picture+taken&v=0&s=player HTTP/1.1", line);
        // The data is Base64 inside a URL-encoded parameter, so it is unwrapped in that order.
        // Keys and values come out in lower case, and the entry with an empty value is left out.
        string data = WebUtility.UrlDecode(line.Split("&data=")[1].Split('&')[0]);
        Assert.Equal($$"""{"who":"ilvie \"süß\"","sn":"1","ver":"{{NativeHelper.GetCurrentVersion()}}"}""", Encoding.UTF8.GetString(Convert.FromBase64String(data)));
    }

    /// <summary>
    /// Only the exact body OK with a good status counts as received: wrong case, a trailing line
    /// break and an error status each fail.
    /// </summary>
    [Theory]
    [InlineData("ok", "200 OK")]
    [InlineData("OK\n", "200 OK")]
    [InlineData("OK", "500 Error")]
    public void A_failing_server_gets_five_attempts_and_the_other_server_one_message(string answer, string status)
    {
        _network.Server.On($"{Mirror}{Key}/mtu/", answer, status);
        _queue.Add(new Mtu(_session, new RevenueVO { value = 499 }).Msg);
        _queue.Add(new Evt(_session, new CustomEventVO { eventName = "next" }).Msg);
        _network.StepUntil(() => !_queue.Unconfirmed.Any());
        // The main server gets the mtu message once because it confirmed it; the mirror gets it
        // five times, after which it is given up. The evt message behind it still arrives.
        Assert.Equal([1, 5, 1], new[] { "GET /api/v1/" + Key + "/mtu/", Mirror + Key + "/mtu/", "/evt/" }.Select(address => Arrived.Count(line => line.Contains(address))));
    }

    [Fact]
    public void A_killed_game_repeats_at_most_the_message_in_flight()
    {
        // The answer to second never comes, so that message stays in flight, and third waits
        // because messages go out one at a time.
        _network.Server.On($"api/v1/{Key}/evt/", static (request, stream) => request.Contains("n=second") ? Task.Delay(-1) : stream.WriteAsync(RawServer.Page("OK"u8.ToArray())).AsTask());
        Report("first", "second", "third");
        _network.StepUntil(() => Arrived.Length == 2);

        _network.Server.On($"api/v1/{Key}/evt/", "OK");
        Start();
        _network.StepUntil(() => !_queue.Unconfirmed.Any());
        // The message first was confirmed and is not repeated. The restart cannot know whether
        // second arrived, so it is sent again, and third follows.
        Assert.Equal(["first", "second", "second", "third"], Arrived.Select(static line => line.Split("&n=")[1].Split('&')[0]));

        _network.Run(new CheckInternetCommand());
        Start();
        Assert.Empty(_queue.Unconfirmed);
        // Start has run three times: in the constructor and twice here. The number survives a
        // restart through the data folder.
        Assert.Equal(3, _session.SessionNumber);
    }

    [Fact]
    public void Leaving_the_game_is_no_failed_attempt()
    {
        _network.Server.On($"api/v1/{Key}/evt/", static (_, _) => Task.Delay(-1));
        Report("patient");
        // One round more than the attempts a message is allowed. If stopping in mid-request
        // counted as a failure, the message would be dropped before the last round. Odd rounds
        // continue with the same daemon, even ones with a new run.
        for (int i = 1; i <= Daemon.MAX_REPLIES_COUNT + 1; i++)
        {
            _network.StepUntil(() => Arrived.Length == i);
            _daemon.Stop();
            if (i % 2 == 0)
                Start();
            else
                _daemon.Run();
        }
        _network.Server.On($"api/v1/{Key}/evt/", "OK");
        _daemon.Stop();
        _daemon.Run();
        _network.StepUntil(() => !_queue.Unconfirmed.Any());
        // MAX_REPLIES_COUNT + 1 requests without an answer, and the one that was confirmed.
        Assert.Equal(Daemon.MAX_REPLIES_COUNT + 2, Arrived.Length);
    }

    [Fact]
    public void Without_connection_messages_wait()
    {
        // The wait is far longer than the test, so a message that goes out at the end does so
        // because of Resume, not because of the timer.
        _settings.RetryTimeout = 30_000;
        _network.Server.On("connection", "other");
        _network.Run(new CheckInternetCommand());
        Report("later");
        // This check serves to let frames pass in which the message could have been sent.
        _network.Run(new CheckInternetCommand());
        Assert.Empty(Arrived);
        // Waiting for a connection is not an attempt, so the count of replays stays at 0.
        Assert.Equal(0, Assert.Single(_queue.Unconfirmed).CountReplays);

        _network.Server.On("connection", "cdn_avaliable");
        _network.Run(new CheckInternetCommand());
        _daemon.Resume();
        _network.StepUntil(() => Arrived.Length == 1);
    }

    [Fact]
    public void Their_own_server_is_tried_while_the_game_counts_as_offline()
    {
        _network.Server.On("connection", "other");
        _network.Run(new CheckInternetCommand());
        _daemon.Pause();
        _network.Server.On($"api/v1/{Key}/evt/", "", "502 Bad Gateway");
        Report("first", "second");
        // Two messages with the usual number of attempts could not cause this many requests, so
        // failures while offline do not use the attempts up.
        _network.StepUntil(() => Arrived.Length > 2 * Daemon.MAX_REPLIES_COUNT);
        _network.Server.On($"api/v1/{Key}/evt/", "OK");
        _network.StepUntil(() => !_queue.Unconfirmed.Any());
    }

    /// <summary>Signs of life go first, then what is only asked for a while. That the game was installed is told at last.</summary>
    [Fact]
    public void Somebody_who_is_offline_for_weeks_keeps_the_newest_and_the_most_important()
    {
        // A stopped daemon sends nothing, so only the limit of the queue takes messages out.
        _daemon.Stop();
        _queue.Add(new Apa(_session, new AppAddedVO()).Msg);
        for (int i = 0; i < MessageQueue.MostWaiting; i++)
        {
            _queue.Add(new Pgr(_session, new PageRequestVO()).Msg);
            Report($"{i}");
        }
        Report("last");
        // MostWaiting + 1 events were reported, but only MostWaiting - 1 fit beside the apa
        // message. All pgr messages go first, then the two oldest events, 0 and 1, so 2 is the
        // first event left.
        Assert.Equal((MessageQueue.MostWaiting, "apa", "2", "last"), (_queue.Count(), _queue.Messages.First().Type, _queue.Messages.ElementAt(1).Params["n"], _queue.Messages.Last().Params["n"]));
    }

    [Fact]
    public void An_event_tells_what_its_class_fills_in()
    {
        _ = new AnalyticFacade(new Tracker(_queue, new NoHeartbeat(), _session, _saver, _settings, _network.Bus));
        AnalyticFacade.SkipAnalytics = false;
        // Before Init the command only leaves a note in the log. After it, SkipAnalytics still
        // keeps the second one out of the queue, so only the third makes a message.
        new PictureTaken().Execute();
        Assert.Contains(_network.Reported, static text => text.Contains("need to Init tracker"));
        AnalyticFacade.Init(Key, "", static () => "Garden");
        AnalyticFacade.SkipAnalytics = true;
        new PictureTaken().Execute();
        Assert.Empty(_queue.Messages);

        AnalyticFacade.SkipAnalytics = false;
        new PictureTaken().Execute();
        var message = Assert.Single(_queue.Messages);
        _queue.Clear();
        Assert.Equal(("temp", "picture_taken", "win"), (message.Type, message.Params["n"], message.Params["st1"]));
        // Init has replaced the player that Start had set; the id now consists of digits.
        Assert.Matches("^[0-9]+$", message.Params["s"]);
        string data = Encoding.UTF8.GetString(Convert.FromBase64String(message.Params["data"]));
        // Only the start is compared, since the session number that follows is not of interest
        // here.
        Assert.StartsWith("""{"location":"garden","prize_value":"1.5","frame":"gold","sn":""", data);
    }

    /// <summary>A new run. The one before, if any, just ends, as when it is killed.</summary>
    private void Start()
    {
        // The owner is destroyed without a call of Stop, so the old daemon gets no orderly end. On
        // the first call there is no daemon yet.
        _daemon?.Owner.Destroy();
        var clock = new TimeStamp(_network.Bus);
        _session = new SessionInfo(clock);
        _queue = new MessageQueue(_settings) { ApiKey = Key, UserId = "player" };
        var serializer = new LZ4MessagePackSerializer(new Kernova.Logger.ReleaseLogger(new(), []));
        // The saver is given the new queue and session, so it must come after both, and the
        // daemon, which takes the saver, after it.
        _saver = new CacheSaver(new NativeFiles(), serializer, _queue, _session, clock);
        _daemon = Daemon.Create(_queue, new NoHeartbeat(), _saver, _settings);
    }

    private void Report(params string[] names)
    {
        foreach (string name in names)
            _queue.Add(new Evt(_session, new CustomEventVO { eventName = name }).Msg);
    }

    private sealed class PictureTaken : AbstractTempTrackCommand
    {
        protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1) = ("Picture_Taken", "Win");

        /// <summary>
        /// Frame and frame are one key after lower-casing, so the later gold replaces wood. Setting
        /// Source to null takes album out again, and no such entry appears in the message.
        /// </summary>
        protected override void BaseFillData(AnalyticsGameDataVO data)
        {
            (data.PrizeValue, data["Frame"], data.Source) = (1.5f, "wood", "album");
            (data["frame"], data.Source) = ("gold", null);
        }
    }

    /// <summary>
    /// Does nothing, so no generated messages get mixed into the requests that the tests count.
    /// </summary>
    private sealed class NoHeartbeat : IPgrGenerator
    {
        public void Start() { }

        public void Stop() { }
    }
}
