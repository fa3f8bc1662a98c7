using Kernova.Connection;
using Mirel.Services;

namespace Kernova.MobileAttribution;

/// <summary>Speaks to the attribution service. What cannot be sent now waits for the connection, one after the other.</summary>
/// <param name="address">With a slash at its end; empty without a service.</param>
public sealed class AttributionClient(string address)
{
    private const string Events = "events";
    private const string Install = "install";
    private const int MostWaiting = 100;

    private readonly Queue<(string Path, Dictionary<string, string?> Fields)> _waiting = [];
    private string _userId = "";
    private Action<string>? _onConversionData;
    private bool _isStarted;
    private bool _isSending;

    /// <param name="onConversionData">Called once, as soon as the service knows how the player has found the game.</param>
    public void Start(AppsFlyerSDKSettings settings, string userId, Action<string> onConversionData)
    {
        if (address.Length == 0)
            return;
        (_isStarted, _userId, _onConversionData) = (true, userId, onConversionData);
        SignalBusFacade.Subscribe<InternetAvailableSignal>(_ => GoOn());
        Send("start", new() { ["key"] = settings.ApiKey, ["app"] = settings.AppId });
    }

    public void SendEvent(string name, Dictionary<string, string> values) =>
        Send(Events, new(values.Select(static value => KeyValuePair.Create(value.Key, (string?)value.Value))) { ["event"] = name });

    public void SetUninstallToken(string token) => Send("token", new() { ["token"] = token });

    private void Send(string path, Dictionary<string, string?> fields)
    {
        if (address.Length == 0 || _waiting.Count == MostWaiting)
            return;
        _waiting.Enqueue((path, fields));
        GoOn();
    }

    private void GoOn()
    {
        bool isDone = _onConversionData is null && _waiting.Count == 0;
        if (!_isStarted || _isSending || isDone || !ConnectionFacade.IsConnected)
            return;
        _isSending = true;
        if (_waiting.TryPeek(out var next))
            PartnerRequest.Send(address + next.Path, new(next.Fields) { ["user"] = _userId }, answer => OnAnswer(answer, _ => _waiting.Dequeue()));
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

    private void TellConversion(string answer)
    {
        var tell = _onConversionData;
        _onConversionData = null;
        tell?.Invoke(answer);
    }
}
