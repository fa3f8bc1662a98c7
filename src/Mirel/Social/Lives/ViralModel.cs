using Kernova.Connection;
using Kernova.Social;
using UserData = Kernova.Social.UserData;

namespace Viral;

/// <summary>
/// The player's friends, and the lives that travel between them. Each friend can be asked once a day, and be given one life a
/// day; days begin at the player's midnight.
/// </summary>
public sealed partial class ViralModel : Singleton<ViralModel>
{
    public const string ASK_LIFE_REQUEST_DATA = """{"type":"ask_life"}""";
    public const string SEND_LIFE_REQUEST_DATA = """{"type":"send_life"}""";

    private readonly Timer _expiry;

    /// <summary>What is being sent. A second press would send it twice.</summary>
    private readonly HashSet<string> _underway = [];
    private JConfigViral? _configViral;
    private List<FriendData> _friends = [];

    public ViralModel() => _expiry = new Timer(() =>
    {
        CheckExpiredTimers();
        TellOfFriends();
    });

    /// <summary>Those who can be asked now.</summary>
    public event Action<List<FriendData>>? OnUpdateFriendsToAsk;

    /// <summary>Those who can be given a life now.</summary>
    public event Action<List<FriendData>>? OnUpdateFriendsToSend;

    public event Action<List<RequestData>>? OnUpdateAskMessages;

    public event Action<List<RequestData>>? OnUpdateSendMessages;

    /// <summary>There is a network where friends can be found.</summary>
    public bool IsInitComplete { get; private set; }

    /// <summary>Some are known, whether they were asked today or not.</summary>
    public bool HasFriends => _friends.Count > 0;

    /// <summary>Friends who ask for a life, each once.</summary>
    public List<RequestData> AskMessages { get; } = [];

    /// <summary>Lives that friends have sent, one from each.</summary>
    public List<RequestData> SendMessages { get; } = [];

    private static Dictionary<string, int> AskTimers => SaveFacade.MiscInfo.SocialAskLivesTimers;

    private static Dictionary<string, int> SendTimers => SaveFacade.MiscInfo.SocialSendLivesTimers;

    /// <summary>Once, at the start.</summary>
    public void Init()
    {
        _configViral = ConfigManager.GetConfig<JConfigViral>(JConfigViral.CONFIG_PATH);
        CheckExpiredTimers();
        SocialFacade.Init(SocialType.FB, () =>
        {
            IsInitComplete = true;
            InitEventChecker();
            if (SocialFacade.IsSessionOpened(SocialType.FB))
                _offer = ShowReward;
            CheckAutostartLoginWindow(SocialType.FB);
            OpenSession(SocialType.FB);
        });
    }

    /// <summary>Looks who is there and what has come. Does nothing for players who are not logged in.</summary>
    public void OpenSession(SocialType network)
    {
        if (SocialFacade.IsSessionOpened(network))
            SocialFacade.GetFriends(network, OnFriends);
    }

    /// <summary>The player has logged out.</summary>
    public void Forget()
    {
        _friends = [];
        AskMessages.Clear();
        SendMessages.Clear();
        TellOfFriends();
        TellOfMessages();
    }

    public List<FriendData> GetFriendsToAsk() => _friends.FindAll(static friend => !AskTimers.ContainsKey(friend.UID));

    public List<FriendData> GetFriendsToSend() => _friends.FindAll(static friend => !SendTimers.ContainsKey(friend.UID));

    public void AskLives(List<FriendData> friends) => Send(friends, ASK_LIFE_REQUEST_DATA, "match3.lives.ask_message", "match3.lives.ask_title", reached =>
    {
        foreach (string asked in Remember(AskTimers, reached))
            new TrackLivesExchangeCommand(SocialType.FB, TrackLivesExchangeCommand.ExchangeAction.send, asked).Execute();
        OnUpdateFriendsToAsk?.Invoke(GetFriendsToAsk());
    });

    public void SendLives(List<FriendData> friends) => Send(friends, SEND_LIFE_REQUEST_DATA, "match3.lives.send_message", "match3.lives.send_title", reached =>
    {
        Remember(SendTimers, reached);
        OnUpdateFriendsToSend?.Invoke(GetFriendsToSend());
    });

    /// <summary>Everybody who asks gets a life. Those who were not reached ask again.</summary>
    public void SendLivesByAsks()
    {
        List<UserData> asking = [.. AskMessages.Select(static request => request.FromUser).OfType<UserData>().Distinct()];
        Send(asking, SEND_LIFE_REQUEST_DATA, "match3.lives.send_message", "match3.lives.send_title", reached =>
        {
            if (reached.Count == 0)
                return;
            var answered = AskMessages.FindAll(request => request.FromUser is { } sender && reached.Contains(sender));
            Settle(answered);
            foreach (var request in answered)
                SocialFacade.RemoveRequest(SocialType.FB, request);
            AskMessages.Clear();
            OnUpdateAskMessages?.Invoke(AskMessages);
        });
    }

