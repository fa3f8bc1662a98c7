using Kernova.Connection;

namespace Kernova.Analytics;

public interface IAnalyticsTracker
{
    void Init(string apiKey, string userId);

    void ChangeUserId(string userId);

    void ChangeApiKey(string apiKey);

    void TrackAppAdded(AppAddedVO record);

    void TrackDeviceInfo(DeviceInfoVO record);

    void TrackThirdParty(ThirdPartyVO record);

    void TrackCustomEvent(CustomEventVO record);

    void TrackTempEvent(CustomEventVO record);

    void TrackRevenue(RevenueVO record);

    void TrackIns(InsVO record);
}

/// <summary>Turns records into messages and puts them into the queue, which a <see cref="Daemon"/> sends.</summary>
[LogSegment(LogSegment.tracking)]
public sealed class Tracker(MessageQueue messages, IPgrGenerator pgrGenerator, ISessionInfo sessionInfo, CacheSaver saver, AnalyticsSettings settings, SignalBus signalBus) : IAnalyticsTracker
{
    private readonly MessageQueue _messages = messages;
    private readonly IPgrGenerator _pgrGenerator = pgrGenerator;
    private readonly ISessionInfo _sessionInfo = sessionInfo;
    private readonly CacheSaver _saver = saver;
    private readonly AnalyticsSettings _settings = settings;
    private readonly SignalBus _signalBus = signalBus;
    private Daemon? _daemon;

    public void Init(string apiKey, string userId)
    {
        (_messages.ApiKey, _messages.UserId) = (apiKey, userId);
        var daemon = Daemon.Create(_messages, _pgrGenerator, _saver, _settings);
        _daemon = daemon;
        // The first check of the connection may still be on its way. Its answer comes as a signal, too.
        if (!ConnectionFacade.Verifier.WasInternetOnStartUp)
            daemon.Pause();
        _signalBus.Subscribe<InternetNotAvailableSignal>(_ => daemon.Pause());
        _signalBus.Subscribe<InternetAvailableSignal>(_ => daemon.Resume());
        Log.Debug("Analytics Demon time =", DateTimeOffset.UtcNow.ToUnixTimeSeconds());
    }

    public void ChangeUserId(string userId) => _messages.UserId = userId;

    public void ChangeApiKey(string apiKey) => _messages.ApiKey = apiKey;

    public void TrackAppAdded(AppAddedVO record) => ToQueue(new Apa(_sessionInfo, record));

    public void TrackDeviceInfo(DeviceInfoVO record) => ToQueue(new Mcpu(_sessionInfo, record));

    public void TrackThirdParty(ThirdPartyVO record) => ToQueue(new Ucc(_sessionInfo, record));

    public void TrackCustomEvent(CustomEventVO record) => ToQueue(new Evt(_sessionInfo, record));

    public void TrackTempEvent(CustomEventVO record) => ToQueue(new Temp(_sessionInfo, record));

    public void TrackRevenue(RevenueVO record) => ToQueue(new Mtu(_sessionInfo, record));

    public void TrackIns(InsVO record) => ToQueue(new Ins(_sessionInfo, record));

    public void TrackTechEvent(CustomEventVO record) => ToQueue(new Tech(_sessionInfo, record));

    private void ToQueue(AbstractMessageCreator creator)
    {
        if (!_daemon.IsAlive())
            Log.Error(this, "Daemon does not exist - need to Init tracker");
        else
            _messages.Add(creator.Msg);
    }
}
