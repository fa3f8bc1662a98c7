using Engine;
using Entities;
using Match3.ECS.Extensions;
using Match3.ECS.View;
using Match3.Infrastructure.View;

namespace Match3.ECS.Systems;

/// <summary>Gives everything that lies in a cell its view.</summary>
public sealed class ItemViewAddSystem(Contexts contexts, M3ViewHabits viewHabits) : SafeMultiReactiveSystem<IViewable>(contexts)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly ItemStatesContext _itemStates = contexts.itemStates;
    private readonly StateContext _state = contexts.state;
    private readonly SceneObject _elements = ViewFacade.Elements;
    private readonly IMatch3ViewFactory _factory = ViewFacade.ViewFactory;

    protected override ICollector[] GetTrigger(Contexts contexts) =>
    [
        contexts.items.CreateCollector(ItemsMatcher.Position.Added(), ItemsMatcher.View.Removed(), ItemsMatcher.UncoveredFromBox.Added()),
        contexts.frontItems.CreateCollector(FrontItemsMatcher.Position.Added(), FrontItemsMatcher.View.Removed()),
        contexts.backItems.CreateCollector(BackItemsMatcher.Position.Added(), BackItemsMatcher.View.Removed()),
    ];

    protected override bool Filter(IViewable entity) => entity is { hasView: false, isDestroyed: false } and IPosition { hasPosition: true };

    protected override void SafeExecute(List<IViewable> entities)
    {
        foreach (var entity in entities)
        {
            // One that can't be shown must not hide all others.
            try
            {
                AddView(entity, ((IPosition)entity).position.Value);
            }
            catch (Exception e)
            {
                TrackToBugSnag(e);
            }
        }
    }

    private void AddView(IViewable entity, IntVector2 cell)
    {
        var view = entity switch
        {
            ItemsEntity item => MakeView(item, cell),
            FrontItemsEntity item => MakeView(item, cell),
            BackItemsEntity item => MakeView(item, cell),
            _ => null,
        };
        if (view is null)
            return;
        Place(entity, cell, view);
        if (entity is not ItemsEntity placed)
            return;
        if (placed.hasIced)
            AddIce(placed.iced.Id, view);
        if (placed is { isSpawned: true, hasBooster: true })
            ItemStretchable.TryStretchByCurve(view, viewHabits.MatchEffect.GemAfterRebornScale, ScaleDims.XY);
    }

    private void Place(IViewable entity, IntVector2 cell, SceneObject view)
    {
        view.SetParent(_elements);
        view.LocalPosition = ViewFacade.PositionToBoard(cell);
        entity.AddView(view);
        view.Get<IEntityView>()?.ConnectEntity(entity);
        if (view.Get<IImpulseSpring>() is { } spring)
        {
            spring.EnableImpulses();
            spring.ResetImpulse();
        }
        if (view.Get<IItemPlacement>() is null)
            view.Add<ItemPlacement>();
    }

    private void AddIce(int id, SceneObject itemView)
    {
        if (_itemStates.GetEntitiesWithIced(id).First is not { hasView: false } state)
            return;
        var ice = _factory.GetIce();
        ice.SetParent(itemView);
        state.AddView(ice);
        ice.Get<IEntityView>()?.ConnectEntity(state);
    }

    private SceneObject? MakeView(ItemsEntity item, IntVector2 cell)
    {
        // What lies in a box shows when the box is gone.
        if (item.isCovered && _frontItems.GetItemIn(cell) is { isBox: true })
            return null;
        if (item.isGem)
            return _factory.GetGem(item.color.Value);
        if (item.isGateKey)
            return _factory.GetGateKey();
        if (item.isBook)
        {
            if (item.isSpawned)
                BoardSounds.Play(M3SoundEnum.CollectibleSpawn);
            return _factory.GetBook();
        }
        if (item.isCoin)
            return _state.hasBonusTime ? _factory.GetBonusTimeCoin() : _factory.GetCoin();
        if (item.hasStoningEye)
            return _factory.GetEye();
        if (item.hasBooster)
        {
            return item.booster.Type switch
            {
                BoosterType.Bomb => _factory.GetBooster(BoosterViewType.Bomb),
                BoosterType.Frog => _factory.GetBooster(BoosterViewType.Frog),
                BoosterType.RocketColumn => _factory.GetBooster(BoosterViewType.Column),
                BoosterType.RocketRow => _factory.GetBooster(BoosterViewType.Row),
                BoosterType.Rainbow => _factory.GetBooster(BoosterViewType.Rainbow),
                _ => null,
            };
        }
        if (item.hasEmptyBooster)
            return _factory.GetEmptyBottle();
        if (item.isLotus)
            return _factory.GetLotus();
        if (item.hasCauldron)
            return item.cauldron.IsMainPart ? _factory.GetCauldron() : null;
        if (item.hasCauldronIngredient)
            return _factory.GetCauldronIngredient();
        return item.hasBarrel && item.lives.Value >= 1 ? _factory.GetBarrel() : null;
    }

    private SceneObject? MakeView(FrontItemsEntity item, IntVector2 cell) => item switch
    {
        { isChain: true } => _factory.GetChains(),
        { isBox: true } => _factory.GetBox(),
        { hasLantern: true } => _factory.GetLantern(),
        { hasCoffer: true } => _factory.GetChest(),
        { isDarkness: true } => _factory.GetDarkness(),
        { isAmethyst: true } => _factory.GetGolem(),
        { hasGates: true } => item.isGateMainPart ? _factory.GetGateMain() : _factory.GetGate(),
        { isMrSpirit: true } => _factory.GetMrSpirit(),
        { isSpiritFrame: true } => _factory.GetSpiritFrame(),
        { isAmber: true, lives.Value: >= 1 } => _factory.GetAmber(item.lives.Value, IsLotusIn(cell)),
        { isMrSludger: true } => _factory.GetMrSludger(),
        _ => null,
    };

    private SceneObject? MakeView(BackItemsEntity item, IntVector2 cell)
    {
        if (item is { isMask: true, hasSize: false })
            Log.Error($"Unknown size (none) of mask at {cell} !!!");
        return item switch
        {
            { isFog: true } => item.lives.Value >= 1 ? _factory.GetFog(item.lives.Value) : null,
            { isMask: true } => item.hasSize ? _factory.GetMask(item.size.Value) : null,
            { hasConveyor: true } => _factory.GetConveyor(),
            { isSludge: true } => _factory.GetSludge(),
            { hasCauldronGuide: true } => _factory.GetCauldronGuide(),
            _ => null,
        };
    }

    private bool IsLotusIn(IntVector2 cell)
    {
        foreach (var item in _items.GetEntitiesWithPosition(cell))
        {
            if (item.isLotus)
                return true;
        }
        return false;
    }
}
