using System.Net;

namespace Kernova.Social;

/// <summary>Friends by a network that speaks graph requests.</summary>
/// <param name="permissions">What the player is asked for at the login.</param>
public sealed class FacebookSocial(IGraphClient client, string[] permissions) : ISocialNetwork
{
    private const float LogOutSeconds = 1;
    private const string Person = "id,name,picture";
    private readonly Dictionary<string, UserData> _cachedUsers = [];
    private UserData[]? _friendsData;

    /// <summary>Counts the logouts: what was asked before one concerns nobody after it.</summary>
    private int _session;
    private Action? _onInitCallback;
    private Action? _onOpenSessionCallback;
    private Action<UserData?>? _onUserDataReceivedCallback;
    private Action<UserData[]?>? _onFriendsDataReceivedCallback;
    private Action<RequestData[]?>? _onAppRequestReceivedCallback;

    public SocialType Type => SocialType.FB;

    public UserData? UserData { get; private set; }

    public SocialBehaviour? Behaviour { get; private set; }

    public bool IsInitialized => client.IsInitialized;

    public bool IsSessionOpened => client.IsLoggedIn;

    public void Init(Action? callback)
    {
        Behaviour = new SocialBehaviour { HasConnectCompleteWindow = true };
        _onInitCallback += callback;
        if (IsInitialized)
            OnInitComplete();
        else
            client.Init(OnInitComplete);
    }

    /// <summary>Whoever is logged in already waits for the next login.</summary>
    public void OpenSession(Action? callback)
    {
        _onOpenSessionCallback += callback;
        if (IsSessionOpened)
            return;
        // Somebody else may come at once.
        Forget();
        client.LogIn(permissions, () => Once.Tell(ref _onOpenSessionCallback));
    }

    public void CloseSession(Action? callback)
    {
        client.LogOut();
        int session = ++_session;
        Tell(ref _onUserDataReceivedCallback, null);
        Tell(ref _onFriendsDataReceivedCallback, null);
        Tell(ref _onAppRequestReceivedCallback, null);
        Loom.DelayCall(
            () =>
            {
                if (session == _session)
                    Forget();
                callback?.Invoke();
            },
            LogOutSeconds);
    }

    public void GetUserData(Action<UserData?>? callback)
    {
        if (UserData is not null)
        {
            callback?.Invoke(UserData);
            return;
        }
        Ask(ref _onUserDataReceivedCallback, callback, "me?fields=" + Person, answer =>
        {
            UserData = Convert(Read<FacebookUserData>(answer)) ?? UserData;
            Tell(ref _onUserDataReceivedCallback, UserData);
        });
    }

    public void GetFriends(Action<UserData[]?>? callback)
    {
        if (_friendsData is not null)
        {
            callback?.Invoke(_friendsData);
            return;
        }
        Ask(ref _onFriendsDataReceivedCallback, callback, "me/friends?fields=" + Person, answer =>
        {
            if (Read<FriendsListData>(answer)?.Friends is { } friends)
                _friendsData = [.. friends.Select(Convert).OfType<UserData>()];
            Tell(ref _onFriendsDataReceivedCallback, _friendsData);
        });
    }

    public void GetAppRequests(Action<RequestData[]?>? callback) =>
        Ask(ref _onAppRequestReceivedCallback, callback, "me/apprequests?fields=action_type,created_time,data,from,id,message,object,to", answer =>
        {
            var requests = Read<AppRequestsList>(answer)?.AppRequests;
            Tell(ref _onAppRequestReceivedCallback, requests is null ? null : [.. requests.Where(static request => request?.ID is { Length: > 0 }).Select(Convert)]);
        });

    public void SendRequests(List<UserData> toUsers, string data, string message, string title, Action<List<UserData>>? callback) =>
        client.SendAppRequest(message, [.. toUsers.Select(static user => user.ID ?? "")], data, title, answer =>
        {
            List<UserData> reached = [];
            if (IsSuccess(answer))
            {
                var named = JsonCoder.Decode<AppRequestResult>(answer!.RawResult)?.To;
                reached = toUsers.FindAll(user => named is null || named.Contains(user.ID));
            }
            callback?.Invoke(reached);
        });

