/*
 * Takes records from the game, has the matching creator make a message of each and adds it to the
 * queue. Init must come first: it creates the Daemon, which loads the saved messages and starts to
 * send, and ties it to the signals of the connection. A record that comes before that is logged as
 * an error and not kept.
 */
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
    private Daemon? _daemon;

    public void Init(string apiKey, string userId)
    {
        (messages.ApiKey, messages.UserId) = (apiKey, userId);
        // Key and user have to be set by now: this starts the pgr timer, and a message takes both
        // when it is added.
        var daemon = Daemon.Create(messages, pgrGenerator, saver, settings);
        _daemon = daemon;
        // The first check of the connection may still be on its way. Its answer comes as a signal, too.
        if (!ConnectionFacade.Verifier.WasInternetOnStartUp)
            daemon.Pause();
        signalBus.Subscribe<InternetNotAvailableSignal>(_ => daemon.Pause());
        signalBus.Subscribe<InternetAvailableSignal>(_ => daemon.Resume());
        Log.Debug("Analytics Demon time =", DateTimeOffset.UtcNow.ToUnixTimeSeconds());
    }

    /// <summary>
    /// Waiting messages keep their user until an attempt ends in PutBack, which writes the current
    /// one.
    /// </summary>
    public void ChangeUserId(string userId) => messages.UserId = userId;

    public void ChangeApiKey(string apiKey) => messages.ApiKey = apiKey;

    public void TrackAppAdded(AppAddedVO record) => ToQueue(new Apa(sessionInfo, record));

    public void TrackDeviceInfo(DeviceInfoVO record) => ToQueue(new Mcpu(sessionInfo, record));

    public void TrackThirdParty(ThirdPartyVO record) => ToQueue(new Ucc(sessionInfo, record));

    public void TrackCustomEvent(CustomEventVO record) => ToQueue(new Evt(sessionInfo, record));

    public void TrackTempEvent(CustomEventVO record) => ToQueue(new Temp(sessionInfo, record));

    public void TrackRevenue(RevenueVO record) => ToQueue(new Mtu(sessionInfo, record));

    public void TrackIns(InsVO record) => ToQueue(new Ins(sessionInfo, record));

    public void TrackTechEvent(CustomEventVO record) => ToQueue(new Tech(sessionInfo, record));

    /// <summary>
    /// Reads Msg once for each creator, at the moment of the call, so "ts" tells when the record
    /// came and not when it is sent.
    /// </summary>
    private void ToQueue(AbstractMessageCreator creator)
    {
        if (!_daemon.IsAlive())
            Log.Error(this, "Daemon does not exist - need to Init tracker");
        else
            messages.Add(creator.Msg);
    }
}
