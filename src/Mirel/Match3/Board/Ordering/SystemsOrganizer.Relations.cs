using Match3.ECS.RelationSorter;
using Match3.ECS.Systems;
using Match3.ECS.Systems.Input;

namespace Match3.Infrastructure.Logic;

public sealed partial class SystemsOrganizer
{
    protected override IEnumerable<SortRelation> CollectRelations() =>
    [
        RootOrder(),
        ViewAdditionOrder(),
        RecordReplayOrder(),
        RecordSwapOrder(),
        RecordBoosterDestroyOrder(),
        DevelopClickOrder(),
        DevelopToolOrder(),
    ];

    private static SortRelation RootOrder() => SortRelation.Create("RootOrder")
        .Add<InitSequence>()
        .Add<InputSequence>()
        .Add<MainProcessesSequence>()
        .Add<MainReactionsSequence>()
        .Add<ItemsMechanicsBatch>()
        .Add<StateSequence>()
        .Add<BonusTimeBatch>()
        .Add<ViewBatch>()
        .Add<FinalizersSequence>();

    private static SortRelation ViewAdditionOrder() => SortRelation.Create("ViewAddition")
        .Add<RemoveViewOnLivesChangedSystem>()
        .Add<ItemViewAddSystem>()
        .Add<ScaleItemOnCoverSystem>("Appearing for Spawned")
        .Add<ItemViewMoveSystem>()
        .Add<ItemViewRemoveSystem>();

    private static SortRelation RecordReplayOrder() => SortRelation.Create("RecordReplay")
        .Add<TickUpdateSystem>()
        .Add<RecordReplaySystem>()
        .Add<MainProcessesSequence>();

    private static SortRelation RecordSwapOrder() => SortRelation.Create("RecordSwap")
        .Add<ItemsSwapSystem>()
        .Add<RecordSwapsSystem>();

    private static SortRelation RecordBoosterDestroyOrder() => SortRelation.Create("RecordBoosterDestroy")
        .Add<BoosterDestroyOnDeselectSystem>()
        .Add<RecordBoosterDestroyByDeselectSystem>();

    private static SortRelation DevelopClickOrder() => SortRelation.Create("DevelopClick")
        .Add<ProcessDevelopClickSystem>()
        .Add<ProcessInputClickSystem>();

    private static SortRelation DevelopToolOrder() => SortRelation.Create("DevelopTool")
        .Add<ProcessDevToolsSystem>()
        .Add<HandleExplosionsSystem>()
        .Add<HandleMatchSystem>();
}
