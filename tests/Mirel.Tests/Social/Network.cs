using Kernova.Connection;
using Kernova.Connection.Http;
using Kernova.Signals;
using Kernova.Social;
using Newtonsoft.Json;

namespace Mirel.Tests.Social;

/// <summary>A network with friends named by one letter, whose ids are those letters. It answers at once.</summary>
internal sealed class Network : IGraphClient, IPictureLoader, IInternetVerifier
{
    private readonly List<(string Id, string From, string Data)> _letters = [];

    public Network(string friends)
    {
        Friends = friends;
        _ = new ConnectionFacade(new ConnectionSettings(), this, new MockRequestFactory(), new SignalBus());
        _ = new SocialFacade([new FacebookSocial(this, [])], this);
    }

    public string Friends { get; set; }

    /// <summary>Who gets what is sent; null for all.</summary>
    public string? Reached { get; set; }

    public string Letters => string.Join(' ', _letters.Select(static letter => letter.Id));

    public List<(string Url, Action<Sprite>? Show)> Pictures { get; } = [];

    public List<string> Sent { get; } = [];

    /// <summary>It never hears that it should forget a letter.</summary>
    public bool ForgetsNothing { get; set; }

    /// <summary>Answers wait in here, if it is there.</summary>
    public Queue<Action>? Late { get; set; }

    public bool IsInitialized { get; private set; }

    public bool IsLoggedIn { get; set; } = true;

    public bool IsConnected => true;

    public bool WasInternetOnStartUp => true;

    public InternetErrorCode ErrorCode => InternetErrorCode.NoError;

    public Network Write(string id, string data)
    {
        _letters.Add((id, id[..1], data));
        return this;
    }

    public void Init(Action onComplete)
    {
        IsInitialized = true;
        onComplete();
    }

    public void ActivateApp() { }

    public void LogIn(string[] permissions, Action onFinished)
    {
        if (Late is null)
            Finish();
        else
            Late.Enqueue(Finish);

        void Finish()
        {
            IsLoggedIn = true;
            onFinished();
        }
    }

    public void LogOut() => IsLoggedIn = false;

    public void Get(string query, Action<GraphAnswer?> onAnswer)
    {
        object answer = query.StartsWith("me/friends", StringComparison.Ordinal) ? new { data = Friends.Select(static friend => Person($"{friend}")) }
            : query.StartsWith("me/apprequests", StringComparison.Ordinal)
                ? new { data = _letters.Select(static letter => new { id = letter.Id, from = Person(letter.From), data = letter.Data, created_time = DateTime.UtcNow }) }
            : Person("me");
        Tell(onAnswer, answer);
    }

    public void Delete(string path) => _letters.RemoveAll(letter => letter.Id == path && !ForgetsNothing);

    public void SendAppRequest(string message, string[] to, string data, string title, Action<GraphAnswer?> onAnswer)
    {
        string[] reached = [.. to.Where(friend => Reached?.Contains(friend) ?? true)];
        Sent.Add(string.Concat(reached));
        Tell(onAnswer, new { to = reached });
    }

    public void LogAppEvent(string eventName) { }

    public void CheckAsync(Action<InternetErrorCode>? callback = null) => callback?.Invoke(ErrorCode);

    public void LoadAsync(string url, Action<Sprite>? callback) => Pictures.Add((url, callback));

    private void Tell(Action<GraphAnswer?> onAnswer, object answer)
    {
        var told = new GraphAnswer(JsonConvert.SerializeObject(answer));
        if (Late is null)
            onAnswer(told);
        else
            Late.Enqueue(() => onAnswer(told));
    }

    private static object Person(string id) => new { id, name = id.ToUpperInvariant(), picture = new { data = new { url = "http://faces/" + id } } };
}
