using System.Diagnostics;
using System.Globalization;
using System.Text;
using Kernova.Connection;
using Kernova.Connection.Http;

namespace Kernova.Commands;

/// <summary>
/// One exchange with a server. Every outcome becomes an <see cref="ErrorCodes"/> value with a message; success means
/// <see cref="ErrorCodes.NO_ERROR"/>. Failures are logged at completion, those that point at a defect are reported.
/// </summary>
public abstract class AbstractServiceCommand : AbstractCommand, IProgressCommand
{
    protected ErrorCodes errorCode = ErrorCodes.UNKNOWN_ERROR;
    protected string? errorMessage;

    /// <summary>The absolute address, query included.</summary>
    protected string endpoint = "";
    protected HTTPMethods method = HTTPMethods.Post;
    protected PriorityRequest priority = PriorityRequest.Default;

    /// <summary>The one in flight.</summary>
    protected IRequest? request;

    /// <summary>How many times the request was sent.</summary>
    protected int repeatCount;
    protected int respStatusCode;
    protected string? respErrorMessage;

    /// <summary>Complete as soon as the answer is handled. Commands that have more to do switch it off and complete themselves.</summary>
    protected bool autoNotify = true;

    private ConnectionCheckBehaviour? _connectionCheckBehaviour;
    private RequestDebugData? _debugData;
    private int _attempt;

    public ErrorCodes ErrorCode => errorCode;

    public string? ErrorMessage => errorMessage;

    public override bool Success
    {
        get => errorCode == ErrorCodes.NO_ERROR;
        set => errorCode = value ? ErrorCodes.NO_ERROR : ErrorCodes.UNKNOWN_ERROR;
    }

    /// <summary>That of the settings, unless the command has its own.</summary>
    public ConnectionCheckBehaviour ConnectionCheckBehaviour
    {
        get => _connectionCheckBehaviour ?? ConnectionFacade.Settings.CheckInternetBehaviour;
        set => _connectionCheckBehaviour = value;
    }

    /// <summary>Also counts for a request that still waits for its turn.</summary>
    public PriorityRequest Priority
    {
        get => priority;
        set
        {
            priority = value;
            request?.Priority = (int)value;
        }
    }

    protected static IInternetVerifier internetVerifier => ConnectionFacade.Verifier;

    /// <summary>Tells error reports who asked for the request.</summary>
    public void AddDebugData(string requestInfo) => _debugData = new RequestDebugData(requestInfo);

    public virtual void AddProgressHandler(Action<ProgressEvent> progressHandler) { }

    public override void Terminate()
    {
        errorCode = ErrorCodes.TERMINATED;
        AbortRequest();
        TerminateSafe();
    }

    public override void NotifyComplete()
    {
        if (Complete)
        {
            base.NotifyComplete();
            return;
        }
        // Handlers may start the command anew, so the outcome is kept.
        string? failure = Success ? null : DescribeFailure();
        bool isDefect = NeedNotifyCrashReportOnComplete();
        var details = new Dictionary<string, string>
        {
            ["endpoint"] = endpoint,
            ["errorCode"] = errorCode.ToString(),
            ["className"] = GetType().Name,
            ["statusCode"] = respStatusCode.ToString(CultureInfo.InvariantCulture),
            ["errorMessage"] = respErrorMessage ?? "",
        };
        base.NotifyComplete();
        if (failure is null)
            return;
        if (isDefect)
            BugTrack.NotifyError(BugData.Get(typeof(AbstractServiceCommand)).Add(failure).AddContext(GetType().Name).AddTabMeta("info", details));
        else
            LogFailure(failure);
    }

    public override void Reset()
    {
        base.Reset();
        repeatCount = 0;
        respStatusCode = 0;
        respErrorMessage = "";
    }

    protected override void ExecInternal()
    {
        if (internetVerifier.IsConnected)
        {
            ExecRequest();
            return;
        }
        errorCode = ErrorCodes.NO_CONNECTION;
        if (ConnectionCheckBehaviour == ConnectionCheckBehaviour.NoInternetSignal)
            ConnectionFacade.SendNoInternetSignal(GetType(), Retry);
        else
            TerminateSafe();
    }

    protected virtual void ExecRequest()
    {
        var fields = new Dictionary<string, string?>();
        UpdateRequestData(fields);
        repeatCount++;
        SendData(fields);
    }

    /// <summary>Fills the form before each send.</summary>
    protected virtual void UpdateRequestData(Dictionary<string, string?> data) { }

    protected virtual Uri GetAddress() => new(endpoint);

    /// <summary>Also the place for redirects and time-outs.</summary>
    protected virtual IRequest CreateRequest()
    {
        int attempt = ++_attempt;
        var created = ConnectionFacade.CreateRequest(new RequestParams(GetAddress(), method, (answered, response) =>
        {
            // What an aborted attempt still has to say concerns nobody.
            if (attempt == _attempt)
                ResultHandler(answered, response);
        }));
        created.Priority = (int)priority;
        return created;
    }

