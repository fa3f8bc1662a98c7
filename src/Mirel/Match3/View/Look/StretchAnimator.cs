using Match3.ECS.View;

namespace Match3.Infrastructure.View;

/// <summary>Stretches what falls and squashes what lands.</summary>
public interface IStretchAnimator
{
    void TryStretchByFalling(SceneObject target, bool isFalling);

    void ResetFallingStretch(SceneObject target);
}

public sealed class StretchAnimator : IStretchAnimator
{
    public void TryStretchByFalling(SceneObject target, bool isFalling) =>
        target.Get<ItemStretchable>()?.StretchByFalling(isFalling ? Configuration.ViewHabits.ItemsMaxFallingScale + 1 : 1);

    public void ResetFallingStretch(SceneObject target) => target.Get<ItemStretchable>()?.RemoveFallingScale();
}
