namespace Mirel.Story;

/// <summary>Turns the place behind an effect over the whole screen into an old photograph, as far as a clip wants it.</summary>
public sealed class EffectSepia : Component
{
    /// <summary>From 0 to 1.</summary>
    [Authored] private float _depth;

    protected override void OnLateFrame() => FullscreenSepia.Instance.Depth = _depth;

    protected override void OnDestroyed()
    {
        if (FullscreenSepia.HasInstance())
            FullscreenSepia.Instance.Depth = 0;
    }
}
