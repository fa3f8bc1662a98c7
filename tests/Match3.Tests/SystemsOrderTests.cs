using Match3.ECS;
using Match3.Infrastructure;
using Match3.Infrastructure.Logic;

namespace Match3.Tests;

public class SystemsOrderTests
{
    [Theory]
    [InlineData(true, false, 153, "1 InitRecordSystem, 2 CreateBoardSystem, 9 TickUpdateSystem, 10 RecordReplaySystem, 11 ProcessGameplayStartedSystem, "
        + "34 HandleMatchSystem, 35 RecordBoosterDestroyByDeselectSystem, 36 RecordSwapsSystem, 47 ItemUncoverByBlockerSystem, 48 BurstRocketSystem, "
        + "74 HandleExplodedItemsByFragileSystem, 75 StoningEyesWaitCalmingSystem, 84 CollectIngredientSystem, 90 DestroySludgerSystem, "
        + "97 CellOccupyByAmethystSystem, 103 GameCompletionSystem, 104 WaitForBoostersExplodedSystem, 109 StartBonusTimeSystem, 110 ViewFadeSystem, "
        + "136 AmberBordersViewSystem, 137 RemoveViewOnLivesChangedSystem, 138 ItemViewAddSystem, 139 ScaleItemOnCoverSystem, 140 ItemViewMoveSystem, "
        + "141 ItemViewRemoveSystem, 142 WallsViewSystem, 143 BoardCellViewSystem, 144 RainbowUnblockInputSystem, 153 NotifyGameCompleteSystem")]
    [InlineData(false, true, 154, "6 ProcessDevelopClickSystem, 7 InitInputSystem, 11 RecordReplaySystem, 12 ProcessDevToolsSystem, 112 GatesViewInitSystem")]
    public void Systems_stand_where_games_expect_them(bool fade, bool develop, int count, string places)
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

        var names = organizer.GetOrderedSystems().Systems.Select((system, i) => $"{i + 1} {system.GetType().Name}").ToList();

        Assert.Equal(count, names.Count);
        Assert.Empty(places.Split(", ").Except(names));
    }
}
