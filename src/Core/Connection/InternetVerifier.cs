/*
 * Finds out whether the content server answers, and tells the game by callbacks and signals.
 * CheckAsync starts a request unless one is running, OnAnswer judges the answer, and Finish stores
 * the result, sets the clock if needed, fires a signal, calls the waiting callbacks and restarts
 * the countdown that Tick runs down to the next check. The first CheckAsync has to come from
 * outside, because the countdown stands at 0 until a check has finished.
 */
using System.Globalization;
using System.Net.NetworkInformation;
using Initialization;
using Kernova.Connection.Http;
using Kernova.Services;

namespace Kernova.Connection;

public interface IInternetVerifier
{
    /// <summary>False as soon as the network is gone.</summary>
    /// <exception cref="InitializationException">The first check has not ended yet.</exception>
    bool IsConnected { get; }

    /// <summary>What the first check found.</summary>
    bool WasInternetOnStartUp { get; }

    InternetErrorCode ErrorCode { get; }

    void CheckAsync(Action<InternetErrorCode>? callback = null);
}

/// <summary>
/// Counts as online when a small file on the content server can be fetched and holds the right text. Looks again some
/// time after each check. The first check sets the game clock, by the server's time if it can.
/// </summary>
public sealed class InternetVerifier(IRequestFactory factory, ConnectionSettings connectSettings, SignalBus signalBus) : IInternetVerifier, ITickable
{
    // The start of the game waits for this check.
    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan AnswerTimeout = TimeSpan.FromSeconds(5);

    /// <summary>
    /// Null until the first check ends; after that it keeps its value, whatever later checks find.
    /// </summary>
    private bool? _wasInternetOnStartUp;
    private InternetErrorCode _errorCode = InternetErrorCode.NotReachable;
    private bool _checking;
    private Action<InternetErrorCode>? _callBackAction;
    private float _timeLeft;
    private DateTime? _startNetworkTime;

    public bool IsConnected => _wasInternetOnStartUp is null
        ? throw new InitializationException($"{GetType()} Not inited! Must call CheckAsync and wait callback, before call IsConnected")
        : ErrorCode == InternetErrorCode.NoError;

    public bool WasInternetOnStartUp => _wasInternetOnStartUp ?? false;

    /// <summary>
    /// Asks the network on each read, so a lost network shows without a new check; once it is back,
    /// the last check's result counts again.
    /// </summary>
    public InternetErrorCode ErrorCode => IsReachable ? _errorCode : InternetErrorCode.NotReachable;

    /// <summary>Without a server the game is offline.</summary>
    private bool IsReachable => !AssetsDebugger.IsInternetOff && connectSettings.CheckFileRepoURL.Length > 0
        && (NetworkInterface.GetIsNetworkAvailable()
            || (Uri.TryCreate(connectSettings.CheckFileRepoURL, UriKind.Absolute, out var server) && server.IsLoopback));

    public void CheckAsync(Action<InternetErrorCode>? callback = null)
    {
        // Added before the test below, so a caller who comes during a check gets that check's
        // result.
        _callBackAction += callback;
        if (_checking)
        {
            Log.Warning(this, "Internet already checking, skip!");
            return;
        }
        _checking = true;
        if (!IsReachable)
        {
            Finish(InternetErrorCode.NotReachable);
            return;
        }
        string endpoint = $"{connectSettings.CheckFileRepoURL}{connectSettings.CheckFileNameOnCDN}?ts={DateTimeOffset.UtcNow.ToUnixTimeSeconds()}";
        if (!Uri.TryCreate(endpoint, UriKind.Absolute, out var address) || address.IsFile)
        {
            Log.Error($"{GetType()} URL for check internet not provided!");
            Finish(InternetErrorCode.ConnectionError);
            return;
        }
        Log.Verbose(this, "check connect to endpoint=", endpoint);
        var request = factory.CreateRequest(new RequestParams(address, HTTPMethods.Get, OnAnswer));
        request.ConnectTimeout = ConnectTimeout;
        request.Timeout = request.LongestTime = AnswerTimeout;
        request.Send();
    }

    public void Tick()
    {
        // At 0 no countdown runs. That is so during the first check, and an
        // AutoCheckInternetTimeoutInSeconds of 0 turns the repeated checks off.
        if (_timeLeft <= 0)
            return;
        _timeLeft -= Time.FixedDelta;
        if (_timeLeft > 0)
            return;
        _timeLeft = 0;
        CheckAsync();
    }

    private void OnAnswer(IRequest request, IResponse? response)
    {
        if (request.State != RequestStates.Finished || response is not { IsSuccess: true })
        {
            Finish(InternetErrorCode.ConnectionError);
            return;
        }
        // The text must match to the character. The login page of a public network, sent with
        // status 200, ends here as ResponceNotValid.
        if (response.DataAsText != connectSettings.CheckFileContent)
        {
            Finish(InternetErrorCode.ResponceNotValid);
            return;
        }
        // Has to come before Finish, which sets _wasInternetOnStartUp and uses up the time taken
        // here.
        if (_wasInternetOnStartUp is null)
            TakeTime(response.GetFirstHeaderValue("date"));
        Finish(InternetErrorCode.NoError);
    }

    private void TakeTime(string? date)
    {
        if (!DateTime.TryParse(date, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var time))
        {
            Log.Warning(this, "The server tells no time, the device's is taken:", date);
            return;
        }
        Log.Info(this, "loaded network time:", time.ToString("dd.MM.yyyy HH:mm:ss", CultureInfo.InvariantCulture));
        _startNetworkTime = time;
        signalBus.Fire(new ReceivedReliableDateSignal(time));
    }

    private void Finish(InternetErrorCode code)
    {
        _errorCode = code;
        _checking = false;
        // The server's time is passed on whenever there is one; without it the clock is set only
        // if it has not been yet, with null.
        if (_startNetworkTime is not null || !SynchronousDateTime.IsSynchronized)
            SynchronousDateTime.Synchronize(_startNetworkTime);
        _startNetworkTime = null;
        // Must stand before IsConnected, which throws while this is null.
        _wasInternetOnStartUp ??= code == InternetErrorCode.NoError;
        if (IsConnected)
            signalBus.Fire(new InternetAvailableSignal());
        else
            signalBus.Fire(new InternetNotAvailableSignal(code));
        // Taken out before the calls, so a callback that asks for another check adds itself to an
        // empty list and its entry is not wiped afterwards.
        var callbacks = _callBackAction;
        _callBackAction = null;
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
            EngineLog.Guard(() => callback(code));
        _timeLeft = connectSettings.AutoCheckInternetTimeoutInSeconds;
    }
}
