/*
 * Holds what a server answered: status and headers are taken in the constructor, the body comes
 * later, whole in Data or piece by piece through Fragments. The pool thread writes to that
 * channel, and GetStreamedFragments empties it for the callback.
 */
using System.Net.Http.Headers;
using System.Text;
using System.Threading.Channels;

namespace Kernova.Connection.Http;

public sealed class HttpClientResponse : IResponse
{
    private readonly HttpHeadersNonValidated _headers;
    private readonly HttpHeadersNonValidated _contentHeaders;

    internal HttpClientResponse(HttpResponseMessage answer, int mostFragments)
    {
        IsSuccess = answer.IsSuccessStatusCode;
        StatusCode = (int)answer.StatusCode;
        ErrorMessage = answer.ReasonPhrase ?? "";
        _headers = answer.Headers.NonValidated;
        _contentHeaders = answer.Content.Headers.NonValidated;
        Fragments = Channel.CreateBounded<byte[]>(mostFragments);
    }

    public bool IsSuccess { get; }

    public byte[] Data { get; internal set; } = [];

    public string DataAsText => Encoding.UTF8.GetString(Data);

    public int StatusCode { get; }

    public string ErrorMessage { get; }

    public bool IsStreamingFinished { get; internal set; }

    /// <summary>Holds only so many: a server that is faster than the game has to wait.</summary>
    internal Channel<byte[]> Fragments { get; }

    /// <summary>
    /// Body headers such as Content-Type stand in a collection of their own, searched second; of
    /// several values the first counts.
    /// </summary>
    public string? GetFirstHeaderValue(string name) =>
        _headers.TryGetValues(name, out var values) || _contentHeaders.TryGetValues(name, out values) ? values.FirstOrDefault() : null;

    public List<byte[]>? GetStreamedFragments()
    {
        List<byte[]>? fragments = null;
        // Taking fragments makes room in the channel, which lets a writer that waits at the limit
        // go on.
        while (Fragments.Reader.TryRead(out byte[]? fragment))
            (fragments ??= []).Add(fragment);
        return fragments;
    }
}
