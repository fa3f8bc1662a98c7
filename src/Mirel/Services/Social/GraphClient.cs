using Kernova.Connection;
using Kernova.Connection.Http;
using UI.Setup.Error;

namespace Kernova.Social;

/// <summary>How a network is spoken to.</summary>
public interface IGraphClient
{
    bool IsInitialized { get; }

    bool IsLoggedIn { get; }

    void Init(Action onComplete);

    void ActivateApp();

    /// <param name="onFinished">Called whether or not the player is logged in then.</param>
    void LogIn(string[] permissions, Action onFinished);

    void LogOut();

    void Get(string query, Action<GraphAnswer?> onAnswer);

    void Delete(string path);

    void SendAppRequest(string message, string[] to, string data, string title, Action<GraphAnswer?> onAnswer);

    void LogAppEvent(string eventName);
}

public sealed record GraphAnswer(string? RawResult, string? Error = null, bool IsCancelled = false);

/// <param name="Address">With a slash at its end; empty where there is no network.</param>
/// <param name="Player">Who the player is for it.</param>
public sealed record GraphSettings(string Address, Func<string> Player);

/// <summary>Speaks to a network over HTTP. A login holds until the player logs out.</summary>
public sealed class GraphClient(GraphSettings settings) : IGraphClient
{
    private const string LoggedInKey = "social.logged_in";

    private readonly GraphSettings _settings = settings;

    public bool IsInitialized { get; private set; }

    public bool IsLoggedIn => IsInitialized && Preferences.GetInt(LoggedInKey) == 1;

    public void Init(Action onComplete)
    {
        IsInitialized = _settings.Address.Length > 0;
        onComplete();
    }

    public void ActivateApp() => LogAppEvent("activate");

    public void LogIn(string[] permissions, Action onFinished) => Post("login", new() { ["scope"] = string.Join(',', permissions) }, answer =>
    {
        if (answer is { Error: null, IsCancelled: false })
            Remember(isLoggedIn: true);
        onFinished();
        TellFailure(answer);
    });

    public void LogOut() => Remember(isLoggedIn: false);

    public void Get(string query, Action<GraphAnswer?> onAnswer) => Send(HTTPMethods.Get, query, [], onAnswer);

    public void Delete(string path) => Post(path, new() { ["method"] = "delete" }, null);

    public void SendAppRequest(string message, string[] to, string data, string title, Action<GraphAnswer?> onAnswer) =>
        Post("apprequests", new() { ["to"] = string.Join(',', to), ["data"] = data, ["message"] = message, ["title"] = title }, answer =>
        {
            onAnswer(answer);
            TellFailure(answer);
        });

    public void LogAppEvent(string eventName) => Post("events", new() { ["name"] = eventName }, null);

    private static void Remember(bool isLoggedIn)
    {
        Preferences.Set(LoggedInKey, isLoggedIn ? 1 : 0);
        Preferences.Save();
    }

    /// <summary>The player has pressed a button and waits for something.</summary>
    private static void TellFailure(GraphAnswer? answer)
    {
        if (answer?.Error is not null)
            InterfaceController.Instance.ShowWindow(ConnectionTimeout.Create(null));
    }

    private void Post(string path, Dictionary<string, string?> fields, Action<GraphAnswer?>? onAnswer) => Send(HTTPMethods.Post, path, fields, onAnswer);

    /// <summary>Offline is no failure: it counts as if the player had thought better of it.</summary>
    private void Send(HTTPMethods method, string path, Dictionary<string, string?> fields, Action<GraphAnswer?>? onAnswer)
    {
        if (!ConnectionFacade.IsConnected)
        {
            onAnswer?.Invoke(new GraphAnswer(null, IsCancelled: true));
            return;
        }
        var request = new GraphRequest(method, _settings.Address + path, _settings.Player(), fields);
        request.AddCompleteHandler(_ => onAnswer?.Invoke(
            request.Success ? new GraphAnswer(request.Answer) : new GraphAnswer(null, request.ErrorMessage ?? request.ErrorCode.ToString())));
        request.Execute();
    }

    private sealed class GraphRequest : AbstractServiceCommand
    {
        private static readonly TimeSpan LongestTime = TimeSpan.FromSeconds(20);

        private readonly string _player;
        private readonly Dictionary<string, string?> _fields;

        public GraphRequest(HTTPMethods method, string address, string player, Dictionary<string, string?> fields)
        {
            (this.method, endpoint, _player, _fields) = (method, address, player, fields);
            ConnectionCheckBehaviour = ConnectionCheckBehaviour.Silent;
            // Who the player's friends are belongs into no log.
            MuteVerboseLog = true;
        }

        public string Answer { get; private set; } = "";

        protected override void ExecRequest() => SendData(_fields, new() { ["X-Player"] = _player });

        protected override IRequest CreateRequest()
        {
            var created = base.CreateRequest();
            created.LongestTime = LongestTime;
            return created;
        }

        protected override void ProcessSuccess(string text) => Answer = text;
    }
}
