/*
 * Drives HTTP requests against a local raw server and checks the states, body and headers that
 * come back. Send starts a request and returns an Exchange at once; the request's callback fills
 * that Exchange later, while Finish steps the network. So a test has to pass an Exchange through
 * Finish before it reads the outcome. The server and the request factory both belong to the
 * Network, which is created anew for each test and disposed after it.
 */
using Kernova.Connection.Http;

namespace Core.Tests.Connection;

public sealed class RequestTests : IDisposable
{
    private readonly Network _network = new();

    public void Dispose() => _network.Dispose();

    private sealed class Exchange
    {
        public IRequest Request = null!;
        /// <summary>
        /// One entry for each callback, in order of arrival, so comparing the whole list with a
        /// single state also proves that the callback ran just once.
        /// </summary>
        public readonly List<RequestStates> States = [];
        public IResponse? Response;
        /// <summary>
        /// Sum of the streamed pieces over all callbacks; it stays 0 when no fragments are handed
        /// out.
        /// </summary>
        public int Length;
    }

    /// <summary>
    /// A path with "://" in it is taken as a full address, and anything else is appended to the
    /// server's address. The setUp action runs before the request is sent, so it can still change
    /// limits, headers and priority.
    /// </summary>
    private Exchange Send(string path, Action<IRequest>? setUp = null, HTTPMethods method = HTTPMethods.Get)
    {
        var exchange = new Exchange();
        var uri = new Uri(path.Contains("://") ? path : _network.Server.Address + path);
        exchange.Request = _network.Factory.CreateRequest(new RequestParams(uri, method, (request, response) =>
        {
            exchange.States.Add(request.State);
            exchange.Response = response;
            // Fragments are taken within the callback because each call hands out only what has
            // come since the last one. A missing response or null fragments add 0.
            exchange.Length += response?.GetStreamedFragments()?.Sum(f => f.Length) ?? 0;
        }));
        setUp?.Invoke(exchange.Request);
        exchange.Request.Send();
        return exchange;
    }

    /// <summary>
    /// Processing is the state of a callback that brings only a part of the body, so waiting goes
    /// on until another state comes last. The count is checked first because States[^1] throws on
    /// an empty list.
    /// </summary>
    private Exchange Finish(Exchange exchange)
    {
        _network.StepUntil(() => exchange.States.Count > 0 && exchange.States[^1] != RequestStates.Processing);
        return exchange;
    }

    [Fact]
    public void Posts_fields_and_reads_the_answer()
    {
        string request = "";
        _network.Server.On("form", (text, stream) =>
        {
            request = text;
            return stream.WriteAsync(RawServer.Page("Grüße"u8.ToArray(), "201 Made", "Date: today\r\nContent-Type: text/plain\r\n")).AsTask();
        });
        var exchange = Finish(Send("form", r =>
        {
            r.AddField("name", "a b&c");
            r.AddHeader("X-Key", "k");
        }, HTTPMethods.Post));

        Assert.Equal([RequestStates.Finished], exchange.States);
        Assert.Contains("X-Key: k", request);
        // The body follows the empty line after the headers. In form encoding the space becomes
        // "+" and "&" becomes "%26", so the value can't be mistaken for a second field.
        Assert.EndsWith("\r\n\r\nname=a+b%26c", request);
        var response = exchange.Response!;
        Assert.Equal((true, 201, "Made", "Grüße"), (response.IsSuccess, response.StatusCode, response.ErrorMessage, response.DataAsText));
        // Header names are found whatever their case, and an absent one gives null. The length is
        // 7 although the text has five letters, because ü and ß take two bytes each in UTF-8.
        Assert.Equal(("today", "text/plain", "7", null),
            (response.GetFirstHeaderValue("date"), response.GetFirstHeaderValue("CONTENT-TYPE"), response.GetFirstHeaderValue("content-length"), response.GetFirstHeaderValue("other")));
    }

    [Fact]
    public void Hands_out_a_long_body_in_pieces()
    {
        var body = new byte[9_000_000]; // more than may wait for the game
        _network.Server.On("long", (_, stream) => stream.WriteAsync(RawServer.Page(body)).AsTask());
        var exchange = Finish(Send("long", r => r.UseStreaming = true));
        Assert.Equal(body.Length, exchange.Length);
        // More than two callbacks show that the body came in parts, and the next check shows that
        // just one of them was the final one.
        Assert.True(exchange.States.Count > 2 && exchange.Response!.IsStreamingFinished);
        Assert.Equal(1, exchange.States.Count(s => s == RequestStates.Finished));
        // The last callback has already taken the remaining pieces, so asking again gives null.
        Assert.Null(exchange.Response.GetStreamedFragments());
    }

