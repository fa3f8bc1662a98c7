/*
 * Takes the place of the analytics tracker while it lives and turns custom and temporary events
 * into lines of text in Told. The constructor puts it and a GameTracking into static places, and
 * Dispose puts back what was there, so listeners must not overlap in any other order than nested.
 * The other kinds of record are ignored.
 */
using Kernova.Analytics;
using Kernova.Signals;

namespace Mirel.Tests.Services;

/// <summary>Hears all reports of events, in words.</summary>
internal sealed class ReportListener : IAnalyticsTracker, IDisposable
{
    /// <summary>
    /// Field initializers run before the body of the constructor, so this still sees the former
    /// facade.
    /// </summary>
    private readonly AnalyticFacade? _before = AnalyticFacade.Instance;
    private readonly ITracking _tracking = InterfaceNeighbours.Tracking;
    private readonly SessionInfo _session = new(new TimeStamp(new SignalBus()));

    public ReportListener()
    {
        AnalyticFacade.Instance = new AnalyticFacade(this);
        AnalyticFacade.SkipAnalytics = false;
        InterfaceNeighbours.Tracking = new GameTracking();
    }

    public List<string> Told { get; } = [];

    /// <summary>
    /// Analytics are switched off here whatever they were before, so nothing is reported between
    /// two listeners.
    /// </summary>
    public void Dispose() => (AnalyticFacade.Instance, AnalyticFacade.SkipAnalytics, InterfaceNeighbours.Tracking) = (_before!, true, _tracking);

    public void Init(string apiKey, string userId) { }

    public void ChangeUserId(string userId) { }

    public void ChangeApiKey(string apiKey) { }

    public void TrackAppAdded(AppAddedVO record) { }

    public void TrackDeviceInfo(DeviceInfoVO record) { }

    public void TrackThirdParty(ThirdPartyVO record) { }

    /// <summary>
    /// The record is wrapped in the message that would be sent, so the words are made from its
    /// final parameters.
    /// </summary>
    public void TrackCustomEvent(CustomEventVO record) => Told.Add(ReportWords.Tell("evt", new Evt(_session, record).Msg.Params));

    public void TrackTempEvent(CustomEventVO record) => Told.Add(ReportWords.Tell("temp", new Temp(_session, record).Msg.Params));

    public void TrackRevenue(RevenueVO record) { }

    public void TrackIns(InsVO record) { }
}
