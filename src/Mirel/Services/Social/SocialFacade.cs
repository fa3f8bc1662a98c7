using Initialization;
using Kernova.Connection;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Social;

/// <summary>The way of the game to the networks where its players have friends.</summary>
public sealed class SocialFacade : Inst<SocialFacade>
{
    private readonly Dictionary<SocialType, ISocialNetwork> _networks;
    private readonly IPictureLoader _pictures;

    public SocialFacade(IEnumerable<ISocialNetwork> networks, IPictureLoader pictures) =>
        (_networks, _pictures) = (networks.ToDictionary(static network => network.Type), pictures);

    /// <returns>One that does nothing where there is none of this type.</returns>
    public static ISocialNetwork Get(SocialType type)
    {
        if (Instance is not { } facade)
            throw new InitializationException("Must wait binding before get Network by type");
        if (facade._networks.TryGetValue(type, out var network))
            return network;
        Log.Error(typeof(SocialFacade), "Not found network with type =", type);
        return new NetworkDummy();
    }

    public static bool IsSessionOpened(SocialType type) => Get(type).IsSessionOpened;

    public static SocialBehaviour? Behaviour(SocialType type) => Get(type).Behaviour;

    public static UserData? UserData(SocialType type) => Get(type).UserData;

    public static void Init(SocialType type, Action? callback) => Get(type).Init(callback);

    /// <summary>Without a connection it calls back at once, and no session is open.</summary>
    public static void OpenSession(SocialType type, Action? callback)
    {
        if (IsConnected())
            Get(type).OpenSession(callback);
        else
            callback?.Invoke();
    }

    public static void CloseSession(SocialType type, Action? callback) => Get(type).CloseSession(callback);

    public static void GetFriends(SocialType type, Action<UserData[]?>? callback) => Get(type).GetFriends(callback);

    public static void GetAppRequests(SocialType type, Action<RequestData[]?>? callback) => Get(type).GetAppRequests(callback);

    /// <summary>Without a connection nothing is sent, and nobody is called back.</summary>
    public static void SendRequests(
        SocialType type, List<UserData> toUsers, string data, string message, string title, Action<List<UserData>>? callback)
    {
        if (IsConnected())
            Get(type).SendRequests(toUsers, data, message, title, callback);
    }

    public static void RemoveRequest(SocialType type, RequestData request) => Get(type).RemoveRequest(request);

    public static void TrackAppEvent(SocialType type, string eventName) => Get(type).TrackAppEvent(eventName);

    public static void LoadAsyncPicture(string url, Action<Sprite>? callback) => Instance._pictures.LoadAsync(url, callback);

    /// <summary>Whoever is offline is told so.</summary>
    private static bool IsConnected()
    {
        if (ConnectionFacade.IsConnected)
            return true;
        ConnectionFacade.SendNoInternetSignal(typeof(SocialFacade), null);
        return false;
    }
}

/// <summary>The framework's part.</summary>
public static class SocialInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<IPictureLoader, PictureLoader>();
        services.AddEager<SocialFacade>();
    }
}

/// <summary>The game's part.</summary>
public static class FaceBookInstaller
{
    /// <param name="permissions">What the player is asked for at the login.</param>
    public static void InstallBindings(IServiceCollection services, params string[] permissions) =>
        services.AddSingleton<ISocialNetwork>(provider => new FacebookSocial(provider.GetRequiredService<IGraphClient>(), permissions));
}

public static class Permissions
{
    public const string PublicProfile = "public_profile";
    public const string Friends = "user_friends";
}

/// <summary>Answers at once, with nothing.</summary>
public sealed class NetworkDummy : ISocialNetwork
{
    public SocialType Type => SocialType.Null;

    public UserData? UserData => null;

    public SocialBehaviour? Behaviour { get; private set; }

    public bool IsInitialized => true;

    public bool IsSessionOpened => false;

    public void Init(Action? callback)
    {
        Behaviour = new SocialBehaviour();
        callback?.Invoke();
    }

    public void OpenSession(Action? callback) => callback?.Invoke();

    public void CloseSession(Action? callback) => callback?.Invoke();

    public void GetUserData(Action<UserData?>? callback) => callback?.Invoke(null);

    public void GetFriends(Action<UserData[]?>? callback) => callback?.Invoke([]);

    public void GetAppRequests(Action<RequestData[]?>? callback) => callback?.Invoke([]);

    public void SendRequests(List<UserData> toUsers, string data, string message, string title, Action<List<UserData>>? callback) => callback?.Invoke([]);

    public void RemoveRequest(RequestData request) { }

    public void TrackAppEvent(string eventName) { }
}
