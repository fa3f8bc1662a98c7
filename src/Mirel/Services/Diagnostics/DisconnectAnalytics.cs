using Kernova.Connection;
using Kernova.Utils.Files;

namespace KontagentCustomEvents;

public enum DisconnectType
{
    OnLoading = 0,
    InGame = 1,
}

/// <summary>Remembers when the connection was lost, and reports it as soon as there is one.</summary>
public static class DisconnectAnalytics
{
    private const string FileName = "disconnect_analytics.dat";
    private const int maxCount = 200;

    private static bool _isLost;

    private static string SaveFile => Path.Combine(Storage.DataFolder, FileName);

    public static void NoteConnection() => _isLost = false;

    /// <summary>Every check finds it anew; one loss counts once.</summary>
    public static void NoteLoss(DisconnectType type)
    {
        if (!_isLost)
            AddDisconnectAnalytics(type);
        _isLost = true;
    }

    public static void AddDisconnectAnalytics(DisconnectType type)
    {
        var messages = Load();
        if (messages.Count >= maxCount)
            messages.RemoveRange(0, messages.Count - maxCount + 1);
        messages.Add(new DisconnectMessage(DateTime.UtcNow.ToUnixUtcTimeStamp(), type));
        Save(messages);
    }

    public static void SendAnalytics()
    {
        if (!ConnectionFacade.IsConnected || Load() is not { Count: > 0 } messages)
            return;
        foreach (var (timeStamp, type) in messages)
            new TrackDisconnectCommand(timeStamp, type == DisconnectType.OnLoading ? TrackDisconnectCommand.DisconnectType.loading : TrackDisconnectCommand.DisconnectType.in_game).Execute();
        Save([]);
    }

    /// <summary>A damaged file counts as empty.</summary>
    private static List<DisconnectMessage> Load()
    {
        if (!FileFacade.IsFileExists(SaveFile) || !FileFacade.LoadTextFile(SaveFile, out string? text))
            return [];
        try
        {
            return JsonConvert.DeserializeObject<List<DisconnectMessage>>(text) ?? [];
        }
        catch (JsonException e)
        {
            EngineLog.Error($"{SaveFile} can't be read: {e.Message}");
            return [];
        }
    }

    private static void Save(List<DisconnectMessage> messages) => FileFacade.WriteAllTextSafe(SaveFile, JsonConvert.SerializeObject(messages));

    private sealed record DisconnectMessage([property: JsonProperty("ts")] int TimeStamp, [property: JsonProperty("t")] DisconnectType Type);
}
