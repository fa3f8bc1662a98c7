/*
 * Draws a coin and reacts to changes of its entity. Lost lives play a break animation and a sound,
 * a stoned coin rests on another sprite, and a delayed coin highlighted by a rainbow runs its
 * highlight. The lives, the resting picture and the one-off animations build on LivesView.
 */
using Match3.ECS.Components;
using Match3.ECS.Components.Items;
using Match3.ECS.Components.Reactions;

namespace Match3.ECS.View;

/// <summary>A pile of as many coins as it has lives.</summary>
public sealed class CoinView : LivesView<ItemsEntity>
{
    private static readonly string[] _breakAnimationByLives = ["upgrade_2_to_3", "upgrade_1_to_2"];

    [Authored] private Sprite _spriteStoned;

    /// <summary>
    /// Looked up again when the cached one is no longer alive; null if the coin has no such child.
    /// </summary>
    [AlwaysAlive]
    public RainbowHighlightView? HighlightView => field = field.Alive() ?? Owner.GetInChildren<RainbowHighlightView>(inactive: true);

    protected override Sprite? RestingSprite => Entity is { hasStoned: true } ? _spriteStoned : base.RestingSprite;

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        // A new coin is faded in by its first move.
        _spriteRenderer.Alpha = Entity!.isSpawned ? 0 : 1;
        HighlightView?.ResetAnimation();
    }

    protected override void OnLivesChanged()
    {
        // 2 or more lives left take the second animation, 1 the first, and 0 plays just the sound.
        if (Lives > 0)
            PlayOnce(_breakAnimationByLives[Math.Min(Lives, _breakAnimationByLives.Length) - 1]);
        BoardSounds.Play(M3SoundEnum.CoinHit);
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        // Stone changes the resting sprite. The highlight needs both the rainbow mark and the
        // delay, so it starts with whichever is added second.
        if (component is StonedComponent)
            SetIdleState();
        else if (component is HighlightedByRainbowComponent or DelayComponent && Entity is { isHighlightedByRainbow: true, hasDelay: true } item)
            HighlightView?.StartAnimation(item);
    }

    protected override void OnEntityComponentRemoved(IEntity entity, int index, IComponent component)
    {
        if (component is StonedComponent)
            SetIdleState();
    }
}