    protected void SendData(Dictionary<string, string?>? data, Dictionary<string, string>? headers = null)
    {
        AbortRequest();
        request = CreateRequest();
        foreach (var (name, value) in headers ?? [])
            request.AddHeader(name, value);
        var text = new StringBuilder($"SendData [{method}]: url={endpoint}");
        foreach (var (name, value) in data ?? [])
        {
            if (value is null)
            {
                LogWarning($"Try send null data {name} = ");
                continue;
            }
            text.Append(CultureInfo.InvariantCulture, $"\n{name} = {value}");
            request.AddField(name, value);
        }
        LogVerbose(text);
        request.Send();
    }

    protected void AbortRequest()
    {
        _attempt++;
        request?.Abort();
        request = null;
    }

    /// <summary>"?a=1&amp;b=2".</summary>
    protected static string GetQueryString(Dictionary<string, string> data) =>
        "?" + string.Join('&', data.Select(pair => $"{Uri.EscapeDataString(pair.Key)}={Uri.EscapeDataString(pair.Value)}"));

    protected virtual void ResultHandler(IRequest request, IResponse? response)
    {
        try
        {
            switch (request.State)
            {
                case RequestStates.Finished:
                    respStatusCode = response!.StatusCode;
                    respErrorMessage = response.ErrorMessage;
                    if (response.IsSuccess)
                    {
                        errorCode = ErrorCodes.NO_ERROR;
                        ProcessSuccessResponse(response);
                    }
                    else
                    {
                        OnServerSendError(response);
                    }
                    break;
                case RequestStates.Error:
                    OnHttpError(request.Exception);
                    break;
                case RequestStates.Aborted:
                    OnRequestAborted();
                    break;
                case RequestStates.ConnectionTimedOut:
                    OnConnectionTimeOut();
                    break;
                case RequestStates.TimedOut:
                    OnRequestTimeOut();
                    break;
                default:
                    errorCode = ErrorCodes.UNKNOWN_ERROR;
                    errorMessage = $"ResultHandler receive unsupported request state = {request.State}";
                    LogError(errorMessage);
                    break;
            }
        }
        catch (Exception e)
        {
            errorCode = ErrorCodes.INTERNAL_COMMAND_EXCEPTION;
            errorMessage = e.Message;
            autoNotify = true;
            Log.Exception(e, GetLogName());
        }
        this.request = null;
        if (autoNotify)
            TerminateSafe();
    }

    protected virtual void ProcessSuccessResponse(IResponse response) => ProcessSuccess(response.DataAsText);

    /// <summary>Reads the answer; may set an error code.</summary>
    protected virtual void ProcessSuccess(string text) => LogVerbose(" processSuccess:", text);

    protected virtual void OnServerSendError(IResponse response)
    {
        string text = response.DataAsText;
        if (text.Contains("<title>404 Not Found</title>"))
            text = "<404 Not Found>";
        var code = response.StatusCode switch
        {
            404 => ErrorCodes.NOT_FOUND_ERROR,
            >= 300 and < 500 => ErrorCodes.REQUEST_ERROR,
            _ => ErrorCodes.SERVER_ERROR,
        };
        Fail(code, "Request finished Successfully, but the server sent an error. "
            + $"Status Code: {response.StatusCode}-{response.ErrorMessage} Message: {text}");
    }

    protected virtual void OnHttpError(Exception? exception) => Fail(ErrorCodes.HTTP_ERROR,
        "Request Finished with Error! " + (exception is null ? "" : $"{exception.Message}\n{exception.StackTrace}"));

    protected virtual void OnRequestAborted() => Fail(ErrorCodes.TERMINATED, "Request Aborted!");

    protected virtual void OnConnectionTimeOut() => Fail(ErrorCodes.CONNECTION_TIMEOUT, "Connection Timed Out!");

    protected virtual void OnRequestTimeOut() => Fail(ErrorCodes.TIMEOUT_EXPIRED, "Processing the request Timed Out!");

    /// <summary>After any failure was recorded.</summary>
    protected virtual void ProcessError() { }

    /// <summary>Whether a failure is reported and not only logged.</summary>
    protected virtual bool NeedNotifyCrashReportOnComplete() => errorCode switch
    {
        ErrorCodes.NO_ERROR or ErrorCodes.TIMEOUT_EXPIRED or ErrorCodes.HTTP_ERROR or ErrorCodes.REQUEST_ERROR
            or ErrorCodes.TERMINATED or ErrorCodes.CONNECTION_TIMEOUT => false,
        ErrorCodes.NO_CONNECTION => ConnectionCheckBehaviour != ConnectionCheckBehaviour.Silent,
        _ => true,
    };

    /// <summary>For failures that are no defects.</summary>
    protected virtual void LogFailure(string failure) => LogError(failure);

    protected override string GetLogName() => $"{base.GetLogName()} Url = {endpoint}";

    private void Fail(ErrorCodes code, string message)
    {
        errorCode = code;
        errorMessage = message;
        ProcessError();
    }

    private string DescribeFailure()
    {
        string debugData = _debugData is null ? "" : $"\n{_debugData}";
        return $"Error code:{errorCode} errorMessage:{errorMessage}{debugData}\ninfo={GetInfoToCrashReport()}";
    }
}

/// <summary>Who asked for a request.</summary>
public sealed class RequestDebugData(string requestInfo)
{
    private readonly string _stacktrace = new StackTrace(2, fNeedFileInfo: false).ToString();

    public override string ToString() => $"request info: {requestInfo}\n{_stacktrace}";
}
