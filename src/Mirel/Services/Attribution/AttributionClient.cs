using System.Globalization;
using Kernova.Connection;
using Kernova.Utils.Files;

namespace Kernova.MobileAttribution;

/// <summary>
/// Speaks to the attribution service. What cannot be sent now waits for the connection, one after the other; events also for
/// the next start. What the service refuses again and again is dropped, or all that comes later would wait behind it.
/// </summary>
/// <param name="address">With a slash at its end; empty without a service.</param>
public sealed class AttributionClient(string address)
{
    private const string Events = "events";
    private const string Install = "install";
    private const int MostWaiting = 100;
    private const int MostRefusals = 5;

    /// <summary>In seconds; a service that is down for a moment costs nothing.</summary>
    private const float RestAfterFailure = 60;

    /// <summary>How often the service has refused an event; only in the file.</summary>
    private const string Refusals = "refusals";
    private const string FileName = "attribution_events";

    private readonly Queue<Message> _waiting = [];
    private string _userId = "";
    private Action<string>? _onConversionData;
    private bool _isStarted;
    private bool _isSending;

    /// <summary>What happens meanwhile waits too: it would use up the tries of the refused message.</summary>
    private bool _isResting;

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
        foreach (var fields in left)
            Send(Events, fields, fields.Remove(Refusals, out string? refusals) && int.TryParse(refusals, out int count) ? count : 0);
    }

    public void SendEvent(string name, Dictionary<string, string> values) =>
        Send(Events, new(values.Select(static value => KeyValuePair.Create(value.Key, (string?)value.Value))) { ["event"] = name });

    public void SetUninstallToken(string token) => Send("token", new() { ["token"] = token });

    private static List<Dictionary<string, string?>> Load() =>
        FileFacade.IsFileExists(SaveFile) && FileFacade.LoadTextFile(SaveFile, out string? text)
            ? JsonCoder.Decode<List<Dictionary<string, string?>>>(text) ?? []
            : [];

    private void Save(string changed)
    {
        if (changed == Events && _isStarted)
            FileFacade.WriteAllTextSafe(SaveFile, JsonConvert.SerializeObject(_waiting.Where(static message => message.Path == Events).Select(static message => message.ForFile())));
    }

    private void Send(string path, Dictionary<string, string?> fields, int refusals = 0)
    {
        if (address.Length == 0 || _waiting.Count == MostWaiting)
            return;
        _waiting.Enqueue(new Message(path, fields) { Refusals = refusals });
        Save(path);
        GoOn();
    }

    private void GoOn()
    {
        bool isDone = _onConversionData is null && _waiting.Count == 0;
        if (!_isStarted || _isSending || _isResting || isDone || !ConnectionFacade.IsConnected)
            return;
        _isSending = true;
        if (_waiting.TryPeek(out var next))
            PartnerRequest.Send(address + next.Path, new(next.Fields) { ["user"] = _userId }, answer => OnAnswer(answer, _ => Save(_waiting.Dequeue().Path)), () => OnRefused(next));
        else
            PartnerRequest.Send($"{address}{Install}?user={Uri.EscapeDataString(_userId)}", null, answer => OnAnswer(answer, TellConversion));
    }

    private void OnAnswer(string? answer, Action<string> take)
    {
        _isSending = false;
        if (answer is null)
        {
            Rest();
            return;
        }
        take(answer);
        GoOn();
    }

    private void OnRefused(Message message)
    {
        if (++message.Refusals == MostRefusals)
            _waiting.Dequeue();
        Save(message.Path);
    }

    private void Rest()
    {
        _isResting = true;
        Loom.DelayCall(
            () =>
            {
                _isResting = false;
                GoOn();
            },
            RestAfterFailure);
    }

    private void TellConversion(string answer) => Once.Tell(ref _onConversionData, answer);

    private sealed record Message(string Path, Dictionary<string, string?> Fields)
    {
        public int Refusals { get; set; }

        public Dictionary<string, string?> ForFile() =>
            Refusals == 0 ? Fields : new(Fields) { [AttributionClient.Refusals] = Refusals.ToString(CultureInfo.InvariantCulture) };
    }
}
