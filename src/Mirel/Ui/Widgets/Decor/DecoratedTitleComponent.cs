using Engine;

namespace Kernova.UI;

/// <summary>A window's ribbon with its title. Without a title there is no ribbon.</summary>
public class DecoratedTitleComponent : Component
{
    [Authored] private Text? _title;

    public Color Color
    {
        get => Label.Color;
        set => Label.Color = value;
    }

    [AlwaysAlive]
    private Text Label => _title.Alive() ?? throw new InvalidOperationException("Decorated Title has no Text element!");

    public void SetText(string text)
    {
        Label.Value = text;
        Owner.Active = text.Length > 0;
    }
}

/// <summary>A title whose ribbon unrolls and rolls up.</summary>
public sealed class AnimatedTitleComponent : DecoratedTitleComponent
{
    [Authored] private StateAnimator? _bendingAnimator;
    [Authored] private Skeleton? _ribbon;

    public void PlayOpenAnimation() => Play("open", "Open");

    public void PlayCloseAnimation() => Play("close", "Close");

    /// <summary>A title that is just being shown can't play before the end of the frame.</summary>
    private void Play(string animation, string trigger) => Loom.CallInNextFrame(() =>
    {
        _ribbon.Alive()?.Play(animation, loop: false);
        _bendingAnimator.Alive()?.SetTrigger(trigger);
    });
}