    [Fact]
    public void Gives_up_on_answers_without_end()
    {
        // One byte every 5 ms would need over 5000 seconds for the promised million. As the server
        // never falls silent, it takes the limit on the whole duration, LongestTime, to end this
        // request.
        _network.Server.On("drops", async (_, stream) =>
        {
            await stream.WriteAsync("HTTP/1.1 200 OK\r\nContent-Length: 1000000\r\n\r\n"u8.ToArray());
            while (true)
            {
                await stream.WriteAsync("x"u8.ToArray());
                await Task.Delay(5);
            }
        });
        // The announced nine billion bytes don't fit into an int, whose largest value is
        // 2,147,483,647. The request has to end as an Error and not wait for the rest.
        _network.Server.On("flood", (_, stream) => stream.WriteAsync("HTTP/1.1 200 OK\r\nContent-Length: 9000000000\r\n\r\nx"u8.ToArray()).AsTask());
        Assert.Equal([RequestStates.TimedOut], Finish(Send("drops", static r => r.LongestTime = TimeSpan.FromMilliseconds(100))).States);
        Assert.Equal([RequestStates.Error], Finish(Send("flood")).States);
    }

    /// <summary>
    /// With 0 redirects allowed the 302 itself is handed over as the answer; with 3 the single hop
    /// to "new" is followed and its 200 arrives.
    /// </summary>
    [Theory]
    [InlineData(0, 302)]
    [InlineData(3, 200)]
    public void Follows_as_many_redirects_as_allowed(int most, int status)
    {
        _network.Server.On("old", "", "302 Found", "Location: /new\r\n");
        _network.Server.On("new", "here");
        Assert.Equal(status, Finish(Send("old", r => r.MaxRedirects = most)).Response!.StatusCode);
    }

    [Fact]
    public void Tells_failures_apart()
    {
        // Keeps the handlers of "silent" and "stuck" waiting, and is completed at the very end so
        // that they can return.
        var never = new TaskCompletionSource();
        _network.Server.On("silent", (_, _) => never.Task);
        _network.Server.On("stuck", async (_, stream) =>
        {
            await stream.WriteAsync(RawServer.Page(new byte[100]).AsMemory(0, 120));
            await never.Task;
        });
        // Sends the same 120 bytes as "stuck", but the handler returns at once instead of holding
        // the connection. That has to count as an Error, not as a time-out.
        _network.Server.On("cut", (_, stream) => stream.WriteAsync(RawServer.Page(new byte[100]).AsMemory(0, 120)).AsTask());
        _network.Server.On("slow", async (_, stream) =>
        {
            // Longer than the time-out in all, but never silent for so long.
            byte[] page = RawServer.Page(new byte[100]);
            for (int i = 0; i < page.Length; i += 20)
            {
                // The last piece may be shorter than 20 bytes, and Min keeps it from reaching past
                // the end of the page.
                await stream.WriteAsync(page.AsMemory(i, int.Min(20, page.Length - i)));
                await Task.Delay(150);
            }
        });

        void Impatient(IRequest request) => request.Timeout = TimeSpan.FromSeconds(1);
        // All requests are sent before the first one is awaited, so their time-outs run side by
        // side and don't add up.
        Exchange silent = Send("silent", Impatient), stuck = Send("stuck", Impatient), slow = Send("slow", Impatient), cut = Send("cut");
        // A secure connection is never made with a server that says nothing.
        var unconnected = Send(_network.Server.Address.Replace("http:", "https:"), r => r.ConnectTimeout = TimeSpan.FromSeconds(0.5));
        var unreachable = Send("http://127.0.0.1:9/");
        var aborted = Send("silent");
        aborted.Request.Abort();

        Assert.Equal(RequestStates.TimedOut, Finish(silent).States[^1]);
        Assert.Equal(RequestStates.TimedOut, Finish(stuck).States[^1]);
        Assert.Equal(RequestStates.Finished, Finish(slow).States[^1]);
        Assert.Equal(RequestStates.Error, Finish(cut).States[^1]);
        Assert.Equal(RequestStates.ConnectionTimedOut, Finish(unconnected).States[^1]);
        Assert.Equal(RequestStates.Error, Finish(unreachable).States[^1]);
        Assert.NotNull(unreachable.Request.Exception);
        // The whole list is compared here, so an abort must be reported exactly once and with no
        // other state before it.
        Assert.Equal([RequestStates.Aborted], Finish(aborted).States);
        never.SetResult();
    }

    [Fact]
    public void Serves_the_most_important_first()
    {
        var gate = new TaskCompletionSource();
        _network.Server.On("busy", (_, _) => gate.Task);
        // These eight requests occupy the connections until the gate opens, so that whatever is
        // sent next has to queue.
        for (int i = 0; i < 8; i++)
            Send("busy", r => r.Priority = 9);
        Exchange[] waiting = [Send("low", r => r.Priority = 1), Send("gone", r => r.Priority = 5), Send("high", r => r.Priority = 5)];
        waiting[1].Request.Abort();
        // A request aborted while still in the queue gets its callback even though the gate is
        // closed.
        Assert.Equal([RequestStates.Aborted], Finish(waiting[1]).States);
        Assert.Equal(RequestStates.Processing, waiting[0].Request.State);
        // The gate opens only once the server has seen exactly the eight busy requests, which
        // means that none of the queued ones has been sent by then.
        _network.StepUntil(() => _network.Server.Requests.Count == 8);
        gate.SetResult();
        Finish(waiting[0]);
        Finish(waiting[2]);
        Assert.DoesNotContain(_network.Server.Requests, r => r.Contains("gone"));
    }
}
