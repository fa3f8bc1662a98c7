using Kernova.Analytics;

namespace Kernova.PlatformSocial;

/// <summary>What the games service knows of how somebody plays, there and elsewhere.</summary>
public interface IPlayerStats
{
    /// <param name="callback">Gets <see cref="PlayerStats.NULL"/> when the service tells nothing.</param>
    void GetStats(Action<PlayerStats>? callback);
}

/// <summary>Empty is what the service doesn't tell.</summary>
public sealed record PlayerStats(
    int? NumberOfPurchases = null,
    float? AvgSessonLength = null,
    int? DaysSinceLastPlayed = null,
    int? NumberOfSessions = null,
    float? SessPercentile = null,
    float? SpendPercentile = null)
{
    public static PlayerStats NULL { get; } = new();

    public override string ToString() =>
        $"NumberOfPurchases: {NumberOfPurchases}, AvgSessonLength: {AvgSessonLength}, DaysSinceLastPlayed: {DaysSinceLastPlayed}, "
        + $"NumberOfSessions: {NumberOfSessions}, SessPercentile: {SessPercentile}, SpendPercentile: {SpendPercentile}";
}

/// <summary>Reports what the games service knows of the player; nothing where it knows nothing.</summary>
/// <param name="socialKey">Names the service.</param>
public sealed class TrackPlayerStatsCommand(string socialKey) : AbstractTrackCommand
{
    private PlayerStats _stats = PlayerStats.NULL;

    protected override void ExecInternal()
    {
        if (!AnalyticFacade.IsHeard)
        {
            Terminate();
            return;
        }
        PlatformSocialFacade.GetStats(stats =>
        {
            if (stats == PlayerStats.NULL)
            {
                Terminate();
                return;
            }
            _stats = stats;
            Track(null, null);
            NotifySuccess();
        });
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1) = ("player_stats", socialKey);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        Add("avg_ses_length", _stats.AvgSessonLength);
        Add("days_since_last_ses", _stats.DaysSinceLastPlayed);
        Add("num_of_purchases", _stats.NumberOfPurchases);
        Add("num_of_ses", _stats.NumberOfSessions);
        Add("ses_perc", _stats.SessPercentile);
        Add("spend_perc", _stats.SpendPercentile);

        void Add(string name, object? value)
        {
            if (value is not null)
                data[name] = value;
        }
    }
}
