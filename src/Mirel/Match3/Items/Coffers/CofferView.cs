/*
 * Shows a coffer's hit count through skeleton animations. Added or risen hits lead through
 * ShowHits to a transition, and a fallen count plays the opening. OnAnimationComplete moves on
 * from there: open is followed by close, and close or a transition by the idle that fits _hitIdx.
 */
using Match3.ECS.Components.Items;

namespace Match3.ECS.View;

/// <summary>Bulges with each hit until it opens.</summary>
public sealed class CofferView : EntityView<FrontItemsEntity>
{
    private const float HitSoundDelay = 0.15f;

    [Authored] private Skeleton _skeleton;

    private int _hitIdx;
    private ChestAnimationState _currentState;

    /// <summary>The members are named like the animations.</summary>
    public enum ChestAnimationState
    {
        /// <summary>
        /// The numbers matter: PlayIdle adds to idle_1, and OnAnimationComplete takes those above
        /// open as followed by an idle.
        /// </summary>
        none = 0,
        idle_1 = 1,
        idle_2 = 2,
        idle_3 = 3,
        open = 4,
        transition_1_to_2 = 5,
        transition_2_to_3 = 6,
        close = 7,
    }

    protected override void OnCreated() => _skeleton.Completed += OnAnimationComplete;

    protected override void OnStart() => PlayIdle();

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        if (component is HitsComponent hits)
            ShowHits(hits.Value);
    }

    protected override void OnEntityComponentReplaced(IEntity entity, int index, IComponent previous, IComponent current)
    {
        if (current is not HitsComponent hits)
            return;
        // CofferActivateSystem lowers the count when it pays, so 3 to 0 opens the lid, while 1 to
        // 2 is a new hit.
        if (hits.Value >= ((HitsComponent)previous).Value)
        {
            ShowHits(hits.Value);
            return;
        }
        _hitIdx = hits.Value;
        PlayAnimation(ChestAnimationState.open);
        Tween.Delay(Configuration.Settings.ChestDropDelay, Owner).Then(static () => BoardSounds.Play(M3SoundEnum.ChestDrop));
    }

    private void ShowHits(int hits)
    {
        _hitIdx = hits;
        AnimateHitState();
    }

    private void AnimateHitState()
    {
        // Hits during opening and closing only update _hitIdx; the idle after the close shows
        // them.
        if (_currentState is ChestAnimationState.open or ChestAnimationState.close)
            return;
        if (_hitIdx == 0)
        {
            PlayIdle();
            return;
        }
        // From the third hit on, no hit sound is played here.
        if (_hitIdx <= 2)
            Tween.Delay(HitSoundDelay, Owner).Then(static () => BoardSounds.Play(M3SoundEnum.ChestHit));
        PlayAnimation(_hitIdx == 1 ? ChestAnimationState.transition_1_to_2 : ChestAnimationState.transition_2_to_3);
    }

    /// <summary>
    /// 0 hits give idle_1, 1 gives idle_2, and 2 or more give idle_3.
    /// </summary>
    private void PlayIdle() => Play(ChestAnimationState.idle_1 + Math.Clamp(_hitIdx, 0, 2), loop: true);

    private void PlayAnimation(ChestAnimationState state)
    {
        // A third hit asks for the same transition as the second and lets it run on if it is still
        // playing.
        if (state != _currentState)
            Play(state, loop: false);
    }

    private void Play(ChestAnimationState state, bool loop)
    {
        _currentState = state;
        _skeleton.Play(state.ToString(), loop);
    }

    private void OnAnimationComplete(Skeleton skeleton, Playback playback)
    {
        // A finished idle matches neither case and goes on looping.
        if (_currentState == ChestAnimationState.open)
            PlayAnimation(ChestAnimationState.close);
        else if (_currentState > ChestAnimationState.open)
            PlayIdle();
    }
}
