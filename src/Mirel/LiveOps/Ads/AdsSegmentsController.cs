/*
 * Walks the configured segments in order, takes the first whose check passes and picks the ad
 * settings by its name, with a fallback. Each segment passed over on the way gets an EventChecker,
 * and when one completes, the whole choice runs again and SegmentUpdated follows. The constructor
 * makes the first choice before anyone can subscribe, so that one is not announced.
 */
namespace Mirel.LiveOps;

/// <summary>Chooses the film settings that hold for this player, and looks again when the player may belong to another group.</summary>
public sealed class AdsSegmentsController
{
    private readonly List<EventChecker> _segmentCheckers = [];
    private TokenSegmentAndDifficulty? _currentSegment;

    public AdsSegmentsController() => UpdateCurrentSegment();

    public event Action? SegmentUpdated;

    public string CurrentSegmentName => _currentSegment?.Segment ?? TokenDictionaryBase.FALLBACK;

    /// <summary>Null when there are none at all.</summary>
    public AdsSettingsToken? CurrentSettingsToken { get; private set; }

    /// <summary>
    /// If only B of A, B, C holds, A is watched, B is chosen and C is not checked. If none holds,
    /// an earlier choice and its settings stay.
    /// </summary>
    public void UpdateCurrentSegment()
    {
        // Dropping checkers from the list alone would leave them listening to their signals.
        _segmentCheckers.ForEach(static checker => checker.CleanUp());
        _segmentCheckers.Clear();
        string path = JConfigUserSegment.SegmentConfigName(ESegmentPurpose.Adverts);
        var segments = ConfigManager.FindConfig<JConfigUserSegment>(path)?.Segments;
        foreach (var segment in segments ?? [])
        {
            if (segment.Check())
            {
                _currentSegment = segment;
                UpdateSettingsToken();
                return;
            }
            Watch(segment);
        }
        // Who belongs nowhere is like everybody else.
        if (CurrentSettingsToken is null)
            UpdateSettingsToken();
    }

    /// <summary>
    /// A missing config is reported and leaves the previous settings in place.
    /// </summary>
    public void UpdateSettingsToken()
    {
        var config = ConfigManager.FindConfig<JConfigAdSettingsBySegment>(JConfigAdSettingsBySegment.CONFIG_PATH)?.AdsSettings;
        if (config is null)
            BugTrack.NotifyError(BugData.Get(this).Add("Failed to load ad settings config!"));
        else
            CurrentSettingsToken = config.ExtractPattern(CurrentSegmentName, TokenDictionaryBase.FALLBACK, JConfigAdSettingsBySegment.CONFIG_PATH);
    }

    /// <summary>For the end of the game.</summary>
    public void CleanUp() => _segmentCheckers.ForEach(static checker => checker.CleanUp());

    private void Watch(TokenSegmentInfo segment)
    {
        var checker = new EventChecker();
        checker.Init(ChangeEventContext.FindUnmet(segment.Parameters), OnSegmentChanged);
        _segmentCheckers.Add(checker);
    }

    private void OnSegmentChanged()
    {
        UpdateCurrentSegment();
        // Raised even if the same segment was chosen again.
        SegmentUpdated?.Invoke();
    }
}
