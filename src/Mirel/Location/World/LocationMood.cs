using Engine;
using Events;
using Mirel.Location.Config;
using Mirel.Location.Drawables;

namespace Mirel.Location;

/// <summary>The time of day over a place: dusk while its things are broken, a golden evening once all is done. What belongs to one of them lies in a group of its own.</summary>
public sealed class LocationMood : Component
{
    private const float FadeSeconds = 2;

    private float _shown;
    private int _tasks;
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

    /// <summary>From 0 for dusk to 1 for the evening; it comes gently.</summary>
    public float Progress { get; set; }

    private static EventSignal StateChanged => SignalsContext.GetEventSignalByEvent(nameof(EventEnum.ObjectStateChanged));

    /// <summary>Evening comes as the player finds less and less to do here.</summary>
    public void Follow(LocationController location)
    {
        _location = location;
        _tasks = location.Config!.ObjectsList.Count(static placed =>
            ConfigManager.GetConfig<JConfigLocationObject>(placed.Path) is { Active: true } kind && kind.GetStateToken(LocationObjectSeed.START_STATE).HasTask);
        Progress = _shown = GetFinishedPart();
        Show();
    }

    protected override void OnEnabled()
    {
        Show();
        StateChanged.AddListener(OnStateChanged);
    }

    protected override void OnFrame()
    {
        if (_shown == Progress)
            return;
        float step = Time.Delta / FadeSeconds;
        _shown = Math.Clamp(Progress, _shown - step, _shown + step);
        Show();
    }

    protected override void OnDisabled()
    {
        StateChanged.RemoveListener(OnStateChanged);
        (LocationLight.Color, LocationLight.Shine) = (Color.White, 1);
    }

    private void OnStateChanged(string evt, string? item, string? location, int value) => Progress = GetFinishedPart();

    private float GetFinishedPart() => _location.Alive() is { } location && _tasks > 0
        ? 1 - Math.Min(1, location.Objects.Count(static obj => obj.State.HasTask) / (float)_tasks)
        : 0;

    private void Show()
    {
        LocationLight.Color = Color.Lerp(Dusk, Evening, _shown);
        LocationLight.Shine = float.Lerp(1, EveningShine, _shown);
        if (DuskParts is { } dusk)
            dusk.Alpha = 1 - _shown;
        if (EveningParts is { } evening)
            evening.Alpha = _shown;
    }
}
