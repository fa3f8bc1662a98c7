using Match3.ECS;
using Match3.Infrastructure;
using Match3.Infrastructure.Logic;

namespace Match3.Tests;

public class SystemsOrderTests
{
    /// <summary>The first and the last of each phase, and some whose places matter. Others may stand between them.</summary>
    [Theory]
    [InlineData(true, false, "InitRecordSystem, CreateBoardSystem, TickUpdateSystem, RecordReplaySystem, ProcessGameplayStartedSystem, HandleMatchSystem, "
        + "RecordBoosterDestroyByDeselectSystem, RecordSwapsSystem, InjectStartBoostersSystem, ItemUncoverByBlockerSystem, BurstRocketSystem, "
        + "HandleExplodedItemsByFragileSystem, StoningEyesWaitCalmingSystem, CollectIngredientSystem, DestroySludgerSystem, CellOccupyByAmethystSystem, "
        + "CollectTargetsSystem, GameCompletionSystem, WaitForBoostersExplodedSystem, StartBonusTimeSystem, ViewFadeSystem, AmberBordersViewSystem, "
        + "RemoveViewOnLivesChangedSystem, ItemViewAddSystem, ScaleItemOnCoverSystem, ItemViewMoveSystem, ItemViewRemoveSystem, WallsViewSystem, "
        + "BoardCellViewSystem, RainbowUnblockInputSystem, NotifyGameCompleteSystem")]
    [InlineData(false, true, "CreateBoardSystem, ProcessDevelopClickSystem, InitInputSystem, TickUpdateSystem, RecordReplaySystem, ProcessDevToolsSystem, "
        + "ProcessGameplayStartedSystem, StartBonusTimeSystem, GatesViewInitSystem, RainbowUnblockInputSystem")]
    public void Systems_stand_where_games_expect_them(bool fade, bool develop, string order)
    {
        var level = new LevelConfig(new LevelSample().Record);
        var logic = new LogicModels { Random = new RandomProvider(1), Settings = new M3Settings(), ViewPrefabs = new(), ViewHabits = new() };
        using var organizer = new SystemsOrganizer(new Contexts(), logic, level, new LevelRunParams { UseBoardFade = fade });
        organizer.AddGameSystems();
        organizer.AddBonusTimeSystems();
        organizer.AddViewSystems();
        organizer.AddRecordSystems();
        if (develop)
            organizer.AddDevelopSystems();

        string[] expected = order.Split(", ");
        Assert.Equal(expected, organizer.GetOrderedSystems().Systems.Select(static system => system.GetType().Name).Where(expected.Contains));
    }
}
