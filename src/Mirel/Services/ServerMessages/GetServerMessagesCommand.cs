using Kernova.Analytics;
using Kernova.Connection;
using Kernova.Connection.Http;
using Newtonsoft.Json.Linq;

namespace Kernova.ServerMessage;

public sealed class ServerResponce : ServerResponceWithHash
{
    /// <summary>The messages as a text of their own.</summary>
    [JsonProperty("data")]
    public string? Data { get; set; }
}

/// <summary>Fetches the player's messages. A server that does not know the player, or has nothing to say, answers with an empty object.</summary>
public sealed class GetServerMessagesCommand : AbstractServiceWithSigCommand<ServerResponce>, IProgressCommand
{
    private const string TypePropertyName = "type";
    private const uint Patience = 10_000;

    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(5);

    private readonly string _service = ServerMessageManager.Instance.Provider.GetServiceUrl();

    public GetServerMessagesCommand()
    {
        method = HTTPMethods.Get;
        TimeOut = Patience;
        ConnectionCheckBehaviour = ConnectionCheckBehaviour.Silent;
    }

    public List<AbstractServerMessageToken> ServerMessages { get; private set; } = [];

    private static IServerMessageDataProvider Provider => ServerMessageManager.Instance.Provider;

    protected override void ExecInternal()
    {
        if (_service.Length > 0)
            base.ExecInternal();
        else
            NotifySuccess();
    }

    protected override void ExecRequest()
    {
        FillSig();
        endpoint = $"{_service}/{Uri.EscapeDataString(Provider.GetUserId())}?sig={Sig}";
        base.ExecRequest();
    }

    protected override IRequest CreateRequest()
    {
        var created = base.CreateRequest();
        (created.MaxRedirects, created.ConnectTimeout) = (0, ConnectTimeout);
        return created;
    }

    protected override void ProcessSuccess(string text)
    {
        base.ProcessSuccess(text);
        if (errorCode == ErrorCodes.WRONG_RESPONSE && Response is { Data: null, Hash: null })
            errorCode = ErrorCodes.NO_ERROR;
        else if (errorCode == ErrorCodes.NO_ERROR)
            ReadMessages(Response!.Data);
    }

    protected override void CompleteWithTime(float time) =>
        TrackLoadingCommand.CompletePhaseWithTime(LoadingPhaseTypes.Get(PhaseName.GET_SERVER_MESSAGE), time);

    /// <summary>An unreadable answer leaves alone what is there.</summary>
    private void ReadMessages(string? data)
    {
        try
        {
            ServerMessages = JToken.Parse(data ?? "") switch
            {
                JArray list => [.. list.OfType<JObject>().Select(ReadMessage)],
                JObject message => [ReadMessage(message)],
                _ => throw new JsonSerializationException("Responce object is null"),
            };
            ServerMessageManager.Instance.AddMessages(ServerMessages);
        }
        catch (JsonException e)
        {
            errorCode = ErrorCodes.PARSE_ERROR;
            errorMessage = $"Can't deserialize Data = {data} {e.Message}";
        }
    }

    private static AbstractServerMessageToken ReadMessage(JObject message)
    {
        var type = (string?)message[TypePropertyName] is { } name ? Provider.GetMessageType(name) : typeof(DefaultServerMessageToken);
        if (type != typeof(DefaultServerMessageToken))
            return (AbstractServerMessageToken)message.ToObject(type)!;
        var other = new DefaultServerMessageToken();
        foreach (var (key, value) in message)
            other.items[key] = value is JValue plain ? plain.Value : value;
        return other;
    }
}
