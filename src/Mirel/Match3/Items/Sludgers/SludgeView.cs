/*
 * Shows a sludge cell by its remaining lives, with a stone overlay while it is stoned. ShowState
 * sets the whole look from the entity, and the component events keep it up to date and add effects
 * and sounds.
 */
using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>Green where one hit clears it, purple where it lies thick.</summary>
public sealed class SludgeView : EntityView<BackItemsEntity>
{
    /// <summary>What lies there by then was there from the start.</summary>
    private const int FirstTickOfPlay = 6;

    [Authored] private SpriteRenderer _spriteRenderer;

    /// <summary>The look with one life first.</summary>
    [Authored] private Sprite[] _levelSprites = [];

    [Authored] private SceneObject _stonedView;

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        ShowState();
        // Sludge connected at tick 5 appears silently; from tick 6 on it comes with effect and
        // sound.
        if (Contexts.CurrentTick < FirstTickOfPlay)
            return;
        ShowLivesChange();
        BoardSounds.Play(M3SoundEnum.SludgeAppear);
    }

    protected override void OnEntityComponentReplaced(IEntity entity, int index, IComponent previous, IComponent current)
    {
        // Other replaced components don't alter the look, so they cause no effect.
        if (current is not LivesComponent)
            return;
        ShowState();
        ShowLivesChange();
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        if (component is StonedComponent)
            _stonedView.Active = true;
        else if (component is DestroyedComponent)
            BoardSounds.Play(M3SoundEnum.SludgeClear);
    }

    protected override void OnEntityComponentRemoved(IEntity entity, int index, IComponent component)
    {
        if (component is StonedComponent)
            _stonedView.Active = false;
    }

    private void ShowState()
    {
        int lives = Entity!.lives.Value;
        _spriteRenderer.Owner.Active = lives > 0;
        // Lives count from 1 and sprites from 0: one life shows sprite 0, two show sprite 1. At 0
        // the renderer is hidden and the array is not read, which would fail at -1.
        if (lives > 0)
            _spriteRenderer.Sprite = _levelSprites[lives - 1];
        _stonedView.Active = Entity.hasStoned;
    }

    private void ShowLivesChange() => ViewFacade.GetEffect(Entity!.position.Value, EffectType.SludgeLivesChange);
}
