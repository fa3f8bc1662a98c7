using Kernova.Connection;
using Kernova.Connection.Http;

namespace Mirel.Services;

/// <summary>
/// One question to a service behind the game's facades. It never asks the player for a connection; whoever sent it decides what a
/// missing answer means.
/// </summary>
public sealed class PartnerRequest : AbstractServiceCommand
{
    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan LongestTime = TimeSpan.FromSeconds(15);

    private readonly Dictionary<string, string?> _fields;

    /// <param name="fields">With them something is told, without them something is asked.</param>
    public PartnerRequest(string address, Dictionary<string, string?>? fields = null)
    {
        (endpoint, method, _fields) = (address, fields is null ? HTTPMethods.Get : HTTPMethods.Post, fields ?? []);
        ConnectionCheckBehaviour = ConnectionCheckBehaviour.Silent;
        // Letters of players, their addresses and the keys of services belong into no log.
        MuteVerboseLog = true;
    }

    public string Answer { get; private set; } = "";

    private bool IsRefused => !IsDown && ErrorCode is (ErrorCodes.REQUEST_ERROR or ErrorCodes.NOT_FOUND_ERROR or ErrorCodes.SERVER_ERROR);

    /// <summary>The service rests, or only what stands before it has answered.</summary>
    private bool IsDown => respStatusCode is 502 or 503 or 504;

    /// <param name="onAnswer">Called once, with null when there is no answer.</param>
    /// <param name="onRefused">Called before that when the service is there, and will not have it.</param>
    public static void Send(string address, Dictionary<string, string?>? fields, Action<string?> onAnswer, Action? onRefused = null)
    {
        if (!ConnectionFacade.IsConnected)
        {
            onAnswer(null);
            return;
        }
        var request = new PartnerRequest(address, fields);
        request.AddCompleteHandler(_ =>
        {
            if (request.IsRefused)
                onRefused?.Invoke();
            onAnswer(request.Success ? request.Answer : null);
        });
        request.Execute();
    }

    protected override void UpdateRequestData(Dictionary<string, string?> data)
    {
        foreach (var (name, value) in _fields)
            data[name] = value;
    }

    protected override IRequest CreateRequest()
    {
        var created = base.CreateRequest();
        (created.MaxRedirects, created.ConnectTimeout, created.LongestTime) = (0, ConnectTimeout, LongestTime);
        return created;
    }

    protected override void ProcessSuccess(string text) => Answer = text;

    protected override bool NeedNotifyCrashReportOnComplete() => !IsDown && base.NeedNotifyCrashReportOnComplete();
}
