using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>A bottle that three hits fill; then it turns into the booster that is drawn on it.</summary>
public sealed class EmptyBoosterView : EntityView<ItemsEntity>
{
    /// <summary>How long before the booster's birth the flash begins.</summary>
    private const float FlashTime = 0.14f;

    /// <summary>The stoned bottle. Its object is only active then.</summary>
    [Authored] private SpriteRenderer _spriteRenderer;

    [Authored] private GraphicKit _spritesBomb;
    [Authored] private GraphicKit _spritesRocketH;
    [Authored] private GraphicKit _spritesRocketV;
    [Authored] private GraphicKit _spritesFrog;
    [Authored] private GraphicKit _spritesRainbow;

    private GraphicKit _thisGraphic = null!;
    private BottleAnimations _currentAnimation;

    /// <summary>The members are named like the animations.</summary>
    public enum BottleAnimations
    {
        idle_0 = 1,
        idle_1 = 2,
        idle_2 = 3,
        up_0_to_1 = 4,
        up_1_to_2 = 5,
        up_2_to_3 = 6,
    }

    private GraphicKit[] Kits => [_spritesBomb, _spritesRocketH, _spritesRocketV, _spritesFrog, _spritesRainbow];

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        _thisGraphic = Entity!.emptyBooster.Reborn switch
        {
            MidItemType.SPECIAL_RAINBOW => _spritesRainbow,
            MidItemType.SPECIAL_ROCKET_COLUMN => _spritesRocketV,
            MidItemType.SPECIAL_ROCKET_ROW => _spritesRocketH,
            MidItemType.SPECIAL_FROG => _spritesFrog,
            _ => _spritesBomb,
        };
        foreach (var kit in Kits)
            kit.Skeleton.Owner.Active = false;
        SetIdleState();
    }

    protected override void OnCreated()
    {
        foreach (var kit in Kits)
            kit.Skeleton.Completed += OnAnimationComplete;
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        if (component is StonedComponent)
            SetIdleState();
    }

    protected override void OnEntityComponentRemoved(IEntity entity, int index, IComponent component)
    {
        if (component is StonedComponent)
            SetIdleState();
    }

    protected override void OnEntityComponentReplaced(IEntity entity, int index, IComponent previous, IComponent current)
    {
        if (current is not LivesComponent lives)
            return;
        ShowBottle(isStoned: false);
        if (lives.Value is < 0 or > 2)
            return;
        PlayAnimation(BottleAnimations.up_2_to_3 - lives.Value, loop: false);
        BoardSounds.Play(M3SoundEnum.EmptyBoosterUp);
        // The bottle itself is gone by then.
        if (lives.Value == 0)
            ShowReborn(Entity!.position.Value, Entity.emptyBooster.Reborn == MidItemType.SPECIAL_RAINBOW);
    }

    private void SetIdleState()
    {
        var item = Entity!;
        ShowBottle(item.hasStoned);
        if (item.hasStoned)
            _spriteRenderer.Sprite = _thisGraphic.Stoned;
        else
            PlayAnimation(BottleAnimations.idle_0 + Math.Clamp(3 - item.lives.Value, 0, 2), loop: true);
    }

    private void ShowBottle(bool isStoned)
    {
        _spriteRenderer.Owner.Active = isStoned;
        _thisGraphic.Skeleton.Owner.Active = !isStoned;
    }

    private void PlayAnimation(BottleAnimations animation, bool loop)
    {
        _currentAnimation = animation;
        _thisGraphic.Skeleton.Play(animation.ToString(), loop);
        _thisGraphic.Skeleton.Update(0);
    }

    private void OnAnimationComplete(Skeleton skeleton, Playback playback)
    {
        if (Entity is not null && _currentAnimation is BottleAnimations.up_0_to_1 or BottleAnimations.up_1_to_2)
            SetIdleState();
    }

    /// <summary>Goes on without the bottle, but never into the next level.</summary>
    private static void ShowReborn(IntVector2 cell, bool isRainbow) =>
        Tween.Delay(Configuration.Settings.EmptyBoosterFullfillDelay - FlashTime, ViewFacade.Elements).Then(() =>
        {
            BoardSounds.Play(M3SoundEnum.EmptyBoosterDone);
            ViewFacade.GetEffect(cell, EffectType.EmptyBoosterReborn)?.Get<EmptyBoosterRebornView>()?.Setup(isRainbow);
        });

    /// <summary>The look of a bottle that holds one kind of booster.</summary>
    public sealed class GraphicKit
    {
        public Sprite Stoned = null!;
        public Skeleton Skeleton = null!;
    }
}
