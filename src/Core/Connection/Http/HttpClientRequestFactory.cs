using System.Collections.Concurrent;

namespace Kernova.Connection.Http;

/// <summary>Makes requests, and lets only some of them run at once: the others wait, the most important in front.</summary>
public sealed class HttpClientRequestFactory : IRequestFactory
{
    private const int MostAtOnce = 8;

    private readonly List<HttpClientRequest> _waiting = [];
    private readonly Lazy<HttpClients> _clients = new();
    private int _running;

    public IRequest CreateRequest(RequestParams requestParams) => new HttpClientRequest(this, requestParams);

    internal void Enqueue(HttpClientRequest request)
    {
        _waiting.Add(request);
        StartNext();
    }

    /// <returns>False when it no longer waits.</returns>
    internal bool Withdraw(HttpClientRequest request) => _waiting.Remove(request);

    internal void NoteEnd()
    {
        _running--;
        StartNext();
    }

    internal HttpClient GetClient(int maxRedirects, TimeSpan connectTimeout) => _clients.Value.Get(maxRedirects, connectTimeout);

    private void StartNext()
    {
        while (_running < MostAtOnce && _waiting.MaxBy(static request => request.Priority) is { } next)
        {
            _waiting.Remove(next);
            _running++;
            next.Start();
        }
    }
}

/// <summary>Redirects and the time to connect are set per client, so each combination has its own. Made with the first request: many games ask no server.</summary>
internal sealed class HttpClients
{
    private readonly ConcurrentDictionary<(int, TimeSpan), HttpClient> _clients = new();

    public HttpClient Get(int maxRedirects, TimeSpan connectTimeout) =>
        _clients.GetOrAdd((maxRedirects, connectTimeout), static key => Create(key.Item1, key.Item2));

    private static HttpClient Create(int maxRedirects, TimeSpan connectTimeout)
    {
        var handler = new SocketsHttpHandler
        {
            AllowAutoRedirect = maxRedirects > 0,
            MaxAutomaticRedirections = int.Max(1, maxRedirects),
            ConnectTimeout = connectTimeout,
            PooledConnectionLifetime = TimeSpan.FromMinutes(5),
            UseCookies = false,
        };
        return new HttpClient(handler) { Timeout = Timeout.InfiniteTimeSpan };
    }
}
