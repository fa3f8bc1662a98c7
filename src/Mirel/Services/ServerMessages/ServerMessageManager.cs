using Kernova.Saves;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;

namespace Kernova.ServerMessage;

/// <summary>What the makers of the game have to tell one player.</summary>
public abstract class AbstractServerMessageToken : TokenBase;

/// <summary>The support has put a save in order.</summary>
public sealed class RecoveryServerMessageToken : AbstractServerMessageToken
{
    /// <summary>Its name in the player's folder.</summary>
    [JsonProperty("save")]
    public string? Save { get; set; }

    public override string ToString() => $"SaveRecoveryMessage save = {Save}";
}

/// <summary>Any other message, as it came.</summary>
public sealed class DefaultServerMessageToken : AbstractServerMessageToken
{
    public Dictionary<string, object?> items { get; } = [];

    public override string ToString() => "DefaultServerMessageToken: " + string.Join("; ", items.Select(static item => $"{item.Key}={item.Value}"));
}

/// <summary>What the messages need to know of the game.</summary>
public interface IServerMessageDataProvider
{
    /// <summary>Empty without a server.</summary>
    string GetServiceUrl();

    string GetUserId();

    /// <summary>The class for a kind of message.</summary>
    Type GetMessageType(string typeName);
}

/// <summary>The messages that nobody has taken yet. Each is taken once.</summary>
public sealed class ServerMessageManager(IServerMessageDataProvider provider, ISaveUpdater saveUpdater) : Inst<ServerMessageManager>
{
    private readonly List<AbstractServerMessageToken> _messages = [];

    public IServerMessageDataProvider Provider { get; } = provider;

    /// <returns>The oldest of its kind; null when there is none.</returns>
    public T? PopMessage<T>() where T : AbstractServerMessageToken
    {
        var message = _messages.OfType<T>().FirstOrDefault();
        if (message is not null)
            _messages.Remove(message);
        return message;
    }

    public void AddMessage(AbstractServerMessageToken message) => _messages.Add(message);

    public void AddMessages(IEnumerable<AbstractServerMessageToken> messages) => _messages.AddRange(messages);

    /// <summary>In place of all that nobody has taken yet.</summary>
    public void SetMessages(IEnumerable<AbstractServerMessageToken> messages)
    {
        _messages.Clear();
        _messages.AddRange(messages);
    }

    /// <summary>Replaces the whole save. What lies in the cloud is a copy of the former one, however much it is worth.</summary>
    public bool TryUpdateSave(byte[]? bytes)
    {
        int? copy = saveUpdater.KnownCopy;
        if (!saveUpdater.Update(bytes))
            return false;
        saveUpdater.KnownCopy = copy;
        return true;
    }
}

public static class ServerMessageInstaller
{
    public static void InstallBindings(IServiceCollection services, IServerMessageDataProvider provider)
    {
        services.AddSingleton(provider);
        services.AddEager<ServerMessageManager>();
    }
}
