/*
 * Runs service commands against the local server and checks the error code each of them ends with.
 * Ask is a plain command that keeps the answer's text, while SignedAsk puts a signature into its
 * address and expects a matching hash in return. A command looks at the known connection state
 * before it sends anything, so tests that need an answer straight away call GoOnline first.
 * Network.Run carries a command through to its end; tests that step in halfway call Execute and
 * StepUntil themselves.
 */
using Kernova.Connection;
using Kernova.Connection.Http;
using Newtonsoft.Json;

namespace Core.Tests.Connection;

public sealed class ServiceCommandTests : IDisposable
{
    private readonly Network _network = new();

    public void Dispose() => _network.Dispose();

    private sealed class Ask : AbstractServiceCommand
    {
        public Ask(string url) => endpoint = url;

        public string? Answer { get; private set; }

        public Dictionary<string, string?> Fields { get; init; } = [];

        protected override IRequest CreateRequest()
        {
            var created = base.CreateRequest();
            // Without redirects the 302 row reaches the command as a status code instead of being
            // followed.
            created.MaxRedirects = 0;
            return created;
        }

        /// <summary>
        /// Null values are copied as well, because the "none" field has to reach the base class and
        /// cause its log line about null data.
        /// </summary>
        protected override void UpdateRequestData(Dictionary<string, string?> data)
        {
            foreach (var (name, value) in Fields)
                data[name] = value;
        }

        /// <summary>
        /// The body "throw" stands for a failure while an answer is being processed; any other text
        /// is kept in Answer.
        /// </summary>
        protected override void ProcessSuccess(string text) => Answer = text == "throw" ? throw new IOException("bad day") : text;
    }

    private sealed class SignedAsk : AbstractServiceWithSigCommand<ServerResponceWithHash>
    {
        private readonly string _url;

        public SignedAsk(string url) => _url = url;

        protected override void ExecRequest()
        {
            // The signature has to be filled in before the address is built from it, and the
            // address has to be set before the base class sends the request.
            FillSig();
            endpoint = _url + GetQueryString(new() { ["sig"] = Sig });
            method = HTTPMethods.Get;
            base.ExecRequest();
        }
    }

    /// <summary>
    /// Only a 200 whose processing succeeds gives NO_ERROR. For the HTML page the message holds
    /// just the title in angle brackets, while a plain body such as "later" is quoted whole.
    /// </summary>
    [Theory]
    [InlineData("200 OK", "fine", ErrorCodes.NO_ERROR, null)]
    [InlineData("302 Found", "", ErrorCodes.REQUEST_ERROR, "Request finished Successfully, but the server sent an error. Status Code: 302-Found Message: ")]
    [InlineData("404 Not Found", "<html><title>404 Not Found</title></html>", ErrorCodes.NOT_FOUND_ERROR, "Request finished Successfully, but the server sent an error. Status Code: 404-Not Found Message: <404 Not Found>")]
    [InlineData("503 Busy", "later", ErrorCodes.SERVER_ERROR, "Request finished Successfully, but the server sent an error. Status Code: 503-Busy Message: later")]
    [InlineData("200 OK", "throw", ErrorCodes.INTERNAL_COMMAND_EXCEPTION, "bad day")]
    public void Every_answer_becomes_a_code(string status, string body, ErrorCodes code, string? message)
    {
        _network.GoOnline().Server.On("ask", body, status);
        var command = _network.Run(new Ask(_network.Server.Address + "ask") { Fields = { ["a"] = "1", ["none"] = null } });
        Assert.Equal((code, message, code == ErrorCodes.NO_ERROR), (command.ErrorCode, command.ErrorMessage, command.Success));
        Assert.Contains(_network.Reported, line => line.Contains("Try send null data none"));
        // The null field accounts for one line in each row, and a failure adds one with the error
        // code. A further line that only carries the exception's "bad day" is left out of the
        // count.
        Assert.Equal(code == ErrorCodes.NO_ERROR ? 1 : 2, _network.Reported.Count(line => !line.Contains("bad day") || line.Contains("Error code")));

        command.Reset();
        Assert.Equal((ErrorCodes.UNKNOWN_ERROR, false), (command.ErrorCode, command.Success));
    }

