using Kernova.Utils.Files;
using Kernova.Utils.Serialize;
using MessagePack;
using Microsoft.Extensions.DependencyInjection;

namespace Kernova.Analytics;

/// <summary>What outlives the game. The order of the members is that of the file.</summary>
[MessagePackObject]
public sealed class CacheToken
{
    /// <summary>From the oldest to the newest.</summary>
    [Key(0)]
    public List<MessageVO>? Messages { get; set; }

    [Key(1)]
    public int LastTimeStamp { get; set; }

    [Key(2)]
    public int SessionNumber { get; set; }
}

/// <summary>Keeps the messages that have not arrived on the disk, and with them the clock and the count of the sessions.</summary>
public sealed class CacheSaver(
    IFiles fileOperator,
    [FromKeyedServices(nameof(CacheSaver))] IObjectSerializer serializer,
    MessageQueue messagesQueue,
    ISessionInfo sessionInfo,
    ITimeStamp timeStamp)
{
    private const string SAVE_FILE = "analytics_v1.0";
    private readonly string _path = Path.Combine(Storage.DataFolder, SAVE_FILE.getMD5()![..10]);
    private Task _writing = Task.CompletedTask;

    /// <summary>Once, at the start. The file stays until the next one takes its place.</summary>
    public void Load()
    {
        if (fileOperator.LoadBytesFromFile(_path, out _) is { } bytes && serializer.Decode<CacheToken>(bytes) is { } token)
        {
            timeStamp.TrySetTimeStampFromCache(token.LastTimeStamp);
            sessionInfo.SessionNumber = token.SessionNumber;
            messagesQueue.Messages = new(token.Messages ?? []);
        }
        sessionInfo.IncrementSessionNumber();
        Save();
    }

    /// <summary>Writes what is new on another thread, and costs nothing while there is nothing new.</summary>
    /// <returns>Whether the disk has everything.</returns>
    public bool SaveChanges()
    {
        if (!_writing.IsCompleted)
            return false;
        if (!messagesQueue.IsChanged)
            return true;
        WriteLater(TakeState());
        return false;
    }

    public bool Save()
    {
        // An older state must not come last.
        _writing.Wait();
        return Write(TakeState());
    }

    private CacheToken TakeState()
    {
        messagesQueue.IsChanged = false;
        return new CacheToken
        {
            Messages = [.. messagesQueue.Unconfirmed],
            LastTimeStamp = timeStamp.UtcTimeStamp,
            SessionNumber = sessionInfo.SessionNumber,
        };
    }

    private void WriteLater(CacheToken state) => _writing = Task.Run(() => Write(state));

    private bool Write(CacheToken state) => serializer.Encode(state) is { } bytes && fileOperator.WriteBytesToFile(_path, bytes);
}
