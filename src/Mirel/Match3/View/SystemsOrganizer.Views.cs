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
            new BoardCellViewSystem(_contexts, _logic.Falling, _levelConfig, _logic.ViewPrefabs),
            new WallsViewSystem(_contexts, _logic.ViewPrefabs),
            new RemoveViewOnLivesChangedSystem(_contexts),
            new ItemViewAddSystem(_contexts, _logic.ViewHabits),
            new ItemViewMoveSystem(_contexts, _logic.ViewHabits, Settings, _logic.FallMover, _logic.RegularMover),
            new AmberBordersViewSystem(_contexts, _logic.AmberBorders),
            new DarknessBordersViewSystem(_contexts, _logic.DarknessBorders),
            new GatesBordersViewSystem(_contexts, _logic.GatesBorders),
            new SludgeBordersViewSystem(_contexts, _logic.SludgeBorders, _logic.ImprovedSludgeBorders),
            new BurstNSpreadViewAddSystem(_contexts, _logic.ViewPrefabs, _logic.ViewHabits, _logic.ImpulseCollector),
            new FrogJumpViewSystem(_contexts, Settings, _logic.ViewPrefabs, _logic.ViewHabits, _logic.ImpulseCollector),
            new CofferDropViewAddSystem(_contexts),
            new ExplosionViewAddSystem(_contexts, _logic.ViewHabits),
            new StoningCellViewAddSystem(_contexts, _logic.ViewPrefabs),
            new StoningCellViewHighlightSystem(_contexts),
            new StoningCellViewRemoveSystem(_contexts),
            new ItemViewDestroyingEffectSystem(_contexts, _logic.ViewPrefabs, _logic.ViewHabits, Settings, _runParams, _logic.ScaleAnimator,
                _logic.FallMover),
            new ReactionsViewRemoveSystem(_contexts),
            new ItemViewRemoveSystem(_contexts, ViewFacade.ViewFactory, _logic.FallMover, _logic.RegularMover),
            new RainbowProjectileViewSystem(_contexts, _logic.ViewPrefabs),
            new MatchImpulsesViewSystem(_contexts, _logic.ViewHabits, _logic.ImpulseCollector),
            new SwapEffectViewSystem(_contexts, _logic.ViewHabits, Settings),
            new LivesChangedEffectViewSystem(_contexts, _logic.ImpulseCollector),
            new ItemViewFallingEffectSystem(_contexts, _logic.ScaleAnimator),
            new GravityRevealingViewSystem(_contexts, Settings, _logic.ViewHabits, _logic.Falling, _logic.ImpulseCollector),
            new FallingEffectViewSystem(_contexts, _logic.Falling, _logic.ViewHabits, _logic.ImpulseCollector),
            new MatchSoundsWaitCalmDownViewSystem(_contexts),
            new ScaleItemOnCoverSystem(_contexts, _logic.ViewHabits),
            new ScaleItemOnDiscoverSystem(_contexts),
            new InjectBoosterEffectSystem(_contexts),
            new FlyItemToLanternSystem(_contexts, _logic.ViewPrefabs, _logic.ViewHabits, Settings),
            new LanternCandleFireSystem(_contexts),
            new GatesViewInitSystem(_contexts),
        };
        if (_runParams.UseBoardFade)
            batch.Add(new ViewFadeSystem(_contexts, Settings.TickRate));
        return batch;
    }
}
