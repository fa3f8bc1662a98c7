namespace Kernova.UI;

/// <summary>Lets the clips of its object run on real time while the game's time stands still.</summary>
[Requires(typeof(ClipPlayer))]
public sealed class AnimationRealtime : Component
{
    [Authored] private bool _isRealtime = true;

    public static bool IsTimePaused => Time.Scale == 0;

    protected override void OnEnabled() => OnFrame();

    protected override void OnFrame() => Get<ClipPlayer>()?.Clock = _isRealtime && IsTimePaused ? Clock.Real : Clock.Game;
}
