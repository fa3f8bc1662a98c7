namespace Kernova.Social;

/// <summary>A network where the player has friends. Every callback comes on the main thread.</summary>
public interface ISocialNetwork
{
    SocialType Type { get; }

    /// <summary>The player there; null until it was asked for.</summary>
    UserData? UserData { get; }

    SocialBehaviour? Behaviour { get; }

    bool IsInitialized { get; }

    bool IsSessionOpened { get; }

    void Init(Action? callback);

    /// <param name="callback">Called however it ends; <see cref="IsSessionOpened"/> tells how.</param>
    void OpenSession(Action? callback);

    void CloseSession(Action? callback);

    void GetUserData(Action<UserData?>? callback);

    /// <param name="callback">Gets null when the network has never answered.</param>
    void GetFriends(Action<UserData[]?>? callback);

    /// <param name="callback">Gets null when the network does not answer.</param>
    void GetAppRequests(Action<RequestData[]?>? callback);

    /// <param name="callback">Gets those who were reached.</param>
    void SendRequests(List<UserData> toUsers, string data, string message, string title, Action<List<UserData>>? callback);

    void RemoveRequest(RequestData request);

    void TrackAppEvent(string eventName);
}

public interface IPictureLoader
{
    /// <param name="callback">Not called when the picture can't be had.</param>
    void LoadAsync(string url, Action<Sprite>? callback);
}

/// <summary>What a network does besides logging in.</summary>
public sealed class SocialBehaviour
{
    /// <summary>The player gets a window that says so after the login.</summary>
    public bool HasConnectCompleteWindow { get; init; }
}

/// <summary>Somebody in a network. There is one object for each of them as long as the player is logged in.</summary>
public sealed class UserData(SocialType type, string? id, string? name, string? pictureUrl)
{
    public SocialType Type { get; } = type;

    public string? ID { get; } = id;

    public string? Name { get; } = name;

    public string? PictureUrl { get; } = pictureUrl;
}

/// <summary>A friend as lists hold it.</summary>
public sealed record FriendData
{
    public FriendData(string? name, string? id, string? pictureUrl, SocialType type)
    {
        (Name, SocialId, PictureUrl, Type) = (name, id ?? "", pictureUrl, type);
        UID = GetUID(SocialId, type);
    }

    public string? Name { get; }

    /// <summary>Differs between networks, too: "1234_FB".</summary>
    public string UID { get; }

    public string SocialId { get; }

    public SocialType Type { get; }

    public string? PictureUrl { get; }

    /// <summary>Also where one of them is missing, or both.</summary>
    public static bool IsEqual(FriendData? a, FriendData? b) => a == b;

    public static string GetUID(string? id, SocialType type) => $"{id}_{type}";

    /// <summary>Whoever has another picture now is still the same.</summary>
    public bool Equals(FriendData? other) => other is not null && Name == other.Name && UID == other.UID;

    public override int GetHashCode() => HashCode.Combine(Name, UID);
}

/// <summary>What another player has sent through the network.</summary>
/// <param name="UID">By this the network knows it.</param>
/// <param name="Data">Says what it is about.</param>
public sealed record RequestData(string UID, UserData? FromUser, string? Data, string? Message, DateTime CreateTime);
