using Mirel.Location.Drawables;

namespace Mirel.Location;

/// <summary>
/// The time of day over a place. It begins in blue dusk and grows milder with each quest that the player completes there; when its mirel has
/// come home, it becomes a golden evening. What belongs to one of them lies in a group of its own.
/// </summary>
public sealed class LocationMood : Component
{
    private const float FadeSeconds = 3;

    /// <summary>How far the quests alone lead to the evening.</summary>
    private const float QuestsPart = 0.45f;

    /// <summary>In seconds. First <see cref="HomeParts"/> light up; then the evening spreads from there.</summary>
    private const float HomeLightSeconds = 2.2f;

    private float _shown;
    private float _homeLight;
    private bool _isOutdated;
    private LocationController? _location;

    /// <summary>The light on all things, which is multiplied with their colours.</summary>
    [Authored]
    public Color Dusk { get; set; } = Color.White;

    [Authored]
    public Color Evening { get; set; } = Color.White;

    /// <summary>How strong lights are in the evening; at dusk they are at their best.</summary>
    [Authored]
    public float EveningShine { get; set; } = 0.5f;

    [Authored, AlwaysAlive]
    public AlphaGroup? DuskParts { get; set; }

    [Authored, AlwaysAlive]
    public AlphaGroup? EveningParts { get; set; }

    /// <summary>What shines as soon as the mirel is home.</summary>
    [Authored, AlwaysAlive]
    public AlphaGroup? HomeParts { get; set; }

    /// <summary>Kind of the thing that leaves its first state when the mirel is home. Without one the last quest brings the evening.</summary>
    [Authored]
    public string? Home { get; set; }

    /// <summary>From 0 for dusk to 1 for the evening; it comes gently.</summary>
    public float Progress { get; private set; }

    private static IEnumerable<EventSignal> Changes =>
        new[] { EventEnum.QuestComplete, EventEnum.ObjectStateChanged }.Select(static change => SignalsContext.GetEventSignalByEvent(change.ToString()));

    public void Follow(LocationController location)
    {
        _location = location;
        Progress = _shown = FindProgress(location);
        _homeLight = _shown < 1 ? 0 : 1;
        Show();
    }

    /// <summary>The light of one moment, whatever the player does from now on.</summary>
    public void Keep(float progress) => (_location, Progress) = (null, progress);

    protected override void OnEnabled()
    {
        Show();
        foreach (var change in Changes)
            change.AddListener(OnChanged);
    }

    protected override void OnFrame()
    {
        if (_isOutdated && _location.Alive() is { } location)
            Progress = FindProgress(location);
        _isOutdated = false;
        if (Progress == 1 && _homeLight < 1)
        {
            _homeLight = Math.Min(1, _homeLight + Time.Delta / HomeLightSeconds);
            Show();
            return;
        }
        if (_shown == Progress)
            return;
        float step = Time.Delta / FadeSeconds;
        _shown = Math.Clamp(Progress, _shown - step, _shown + step);
        Show();
    }

    protected override void OnDisabled()
    {
        foreach (var change in Changes)
            change.RemoveListener(OnChanged);
        (LocationLight.Color, LocationLight.Shine) = (Color.White, 1);
    }

    private void OnChanged(string evt, string? item, string? location, int value) => _isOutdated = true;

    private float FindProgress(LocationController location)
    {
        if (Home is { Length: > 0 } home && location.Objects.FindByName(home) is { } thing && thing.StateName != LocationObjectSeed.START_STATE)
            return 1;
        if (JConfigContentMap.GetQuestlineForLocation(location.Name ?? "") is not { } questline || SaveFacade.Quests.GetQuestLine(questline) is not { } story)
            return 0;
        int quests = ConfigManager.GetConfig<JConfigGlobalQuestLine>(questline)?.QuestsCount ?? 0;
        return story.Completed && !Home.IsFilled() ? 1
            : quests > 0 ? QuestsPart * Math.Min(1, story.GetCompletedQuestsCount / (float)quests)
            : 0;
    }

    private void Show()
    {
        LocationLight.Color = Color.Lerp(Dusk, Evening, _shown);
        LocationLight.Shine = float.Lerp(1, EveningShine, _shown);
        // Half of both would be a grey haze.
        DuskParts?.Alpha = (1 - _shown) * (1 - _shown);
        if (EveningParts is { } evening)
            evening.Alpha = _shown * _shown;
        HomeParts?.Alpha = _homeLight;
    }
}
