namespace Kernova.Analytics;

/// <summary>Where reports go. An address is a host and a path without scheme, such as "example.com/api/v1/".</summary>
/// <param name="apiUrls">Get all messages.</param>
/// <param name="mirrorApiUrls">Get the messages of some types as well.</param>
/// <param name="mirrorMessageTypes">Names of <see cref="MessageTypes"/>.</param>
public sealed class AnalyticsSettings(
    IReadOnlyCollection<string> apiUrls, IReadOnlyCollection<string>? mirrorApiUrls = null, IReadOnlyCollection<string>? mirrorMessageTypes = null)
{
    private readonly List<string> _apiUrls = [.. apiUrls];
    private readonly List<string> _mirroredApiUrls = [.. apiUrls, .. mirrorApiUrls ?? []];
    private readonly List<string> _mirrorMessageTypes = [.. mirrorMessageTypes ?? []];

    /// <summary>Milliseconds from one sign of life to the next.</summary>
    public int PageRequestTimeout { get; set; } = 30_000;

    /// <summary>Milliseconds that a server gets after it has failed, and from one look to the next whether it can be reached at all.</summary>
    public int RetryTimeout { get; set; } = 30_000;

    /// <summary>Without an address nothing is reported.</summary>
    public bool HasAddress => _apiUrls.Count > 0;

    public IReadOnlyList<string> GetUrls(string messageType) => _mirrorMessageTypes.Contains(messageType) ? _mirroredApiUrls : _apiUrls;
}
