/*
 * Shows a whole cauldron through the view of its main part. CauldronIngredientView calls Collect
 * when an ingredient enters any of the four cells, and the animator answers halfway through the
 * flight. Destroying on the main part starts the farewell.
 */
using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>Swallows ingredients with relish, and leaves when it has had them all.</summary>
public sealed class CauldronView : EntityView<ItemsEntity>
{
    /// <summary>How they fly in.</summary>
    [Authored] private CustomCurveAnimationSettings _collectAnimationSettings;

    [Authored] private StateAnimator _animator;

    /// <summary>The members are named like the animator's states.</summary>
    public enum AnimationState
    {
        none = 0,
        activate_single = 1,
        activate_multiple = 2,
        idle = 3,
        remove = 4,
    }

    public void Collect(SceneObject bubble, SpriteRenderer ingredient)
    {
        // Keeps the place in the world, so the bubble doesn't jump when it changes its parent.
        bubble.SetParent(Owner, keepWorld: true);
        ingredient.SortingLayer = "Effect";
        ingredient.Owner.GetOrAdd<CustomCurveAnimation>().Init(_collectAnimationSettings.Data);
        // Tied to the owner and set to half of the collect time: with 0.4 seconds the cauldron
        // reacts after 0.2.
        Tween.Delay(Configuration.Settings.IngredientCollectTime * 0.5f, Owner).Then(AnimateIngredientCollect);
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        if (component is not DestroyingComponent)
            return;
        Play(AnimationState.remove);
        BoardSounds.Play(M3SoundEnum.CauldronRemove);
    }

    private void AnimateIngredientCollect()
    {
        // A second arrival during the single reaction raises it to the multiple one. A running
        // multiple reaction or the farewell is not restarted or cut off by later arrivals.
        if (_animator.State == nameof(AnimationState.activate_single))
            Play(AnimationState.activate_multiple);
        else if (_animator.State is not (nameof(AnimationState.activate_multiple) or nameof(AnimationState.remove)))
            Play(AnimationState.activate_single);
    }

    private void Play(AnimationState state) => _animator.Play(state.ToString());
}
