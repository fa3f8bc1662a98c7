using Kernova.Connection;
using Kernova.Utils.Files;
using Mirel.Services;

namespace Kernova.MobileAttribution;

/// <summary>Speaks to the attribution service. What cannot be sent now waits for the connection, one after the other; events also for the next start.</summary>
/// <param name="address">With a slash at its end; empty without a service.</param>
public sealed class AttributionClient(string address)
{
    private const string Events = "events";
    private const string Install = "install";
    private const int MostWaiting = 100;
    private const string FileName = "attribution_events";

    private readonly Queue<Message> _waiting = [];
    private string _userId = "";
    private Action<string>? _onConversionData;
    private bool _isStarted;
    private bool _isSending;

    private static string SaveFile => Path.Combine(Storage.DataFolder, FileName);

    /// <param name="onConversionData">Called once, as soon as the service knows how the player has found the game.</param>
    public void Start(AppsFlyerSDKSettings settings, string userId, Action<string> onConversionData)
    {
        if (address.Length == 0)
            return;
        var left = Load();
        (_isStarted, _userId, _onConversionData) = (true, userId, onConversionData);
        SignalBusFacade.Subscribe<InternetAvailableSignal>(_ => GoOn());
        Send("start", new() { ["key"] = settings.ApiKey, ["app"] = settings.AppId });
        left.ForEach(fields => Send(Events, fields));
    }

    public void SendEvent(string name, Dictionary<string, string> values) =>
        Send(Events, new(values.Select(static value => KeyValuePair.Create(value.Key, (string?)value.Value))) { ["event"] = name });

    public void SetUninstallToken(string token) => Send("token", new() { ["token"] = token });

    private static List<Dictionary<string, string?>> Load() =>
        FileFacade.IsFileExists(SaveFile) && FileFacade.LoadTextFile(SaveFile, out string? text) ? JsonCoder.Decode<List<Dictionary<string, string?>>>(text) ?? [] : [];

    private void Save(string changed)
    {
        if (changed == Events && _isStarted)
            FileFacade.WriteAllTextSafe(SaveFile, JsonConvert.SerializeObject(_waiting.Where(static message => message.Path == Events).Select(static message => message.Fields)));
    }

    private void Send(string path, Dictionary<string, string?> fields)
    {
        if (address.Length == 0 || _waiting.Count == MostWaiting)
            return;
        _waiting.Enqueue(new Message(path, fields));
        Save(path);
        GoOn();
    }

    private void GoOn()
    {
        bool isDone = _onConversionData is null && _waiting.Count == 0;
        if (!_isStarted || _isSending || isDone || !ConnectionFacade.IsConnected)
            return;
        _isSending = true;
        if (_waiting.TryPeek(out var next))
            PartnerRequest.Send(address + next.Path, new(next.Fields) { ["user"] = _userId }, answer => OnAnswer(answer, _ => Save(_waiting.Dequeue().Path)));
        else
            PartnerRequest.Send($"{address}{Install}?user={Uri.EscapeDataString(_userId)}", null, answer => OnAnswer(answer, TellConversion));
    }

    private void OnAnswer(string? answer, Action<string> take)
    {
        _isSending = false;
        if (answer is null)
            return;
        take(answer);
        GoOn();
    }

    private void TellConversion(string answer) => Once.Tell(ref _onConversionData, answer);

    private sealed record Message(string Path, Dictionary<string, string?> Fields);
}
