using Match3.ECS.Systems;

namespace Match3.Infrastructure.Logic;

public sealed partial class SystemsOrganizer
{
    /// <summary>Runs without a window leave this out.</summary>
    public void AddViewSystems() => Add(GetViewBatch());

    private ViewBatch GetViewBatch()
    {
        var batch = new ViewBatch
        {
            new BoardCellViewSystem(_contexts),
            new WallsViewSystem(_contexts),
            new RemoveViewOnLivesChangedSystem(_contexts),
            new ItemViewAddSystem(_contexts),
            new ItemViewMoveSystem(_contexts),
            new AmberBordersViewSystem(_contexts),
            new DarknessBordersViewSystem(_contexts),
            new GatesBordersViewSystem(_contexts),
            new SludgeBordersViewSystem(_contexts),
            new BurstNSpreadViewAddSystem(_contexts),
            new FrogJumpViewSystem(_contexts),
            new CofferDropViewAddSystem(_contexts),
            new ExplosionViewAddSystem(_contexts),
            new StoningCellViewAddSystem(_contexts),
            new StoningCellViewHighlightSystem(_contexts),
            new StoningCellViewRemoveSystem(_contexts),
            new ItemViewDestroyingEffectSystem(_contexts),
            new ReactionsViewRemoveSystem(_contexts),
            new ItemViewRemoveSystem(_contexts),
            new RainbowProjectileViewSystem(_contexts),
            new MatchImpulsesViewSystem(_contexts),
            new SwapEffectViewSystem(_contexts),
            new LivesChangedEffectViewSystem(_contexts),
            new ItemViewFallingEffectSystem(_contexts),
            new GravityRevealingViewSystem(_contexts),
            new FallingEffectViewSystem(_contexts),
            new MatchSoundsWaitCalmDownViewSystem(_contexts),
            new ScaleItemOnCoverSystem(_contexts),
            new ScaleItemOnDiscoverSystem(_contexts),
            new InjectBoosterEffectSystem(_contexts),
            new FlyItemToLanternSystem(_contexts),
            new LanternCandleFireSystem(_contexts),
            new GatesViewInitSystem(_contexts),
        };
        if (_runParams.UseBoardFade)
            batch.Add(new ViewFadeSystem(_contexts));
        return batch;
    }
}
