using Engine;
using Mirel.Location.Drawables;

namespace Mirel.Location;

/// <summary>The time of day over a place: dusk while its things are broken, a golden evening once all is done. What belongs to one of them lies in a group of its own.</summary>
public sealed class LocationMood : Component
{
    private const float FadeSeconds = 2;

    private float _shown;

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

    protected override void OnEnabled()
    {
        Progress = _shown = LocationNeighbours.Progress.FinishedPart;
        Show();
    }

    protected override void OnFrame()
    {
        if (_shown == Progress)
            return;
        float step = Time.Delta / FadeSeconds;
        _shown = Math.Clamp(Progress, _shown - step, _shown + step);
        Show();
    }

    protected override void OnDisabled() => (LocationLight.Color, LocationLight.Shine) = (Color.White, 1);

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
