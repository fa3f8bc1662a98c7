using Bundles;

namespace Mirel.Location.Drawables;

/// <summary>The rim that shows that an object can be used, as a skeleton that moves like the object's own.</summary>
/// <param name="highlightName">Empty for none.</param>
public sealed class SpineHighlightOutline(SceneObject parent, string? highlightName)
{
    private Skeleton? _highlightSkeleton;

    /// <summary>Tells when it is there, or will never be.</summary>
    public void LoadAnimation(Action whenDone)
    {
        if (!highlightName.IsFilled())
        {
            whenDone();
            return;
        }
        new LoadSkeletonCommand(highlightName).ExecuteThen(load =>
        {
            if (load.SkeletonAsset is { } data && parent.IsAlive())
            {
                var owner = new SceneObject("highlight_outline", parent) { LocalPosition = new Vector3(0, 0, -0.01f), Active = false };
                _highlightSkeleton = owner.Add<Skeleton>();
                _highlightSkeleton.Data = data;
            }
            whenDone();
        });
    }

    public void SetAnimation(string animation)
    {
        if (_highlightSkeleton.Alive() is not { } skeleton)
            return;
        skeleton.Owner.Active = true;
        skeleton.Play(animation, loop: true);
    }

    public void SetAlpha(float alpha) => _highlightSkeleton.Alive()?.Alpha = alpha;

    public void TurnOff() => _highlightSkeleton.Alive()?.Owner.Active = false;
}