    public void RemoveRequest(RequestData request) => client.Delete(WebUtility.UrlEncode(request.UID));

    public void TrackAppEvent(string eventName)
    {
        if (IsInitialized)
            client.LogAppEvent(eventName);
    }

    private void Forget()
    {
        _session++;
        (UserData, _friendsData) = (null, null);
        _cachedUsers.Clear();
    }

    /// <summary>All who wait get the answer, and may ask anew meanwhile.</summary>
    private static void Tell<T>(ref Action<T>? waiting, T answer)
    {
        var callback = waiting;
        waiting = null;
        callback?.Invoke(answer);
    }

    private void Ask<T>(ref Action<T>? waiting, Action<T>? callback, string query, Action<GraphAnswer?> onAnswer)
    {
        waiting += callback;
        int session = _session;
        client.Get(query, answer =>
        {
            if (session == _session)
                onAnswer(answer);
        });
    }

    private void OnInitComplete()
    {
        if (!IsInitialized)
        {
            Log.Error(this, "Failed to Initialize the Facebook SDK");
            return;
        }
        client.ActivateApp();
        Once.Tell(ref _onInitCallback);
    }

    private T? Read<T>(GraphAnswer? answer) where T : class => IsSuccess(answer) ? JsonCoder.Decode<T>(answer!.RawResult) : null;

    private bool IsSuccess(GraphAnswer? answer)
    {
        switch (answer)
        {
            case null:
                return Fail("FacebookRequest Error: Null Response");
            case { Error.Length: > 0 }:
                return Fail("FaceBookRequest Error: " + answer.Error);
            case { IsCancelled: true }:
                Log.Debug("FaceBookRequest: Cancelled");
                return false;
            case { RawResult: null or "" }:
                return Fail("FaceBookRequest Error: Empty Response");
            default:
                return true;
        }
    }

    private bool Fail(string message)
    {
        BugTrack.NotifyError(BugData.Get(this).Add(message));
        return false;
    }

    private RequestData Convert(AppRequestData request) =>
        new(request.ID!, Convert(request.FromUser), request.RawData, request.Message, request.CreatedTime);

    /// <summary>The same person is the same object wherever it is named.</summary>
    private UserData? Convert(FacebookUserData? user)
    {
        if (user?.ID is not { } id)
            return null;
        if (!_cachedUsers.TryGetValue(id, out var known))
            _cachedUsers[id] = known = new UserData(SocialType.FB, id, user.FullName, user.Picture?.Data?.UrlString);
        return known;
    }

    private sealed class FacebookUserData
    {
        [JsonProperty("id")]
        public string? ID { get; private set; }

        [JsonProperty("name")]
        public string? FullName { get; private set; }

        [JsonProperty("picture")]
        public Picture? Picture { get; private set; }
    }

    private sealed class Picture
    {
        [JsonProperty("data")]
        public PictureData? Data { get; private set; }
    }

    private sealed class PictureData
    {
        [JsonProperty("url")]
        public string? UrlString { get; private set; }
    }

    private sealed class AppRequestData
    {
        [JsonProperty("id")]
        public string? ID { get; private set; }

        [JsonProperty("from")]
        public FacebookUserData? FromUser { get; private set; }

        [JsonProperty("message")]
        public string? Message { get; private set; }

        [JsonProperty("data")]
        public string? RawData { get; private set; }

        [JsonProperty("created_time")]
        public DateTime CreatedTime { get; private set; }
    }

    private sealed class FriendsListData
    {
        [JsonProperty("data")]
        public FacebookUserData[]? Friends { get; private set; }
    }

    private sealed class AppRequestsList
    {
        [JsonProperty("data")]
        public AppRequestData[]? AppRequests { get; private set; }
    }

    private sealed class AppRequestResult
    {
        [JsonProperty("to")]
        public List<string?>? To { get; private set; }
    }
}
