/*
 * Sends a queued message as a GET request and finds out whether the server took it. SendMessage
 * builds the endpoint, clears the last result and executes; the complete handler then reads
 * ErrorCode and Msg to confirm the message or put it back. The Daemon uses one command for all
 * messages, so SendMessage may be called only while nothing is executing.
 */
using System.Globalization;
using System.Text;
using Kernova.Connection;
using Kernova.Connection.Http;

namespace Kernova.Analytics;

/// <summary>Sends one message after the other.</summary>
[LogSegment(LogSegment.tracking)]
public sealed class AnalyticsServiceCommand : AbstractServiceCommand
{
    public const string SuccessResponce = "OK";

    /// <summary>
    /// Printable characters that are escaped all the same. Percent and plus must be among them: a
    /// plus goes out as %2b and so differs from a blank, which goes out as a plus.
    /// </summary>
    private const string Escaped = "@&;:<>=?'/\\!#%+$,{}|^[]\"`";

    public AnalyticsServiceCommand()
    {
        method = HTTPMethods.Get;
        priority = PriorityRequest.Analytics;
        ConnectionCheckBehaviour = ConnectionCheckBehaviour.Silent;
        // Addresses hold the key of the service, which belongs into no log.
        MuteVerboseLog = true;
    }

    private bool _isTrial;

    public MessageVO? Msg { get; private set; }

    /// <param name="isTrial">The game counts as offline, but this server may answer.</param>
    public void SendMessage(MessageVO message, bool isTrial, Action<ICommand> completeHandler)
    {
        (Msg, _isTrial) = (message, isTrial);
        // The message's address already ends with a slash. Type evt with the parameter n = "a b"
        // adds "evt/?n=a+b" to it.
        endpoint = $"{message.Url}{message.Type}/?{GetQuery(message.Params)}";
        // ProcessSuccess leaves the error code alone when all is well, so it has to start as
        // NO_ERROR for each message.
        Reset();
        (errorCode, errorMessage) = (ErrorCodes.NO_ERROR, null);
        AddCompleteHandler(completeHandler);
        Execute();
    }

    protected override void ExecInternal()
    {
        // A trial goes straight to the request, past what the base does first.
        if (_isTrial && !AssetsDebugger.IsInternetOff)
            ExecRequest();
        else
            base.ExecInternal();
    }

    /// <summary>Sent as it was escaped here.</summary>
    protected override Uri GetAddress() => new(endpoint, new UriCreationOptions { DangerousDisablePathAndQueryCanonicalization = true });

    protected override void ProcessSuccess(string text)
    {
        // The match is exact: "ok" becomes a PARSE_ERROR, which the Daemon counts as a failed
        // attempt unless it is offline.
        if (text == SuccessResponce)
            return;
        errorCode = ErrorCodes.PARSE_ERROR;
        errorMessage = "The server answered: " + text;
    }

    protected override bool NeedNotifyCrashReportOnComplete() => false;

    protected override void LogFailure(string failure)
    {
        if (_isTrial)
            Log.Verbose(this, failure);
        else
            base.LogFailure(failure);
    }

    protected override string GetLogName() => $"{GetType().Name} {Msg?.Type}";

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        new StringBuilder(base.ToStringWithoutParenthesis(flags)).AppendProperty("message", Msg, flags).ToString();

    private static string GetQuery(Dictionary<string, string> parameters)
    {
        var query = new StringBuilder();
        foreach (var (key, value) in parameters)
        {
            if (query.Length > 0)
                query.Append('&');
            Escape(query, key);
            query.Append('=');
            Escape(query, value);
        }
        return query.ToString();
    }

    /// <summary>As the service reads it: a plus for a blank, and lower-case digits.</summary>
    private static void Escape(StringBuilder query, string text)
    {
        // Works on UTF-8 bytes, so one character can give several escapes: "é" becomes %c3%a9.
        foreach (byte letter in Encoding.UTF8.GetBytes(text))
        {
            if (letter == ' ')
                query.Append('+');
            else if (letter is < 0x20 or > 0x7E || Escaped.Contains((char)letter))
                query.Append(CultureInfo.InvariantCulture, $"%{letter:x2}");
            else
                query.Append((char)letter);
        }
    }
}