    [Fact]
    public void Without_a_connection_it_fails_or_waits()
    {
        // The server can be reached but answers with the wrong text, as a hotspot with a login
        // page would, so the check has to conclude that there is no connection.
        _network.Server.On("connection", "login first");
        _network.Run(new CheckInternetCommand());
        var failed = _network.Run(new Ask(_network.Server.Address) { ConnectionCheckBehaviour = ConnectionCheckBehaviour.Silent });
        Assert.Equal(ErrorCodes.NO_CONNECTION, failed.ErrorCode);

        NoInternetSignal? notice = null;
        _network.Bus.Subscribe<NoInternetSignal>(signal => notice = signal);
        _network.Settings.RetryCheckInternetTimeoutInSeconds = 0;
        var waiting = new Ask(_network.Server.Address + "ask") { ConnectionCheckBehaviour = ConnectionCheckBehaviour.NoInternetSignal };
        waiting.Execute();
        // The notice is read right after Execute without any stepping, so the signal must be sent
        // during that call. The command stays in execution and doesn't fail.
        Assert.True(waiting.Executing && notice!.Sender == typeof(Ask));

        // The expected text is in place before the retry, so the new check succeeds and the same
        // command goes on to fetch its answer.
        _network.Server.On("connection", "cdn_avaliable");
        _network.Server.On("ask", "fine");
        notice.OnRetry();
        _network.StepUntil(() => waiting.Complete);
        Assert.Equal("fine", waiting.Answer);
    }

    [Fact]
    public void An_aborted_request_does_not_touch_the_next_run()
    {
        // Holds back the answers to both runs. Once it opens, the answer to the terminated run may
        // arrive too, and it must not complete the second one.
        var gate = new TaskCompletionSource();
        _network.GoOnline().Server.On("ask", async (_, stream) =>
        {
            await gate.Task;
            await stream.WriteAsync(RawServer.Page("fine"u8.ToArray()));
        });
        var command = new Ask(_network.Server.Address + "ask");
        command.Execute();
        command.Terminate();
        Assert.Equal((true, ErrorCodes.TERMINATED), (command.Complete, command.ErrorCode));
        // Clears the result of the first run; if Complete were still true, the StepUntil below
        // would return at once.
        command.Reset();
        command.Execute();
        gate.SetResult();
        _network.StepUntil(() => command.Complete);
        Assert.Equal("fine", command.Answer);
    }

    /// <summary>
    /// True sends the right hash, and false sends it in capitals, which shows that the comparison
    /// heeds case. Null sends a lone brace, which can't be parsed.
    /// </summary>
    [Theory]
    [InlineData(true, ErrorCodes.NO_ERROR)]
    [InlineData(false, ErrorCodes.WRONG_RESPONSE)]
    [InlineData(null, ErrorCodes.PARSE_ERROR)]
    public void A_signed_answer_must_prove_itself(bool? isRight, ErrorCodes code)
    {
        _network.GoOnline().Server.On("signed", (request, stream) =>
        {
            // Takes the signature from the request line, where it ends at the space before the
            // protocol version.
            string sig = request.Split("sig=")[1].Split(' ')[0];
            // The proof is the MD5 of the signature followed by the suffix from the settings, so
            // the server has to know that suffix too.
            string hash = (sig + _network.Settings.SignatureSuffix).getMD5()!;
            string json = isRight is null ? "{" : JsonConvert.SerializeObject(new { hash = isRight.Value ? hash : hash.ToUpperInvariant() });
            return stream.WriteAsync(RawServer.Page(System.Text.Encoding.UTF8.GetBytes(json))).AsTask();
        });
        Assert.Equal(code, _network.Run(new SignedAsk(_network.Server.Address + "signed")).ErrorCode);
    }
}
