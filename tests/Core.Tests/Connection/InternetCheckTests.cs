/*
 * Tests how InternetVerifier decides whether the game is online, what it announces on the bus and
 * how it sets the clock. The Network is built without GoOnline, so each test decides when the
 * first check happens. Checks end through callbacks that need the game to be stepped, hence the
 * calls of StepUntil.
 */
using Initialization;
using Kernova.Connection;

namespace Core.Tests.Connection;

public sealed class InternetCheckTests : IDisposable
{
    private readonly Network _network = new();
    private readonly List<object> _notices = [];

    /// <summary>
    /// All three signals go into one list, so a test can also check their order across types.
    /// </summary>
    public InternetCheckTests()
    {
        _network.Bus.Subscribe<InternetAvailableSignal>(_notices.Add);
        _network.Bus.Subscribe<InternetNotAvailableSignal>(_notices.Add);
        _network.Bus.Subscribe<ReceivedReliableDateSignal>(_notices.Add);
    }

    public void Dispose() => _network.Dispose();

    [Fact]
    public void Takes_the_servers_time_once()
    {
        // Before the first check has ended there is no answer to give, and asking throws instead
        // of returning false.
        Assert.Throws<InitializationException>(() => _network.Verifier.IsConnected);
        int answers = 0;
        _network.Verifier.CheckAsync(_ => answers++);
        _network.Verifier.CheckAsync(_ => answers++);
        _network.StepUntil(() => answers == 2);
        // The second call came while the first check was running and joined it: two callbacks, one
        // request.
        Assert.Single(_network.Server.Requests);
        Assert.StartsWith("GET /connection?ts=", _network.Server.Requests[0]);
        Assert.True(_network.Verifier.IsConnected && _network.Verifier.WasInternetOnStartUp);
        var serverTime = new DateTime(2027, 3, 7, 14, 5, 9, DateTimeKind.Utc);
        Assert.Equal([new ReceivedReliableDateSignal(serverTime), new InternetAvailableSignal()], _notices);
        Assert.InRange(SynchronousDateTime.UtcNow, serverTime, serverTime.AddSeconds(20));

        _network.GoOnline();
        // The first check brought two notices, this one only one more, since the time has been
        // taken already.
        Assert.Equal(3, _notices.Count);
    }

    [Theory]
    [InlineData("cdn_avaliable\n", "200 OK", "", InternetErrorCode.ResponceNotValid)]
    [InlineData("cdn_avaliable", "500 Error", "", InternetErrorCode.ConnectionError)]
    [InlineData("cdn_avaliable", "200 OK", "Date: soon\r\n", InternetErrorCode.NoError)]
    [InlineData("cdn_avaliable", "200 OK", "", InternetErrorCode.NoError)]
    [InlineData(null, "", "", InternetErrorCode.NotReachable)] // no address
    public void Always_ends_and_sets_the_clock(string? body, string status, string headers, InternetErrorCode expected)
    {
        if (body is null)
            _network.Settings.CheckFileRepoURL = "";
        else
            _network.Server.On("connection", body, status, headers);
        // The second round shows that a check that has failed does not block the next one.
        for (int i = 0; i < 2; i++)
        {
            InternetErrorCode? result = null;
            _network.Verifier.CheckAsync(code => result = code);
            _network.StepUntil(() => result is not null);
            Assert.Equal(expected, result);
        }
        Assert.Equal(expected == InternetErrorCode.NoError, _network.Verifier.IsConnected);
        // None of these answers has a usable Date header, so the clock must fall back to the time
        // of the device, and must do so after a failed check as well.
        Assert.InRange(SynchronousDateTime.UtcNow, DateTime.UtcNow.AddMinutes(-1), DateTime.UtcNow.AddMinutes(1));
    }

    [Fact]
    public void Looks_again_after_a_while()
    {
        _network.GoOnline();
        // Nobody asks for a check here: the ticks alone must make the verifier send its second
        // request.
        for (int i = 0; i < 520; i++)
            _network.Verifier.Tick();
        _network.StepUntil(() => _network.Server.Requests.Count == 2);
    }

    [Fact]
    public void A_retry_checks_and_goes_on_whatever_comes_out()
    {
        _network.GoOnline();
        _network.Settings.RetryCheckInternetTimeoutInSeconds = 0;
        _network.Server.On("connection", "other");
        NoInternetSignal? notice = null;
        _network.Bus.Subscribe<NoInternetSignal>(signal => notice = signal);
        bool wentOn = false;
        ConnectionFacade.SendNoInternetSignal(typeof(string), () => wentOn = true);
        // The notice carries the result of the last finished check, which was good; the server's
        // new answer has not been seen yet.
        Assert.Equal((typeof(string), InternetErrorCode.NoError), (notice!.Sender, notice.ErrorCode));
        notice.OnRetry();
        _network.StepUntil(() => wentOn);
        Assert.False(ConnectionFacade.IsConnected);
    }
}
