using Bundles;
using UI.Setup.Message;

namespace Mirel.Story;

/// <summary>Plays the first animation of a skeleton.</summary>
public sealed class FullscreenSpineEffectWindow : FullscreenWindow<FullscreenSpineEffect>
{
    [Authored] private Skeleton _animationObject;

    public override void InitWith(FullscreenSpineEffect? setup)
    {
        base.InitWith(setup);
        Begin(setup?.OnFinished);
        new LoadSkeletonCommand(setup?.Name ?? "").ExecuteThen(load =>
        {
            if (IsDestroyed)
                return;
            if (load is { Success: true, SkeletonAsset: { } data })
                Play(data);
            else
                Close();
        });
    }

    private void Play(SkeletonData data)
    {
        _animationObject.Data = data;
        if (data.Animations is [var first, ..])
        {
            _animationObject.Completed += (_, _) => Close();
            _animationObject.Play(first.Name, loop: false);
            return;
        }
        Log.Error("No animations in loaded bundle!", data.Name);
        Close();
    }
}