    /// <summary>Takes as many lives as the player has room for; the others stay.</summary>
    public void CollectSendedLives()
    {
        var portfolio = PortfolioManager.Instance;
        int count = int.Min(ConfigMatch3.Instance.Lives.MaxCount - portfolio.LivesAmount, SendMessages.Count);
        if (count > 0)
        {
            SaveFacade.Instance.KeepTogether(() =>
            {
                portfolio.SetLives(portfolio.LivesAmount + count);
                Settle(SendMessages.GetRange(0, count));
            });
            // The network forgets them now, so the save must know them.
            SaveLoop.SaveTo(SaveFlags.Disk);
            for (int i = count - 1; i >= 0; i--)
            {
                var taken = SendMessages[i];
                new TrackLivesExchangeCommand(SocialType.FB, TrackLivesExchangeCommand.ExchangeAction.receive, taken.FromUser?.ID ?? "").Execute();
                SocialFacade.RemoveRequest(SocialType.FB, taken);
                SendMessages.RemoveAt(i);
            }
        }
        OnUpdateSendMessages?.Invoke(SendMessages);
    }

    /// <summary>A life from nobody, for testers.</summary>
    public void SendLiveByCheatPanel()
    {
        const string Tester = "cheat_panel";
        SendMessages.Add(new RequestData(Tester, new UserData(SocialType.Null, Tester, "Cheat panel", null), "", "", DateTime.Now));
        OnUpdateSendMessages?.Invoke(SendMessages);
    }

    /// <summary>Whoever was asked yesterday can be asked again.</summary>
    public void CheckExpiredTimers()
    {
        int now = SynchronousDateTime.UtcNowTimeStamp;
        foreach (var timers in (ReadOnlySpan<Dictionary<string, int>>)[AskTimers, SendTimers])
        {
            foreach (var (friend, time) in timers)
            {
                if (time < now)
                    timers.Remove(friend);
            }
        }
        // Within its last second a timer still holds.
        if (AskTimers.Count + SendTimers.Count > 0)
            _expiry.SetFireDate(AskTimers.Values.Concat(SendTimers.Values).Min() + 1);
    }

    private void Send(List<FriendData> friends, string data, string message, string title, Action<List<UserData>> onReached) =>
        Send([.. friends.Select(static friend => new UserData(friend.Type, friend.SocialId, friend.Name, null))], data, message, title, onReached);

    private void Send(List<UserData> friends, string data, string message, string title, Action<List<UserData>> onReached)
    {
        if (_underway.Contains(data))
            return;
        // Offline there will be no answer.
        if (ConnectionFacade.IsConnected)
            _underway.Add(data);
        SocialFacade.SendRequests(SocialType.FB, friends, data, Localization.String(message), Localization.String(title), reached =>
        {
            _underway.Remove(data);
            onReached(reached);
        });
    }

    /// <summary>The network may bring them once more: it was asked before it forgot them, or never heard that it should.</summary>
    private static void Settle(List<RequestData> requests) =>
        SaveFacade.MiscInfo.SocialSettledRequests = [.. SaveFacade.MiscInfo.SocialSettledRequests ?? [], .. requests.Select(static request => request.UID)];

    /// <returns>Those who had no timer yet.</returns>
    private List<string> Remember(Dictionary<string, int> timers, List<UserData> reached)
    {
        int midnight = new LocalDay(TimeZoneInfo.Local, Hour: 0).NextStart(SynchronousDateTime.UtcNowTimeStamp);
        List<string> added = [.. reached.Select(static user => FriendData.GetUID(user.ID, user.Type)).Where(friend => timers.TryAdd(friend, midnight))];
        CheckExpiredTimers();
        return added;
    }

    private void OnFriends(UserData[]? friends)
    {
        // The player may have logged out meanwhile.
        if (!SocialFacade.IsSessionOpened(SocialType.FB))
            return;
        SocialFacade.GetAppRequests(SocialType.FB, OnRequests);
        _friends = [.. (friends ?? []).Select(static friend => new FriendData(friend.Name, friend.ID, friend.PictureUrl, friend.Type))];
        TellOfFriends();
    }

    private void OnRequests(RequestData[]? requests)
    {
        if (requests is null || !SocialFacade.IsSessionOpened(SocialType.FB))
            return;
        var settled = SaveFacade.MiscInfo.SocialSettledRequests?.FindAll(id => Array.Exists(requests, request => request.UID == id));
        SaveFacade.MiscInfo.SocialSettledRequests = settled is { Count: > 0 } ? settled : null;
        Take(requests, ASK_LIFE_REQUEST_DATA, AskMessages);
        Take(requests, SEND_LIFE_REQUEST_DATA, SendMessages);
        TellOfMessages();
    }

    /// <summary>The first of each friend counts, the network may forget the others.</summary>
    private static void Take(RequestData[] requests, string data, List<RequestData> messages)
    {
        messages.Clear();
        foreach (var request in requests.Where(request => request.Data == data))
        {
            if (SaveFacade.MiscInfo.SocialSettledRequests?.Contains(request.UID) == true || messages.Exists(known => known.FromUser == request.FromUser))
                SocialFacade.RemoveRequest(SocialType.FB, request);
            else
                messages.Add(request);
        }
    }

    private void TellOfFriends()
    {
        OnUpdateFriendsToAsk?.Invoke(GetFriendsToAsk());
        OnUpdateFriendsToSend?.Invoke(GetFriendsToSend());
    }

    private void TellOfMessages()
    {
        OnUpdateAskMessages?.Invoke(AskMessages);
        OnUpdateSendMessages?.Invoke(SendMessages);
    }
}
