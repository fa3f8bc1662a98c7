/*
 * Carries one GET or POST through HttpClient. Send hands the request to its factory, which calls
 * Start once a slot is free; Exchange then runs on the pool, reads the body whole or passes it on
 * in fragments, and queues End on the main thread for the last callback. Streaming shares the
 * response's bounded channel and the flag _isNotified between both threads. Headers, fields and
 * limits are read during the exchange, so they have to be set before Send.
 */
namespace Kernova.Connection.Http;

/// <summary>Works on pool threads and reports on the main thread.</summary>
public sealed class HttpClientRequest : IRequest
{
    private const int FragmentSize = 32768;
    private const int MostWaitingFragments = 128;

    private readonly HttpClientRequestFactory _factory;
    private readonly Uri _address;
    private readonly List<KeyValuePair<string, string>> _headers = [];
    private readonly List<KeyValuePair<string, string>> _fields = [];
    private readonly CancellationTokenSource _abort = new();
    private HTTPMethods _method;
    private Action<IRequest, IResponse?> _callback;
    private int _isNotified;

    internal HttpClientRequest(HttpClientRequestFactory factory, RequestParams requestParams)
    {
        _factory = factory;
        _address = requestParams.UriPath;
        _method = requestParams.MethodType;
        _callback = requestParams.Callback;
    }

    public int Priority { get; set; }

    public bool IsSupportStreaming => true;

    public bool UseStreaming { get; set; }

    /// <summary>An error until the request is sent.</summary>
    public RequestStates State { get; private set; } = RequestStates.Error;

    public Exception? Exception { get; private set; }

    public int MaxRedirects { get; set; } = 10;

    public TimeSpan ConnectTimeout { get; set; } = TimeSpan.FromSeconds(20);

    public TimeSpan Timeout { get; set; } = TimeSpan.FromSeconds(60);

    public TimeSpan LongestTime { get; set; } = System.Threading.Timeout.InfiniteTimeSpan;

    public void SetRequestParams(RequestParams requestParams) =>
        (_callback, _method) = (requestParams.Callback, requestParams.MethodType);

    public void AddHeader(string name, string value) => _headers.Add(new(name, value));

    public void AddField(string fieldName, string value) => _fields.Add(new(fieldName, value));

    public void Send()
    {
        State = RequestStates.Processing;
        _factory.Enqueue(this);
    }

    public void Abort()
    {
        _abort.Cancel();
        // A request withdrawn from the queue never reaches Exchange, so its end is queued here,
        // with Exception left null. For a running one Withdraw returns false, and the cancelled
        // token makes Exchange report the end.
        if (_factory.Withdraw(this))
            Loom.QueueOnMainThread(() => End(RequestStates.Aborted, null));
    }

    internal void Start() => Task.Run(Exchange);

    private async Task Exchange()
    {
        using var end = new CancellationTokenSource(LongestTime);
        // Three things end the exchange through this one token: Abort, the limit for the whole
        // exchange, and its own timer, which each CancelAfter sets anew without touching the other
        // two.
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(_abort.Token, end.Token);
        var state = RequestStates.Finished;
        HttpClientResponse? response = null;
        try
        {
            using var message = CreateMessage();
            silence.CancelAfter(Timeout);
            var client = _factory.GetClient(MaxRedirects, ConnectTimeout);
            using var answer = await client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, silence.Token);
            response = new HttpClientResponse(answer, MostWaitingFragments);
            await using var body = await answer.Content.ReadAsStreamAsync(silence.Token);
            // An error answer is read whole even when streaming was asked for, so its text is
            // found in Data.
            if (UseStreaming && answer.IsSuccessStatusCode)
                await HandOutFragments(body, response, silence);
            else
                await ReadWhole(body, answer.Content.Headers.ContentLength ?? 0, response, silence);
        }
        catch (Exception e)
        {
            Exception = e;
            response = null;
            // The order matters: Abort also cancels the linked token, so it is asked first. A
            // cancellation with neither token set comes from the client's own ConnectTimeout.
            state = e switch
            {
                _ when _abort.IsCancellationRequested => RequestStates.Aborted,
                _ when silence.IsCancellationRequested => RequestStates.TimedOut,
                OperationCanceledException => RequestStates.ConnectionTimedOut,
                _ => RequestStates.Error,
            };
        }
        Loom.QueueOnMainThread(() =>
        {
            // Frees the slot first, so the next waiting request is started before the callback
            // runs.
            _factory.NoteEnd();
            End(state, response);
        });
    }

    private HttpRequestMessage CreateMessage()
    {
        var message = new HttpRequestMessage(_method == HTTPMethods.Post ? HttpMethod.Post : HttpMethod.Get, _address);
        if (_method == HTTPMethods.Post)
            message.Content = new FormUrlEncodedContent(_fields);
        foreach (var (name, value) in _headers)
        {
            // Request headers refuse names that belong to a body, such as Content-Type; those go
            // to the content, and are dropped for a GET, which has none.
            if (!message.Headers.TryAddWithoutValidation(name, value))
                message.Content?.Headers.TryAddWithoutValidation(name, value);
        }
        return message;
    }

    private async Task ReadWhole(Stream body, long length, HttpClientResponse response, CancellationTokenSource silence)
    {
        var data = new MemoryStream();
        var buffer = new byte[FragmentSize];
        // A declared length that is too large is refused before anything is read. An undeclared
        // one counts as 0 and is caught by the check in the loop.
        CheckLength(length);
        for (int count; (count = await body.ReadAsync(buffer, silence.Token)) > 0;)
        {
            silence.CancelAfter(Timeout);
            CheckLength(data.Length + count);
            data.Write(buffer, 0, count);
        }
        response.Data = data.ToArray();

        static void CheckLength(long length)
        {
            if (length > IResponse.MostBytesInMemory)
                throw new InvalidDataException($"The answer is larger than {IResponse.MostBytesInMemory} bytes");
        }
    }

    private async Task HandOutFragments(Stream body, HttpClientResponse response, CancellationTokenSource silence)
    {
        var buffer = new byte[FragmentSize];
        for (int count; (count = await body.ReadAsync(buffer, silence.Token)) > 0;)
        {
            // The game may take its time with the fragments; only the server's silence counts.
            silence.CancelAfter(System.Threading.Timeout.InfiniteTimeSpan);
            // The range makes a copy, so the buffer can be used again. With 128 fragments of at
            // most 32768 bytes waiting, 4 MiB in all, this write waits until the main thread takes
            // some; Abort and LongestTime still end the wait.
            await response.Fragments.Writer.WriteAsync(buffer[..count], silence.Token);
            if (Interlocked.Exchange(ref _isNotified, 1) == 0)
                Loom.QueueOnMainThread(() => TellOfFragments(response));
            silence.CancelAfter(Timeout);
        }
    }

    private void TellOfFragments(HttpClientResponse response)
    {
        // Cleared before the callback: a fragment that arrives while the callback reads then
        // queues another call, where clearing afterwards could leave it unannounced.
        Volatile.Write(ref _isNotified, 0);
        if (!_abort.IsCancellationRequested)
            _callback(this, response);
    }

    private void End(RequestStates state, HttpClientResponse? response)
    {
        State = state;
        response?.IsStreamingFinished = true;
        _callback(this, response);
    }
}
