namespace Kernova.Connection.Http;

public enum HTTPMethods
{
    Get,
    Post,
}

public enum RequestStates
{
    Processing,
    Finished,
    Error,
    Aborted,
    ConnectionTimedOut,
    TimedOut,
}

/// <param name="callback">
/// Called on the main thread, once when the request ends. With <see cref="IRequest.UseStreaming"/> it also comes whenever
/// fragments have arrived. There is a response only when the server has answered.
/// </param>
public class RequestParams(Uri uriPath, HTTPMethods methodType, Action<IRequest, IResponse?> callback)
{
    public Uri UriPath { get; set; } = uriPath;

    public HTTPMethods MethodType { get; set; } = methodType;

    public Action<IRequest, IResponse?> Callback { get; set; } = callback;
}

/// <summary>One exchange with a server. It is made, set up and sent on the main thread.</summary>
public interface IRequest
{
    /// <summary>Among waiting requests the highest is served first.</summary>
    int Priority { get; set; }

    bool IsSupportStreaming { get; }

    /// <summary>Hand out the body in fragments while it arrives.</summary>
    bool UseStreaming { get; set; }

    RequestStates State { get; }

    /// <summary>What made the request fail.</summary>
    Exception? Exception { get; }

    int MaxRedirects { get; set; }

    TimeSpan ConnectTimeout { get; set; }

    /// <summary>How long the server may be silent, before its answer and within it. Long downloads are fine.</summary>
    TimeSpan Timeout { get; set; }

    /// <summary>How long the whole exchange may take. Without a limit a server can answer for ever, byte by byte.</summary>
    TimeSpan LongestTime { get; set; }

    /// <summary>Changes callback and method; the address stays.</summary>
    void SetRequestParams(RequestParams requestParams);

    void AddHeader(string name, string value);

    /// <summary>Fields of a form; they travel with a post.</summary>
    void AddField(string fieldName, string value);

    void Send();

    void Abort();
}

public interface IResponse
{
    /// <summary>What a server sends beyond that is no answer for the memory.</summary>
    const int MostBytesInMemory = 64 << 20;

    bool IsSuccess { get; }

    /// <summary>Empty for a streamed body.</summary>
    byte[] Data { get; }

    string DataAsText { get; }

    int StatusCode { get; }

    /// <summary>What stands beside the status code.</summary>
    string ErrorMessage { get; }

    bool IsStreamingFinished { get; }

    /// <summary>Null without such a header, whatever the case of its name.</summary>
    string? GetFirstHeaderValue(string name);

    /// <summary>What has arrived since the last call; null when nothing has.</summary>
    List<byte[]>? GetStreamedFragments();
}

public interface IRequestFactory
{
    IRequest CreateRequest(RequestParams requestParams);
}

public sealed class MockRequestFactory : IRequestFactory
{
    public IRequest CreateRequest(RequestParams requestParams) =>
        throw new NotImplementedException("Not found valid IRequest implementation! Mock not supported.");
}
