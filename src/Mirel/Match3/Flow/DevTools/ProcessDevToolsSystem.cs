using Match3.ECS.Components.Items;
using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Systems;

/// <summary>Applies the tools of developers to the board, and records them like moves.</summary>
public sealed class ProcessDevToolsSystem(Contexts contexts) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private const int MostBoxLives = 6;

    private readonly Contexts _contexts = contexts;
    private readonly ItemsContext _items = contexts.items;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly Group<ListenersEntity> _listeners = contexts.listeners.GetGroup(ListenersMatcher.DevToolUsedListener);

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) =>
        context.CreateCollector(ReactionsMatcher.DevToolUsed.Added());

    protected override bool Filter(ReactionsEntity entity) => entity.hasDevToolUsed;

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var request in entities)
        {
            var (cell, action) = (request.position.Value, request.devToolUsed.action);
            request.Destroy();
            _contexts.recording.CreateRecordEntity(_contexts.state.tick.Current, cell).AddRecordDevTool(action);
            _contexts.state.ReplaceMoveAvailability(MoveCheckState.WaitForBoardCalm);
            if (_contexts.board.CanHoldElement(cell))
                Apply(action, cell);
            foreach (var listener in _listeners.GetEntities())
                listener.devToolUsedListener.Target.OnDevToolUsed(cell, action);
        }
    }

    private void Apply(DevBoardAction action, IntVector2 cell)
    {
        switch (action)
        {
            case DevBoardAction.None:
                break;
            case DevBoardAction.Destroy:
                DestroyByForce(cell);
                break;
            case DevBoardAction.SpawnBox:
                GrowBox(cell);
                break;
            case DevBoardAction.Explode:
                _contexts.reactions.CreateExplosion(cell, 1, DestructionSource.Undefined);
                _items.ExplodeItemIn(cell, DestructionSource.Undefined);
                break;
            default:
                if (CanSpawn(cell))
                    Spawn(action, cell);
                break;
        }
    }

    /// <summary>What comes out of a bottle or a barrel would stand in the same cell.</summary>
    private bool CanSpawn(IntVector2 cell) => !_frontItems.GetItemsIn(cell).Any()
        && _items.GetEntitiesWithPosition(cell).All(static item =>
            item is { hasBooster: false, hasEmptyBooster: false, hasBarrel: false, hasIced: false, isDestroyable: true, hasSwapping: false });

    private void Spawn(DevBoardAction action, IntVector2 cell)
    {
        foreach (var item in _items.GetEntitiesWithPosition(cell).ToArray())
        {
            if (item is { isDestroyed: false, hasDestroying: false })
                item.StartDestroy(1);
        }
        _ = action switch
        {
            DevBoardAction.SpawnGemHeart => _items.CreateGem(cell, ElementColor.Love),
            DevBoardAction.SpawnGemLeaf => _items.CreateGem(cell, ElementColor.Nature),
            DevBoardAction.SpawnGemWater => _items.CreateGem(cell, ElementColor.Water),
            DevBoardAction.SpawnGemFire => _items.CreateGem(cell, ElementColor.Fire),
            DevBoardAction.SpawnGemAir => _items.CreateGem(cell, ElementColor.Air),
            DevBoardAction.SpawnGemEarth => _items.CreateGem(cell, ElementColor.Earth),
            DevBoardAction.SpawnBomb => _items.CreateBomb(cell),
            DevBoardAction.SpawnRocketH => _items.CreateRocketRow(cell),
            DevBoardAction.SpawnRocketV => _items.CreateRocketColumn(cell),
            DevBoardAction.SpawnRainbow => _items.CreateRainbow(cell),
            DevBoardAction.SpawnFrog => _items.CreateFrog(cell),
            _ => throw new ArgumentOutOfRangeException(nameof(action), action, null),
        };
    }

    private void DestroyByForce(IntVector2 cell)
    {
        foreach (var item in _items.GetEntitiesWithPosition(cell).ToArray())
        {
            if (item.hasBooster)
                item.RemoveBooster();
            if (item.hasEmptyBooster)
                item.RemoveEmptyBooster();
            (item.isGem, item.isGateKey, item.isCoin) = (false, false, false);
            if (item.hasSwapping)
                return;
            item.isDestroyed = true;
        }
        foreach (var cover in _frontItems.GetItemsIn(cell).ToArray())
            cover.isDestroyed = true;
    }

    private void GrowBox(IntVector2 cell)
    {
        var covers = _frontItems.GetItemsIn(cell).ToArray();
        if (covers.Length == 0)
            _frontItems.CreateBox(cell, 1);
        else if (Array.TrueForAll(covers, static cover => cover.isBox) && covers[0].lives.Value < MostBoxLives)
            covers[0].ReplaceLives(covers[0].lives.Value + 1);
    }
}
