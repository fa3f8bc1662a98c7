using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Chains, boxes, ice and the like crack when they are hit.</summary>
public sealed class LivesChangedEffectViewSystem(Contexts contexts, IImpulseCollector impulseCollector) : SafeMultiReactiveSystem<IEntity>(contexts)
{
    /// <summary>A hit that doesn't break it knocks the blocker down a little.</summary>
    private static readonly Vector2 Knock = new(0, -0.8f);

    private readonly ItemsContext _items = contexts.items;

    protected override ICollector[] GetTrigger(Contexts contexts) =>
    [
        contexts.frontItems.CreateCollector(FrontItemsMatcher.Lives.Removed()),
        contexts.items.CreateCollector(ItemsMatcher.Lives.Removed()),
        contexts.backItems.CreateCollector(BackItemsMatcher.Lives.Removed()),
        contexts.itemStates.CreateCollector(ItemStatesMatcher.Lives.Removed()),
    ];

    protected override bool Filter(IEntity entity) => true;

    protected override void SafeExecute(List<IEntity> entities)
    {
        foreach (var entity in entities)
        {
            switch (entity)
            {
                case FrontItemsEntity { hasPosition: true } item:
                    Show(item);
                    break;
                case ItemsEntity { hasBarrel: true }:
                    BoardSounds.Play(M3SoundEnum.BarrelBreak);
                    break;
                case BackItemsEntity { isFog: true, hasPosition: true } fog:
                    Break(fog.position.Value, EffectType.FogBreak, M3SoundEnum.FogVanish);
                    break;
                case ItemStatesEntity { hasIced: true } ice:
                    BoardSounds.Play(M3SoundEnum.IceBreak);
                    // The last hit brings the same sound once more: ice breaks louder than it cracks.
                    if (LivesOf(ice) == 0)
                        Break(CellOf(ice), EffectType.IceBreak, M3SoundEnum.IceBreak);
                    break;
            }
        }
    }

    private void Show(FrontItemsEntity item)
    {
        int lives = LivesOf(item);
        var cell = item.position.Value;
        if (item.Kind is not { Crack: var (effect, sound) } kind || (lives > 0 && !kind.CracksWithEachHit))
            return;
        if (lives > 0)
            impulseCollector.AddImpulse(cell, Knock, 0);
        Break(cell, effect, sound, lives);
    }

    private static void Break(IntVector2 cell, EffectType effect, M3SoundEnum sound, int lives = 0)
    {
        ViewFacade.GetEffect(cell, effect)?.Get<IBreakView>()?.SetBreakLives(lives);
        BoardSounds.Play(sound);
    }

    private static int LivesOf(ILives entity) => entity.hasLives ? entity.lives.Value : 0;

    private IntVector2 CellOf(ItemStatesEntity state)
    {
        foreach (var owner in _items.GetEntitiesWithIced(state.iced.Id))
            return owner.position.Value;
        throw new InvalidOperationException($"Cannot find owner of state {state} with id {state.iced.Id}");
    }
}
