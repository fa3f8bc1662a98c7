namespace UI.Setup.Ads;

/// <summary>A film of our own.</summary>
public sealed class LanternShow(Action<bool> onEnd) : AbstractWindow
{
    /// <summary>Gets whether it was seen to its end. Called once, when the window is gone.</summary>
    public Action<bool> OnEnd { get; } = onEnd;

    public static LanternShow Create(Action<bool> onEnd) => new(onEnd);
}
