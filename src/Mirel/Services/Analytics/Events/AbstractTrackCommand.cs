namespace Kernova.Analytics;

/// <summary>
/// Base of everything the game reports: a class for each event, which fills in what it knows.
/// <code>
/// public sealed class TrackPictureTakenCommand(string place) : AbstractTrackCommand
/// {
///     protected override void BaseFillEventVO(CustomEventVO evtVO) => evtVO.eventName = "picture_taken";
///
///     protected override void BaseFillData(AnalyticsGameDataVO data) => data.Location = place;
/// }
/// </code>
/// </summary>
public abstract class AbstractTrackCommand : AbstractCommand
{
    protected override void ExecInternal()
    {
        if (AnalyticFacade.IsHeard)
            Track(null, null);
        NotifyComplete();
    }

    /// <summary>May be overridden to prepare the records, or to report nothing.</summary>
    protected virtual void Track(CustomEventVO? evtVO, AnalyticsGameDataVO? data)
    {
        evtVO ??= new CustomEventVO();
        BaseFillEventVO(evtVO);
        data ??= new AnalyticsGameDataVO();
        BaseFillData(data);
        evtVO.jsonData = data.GetData();
        Send(evtVO);
    }

    protected abstract void BaseFillEventVO(CustomEventVO evtVO);

    protected virtual void BaseFillData(AnalyticsGameDataVO data) { }

    protected virtual void CallManagerMethod(CustomEventVO evtVO) => AnalyticFacade.TrackCustomEvent(evtVO);

    protected void Send(CustomEventVO evtVO)
    {
        evtVO.eventName = evtVO.eventName?.ToLowerInvariant();
        evtVO.subtype1 = evtVO.subtype1?.ToLowerInvariant();
        evtVO.subtype2 = evtVO.subtype2?.ToLowerInvariant();
        evtVO.subtype3 = evtVO.subtype3?.ToLowerInvariant();
        CallManagerMethod(evtVO);
    }
}

/// <summary>For events that are reported only for a while.</summary>
public abstract class AbstractTempTrackCommand : AbstractTrackCommand
{
    protected override void CallManagerMethod(CustomEventVO evtVO) => AnalyticFacade.TrackTempEvent(evtVO);
}
