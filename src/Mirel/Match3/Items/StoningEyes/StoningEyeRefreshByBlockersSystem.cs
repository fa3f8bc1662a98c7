using Match3.Elements;

namespace Match3.ECS.Systems;

/// <summary>Eyes look again when a shell that can hide things from them has gone or has moved.</summary>
public sealed class StoningEyeRefreshByBlockersSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly Group<ItemsEntity> _eyes = contexts.items.GetGroup(ItemsMatcher.StoningEye);

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context)
    {
        var shells = CoverKind.Matching(static kind => kind.IsShell);
        return context.CreateCollector(shells.AllOf(FrontItemsMatcher.Moving).Removed(), shells.AllOf(FrontItemsMatcher.Destroyed).Added());
    }

    protected override bool Filter(FrontItemsEntity entity) => entity is { hasPosition: true, hasMoving: false };

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var eye in _eyes)
            eye.isNeedRefresh = true;
    }
}
