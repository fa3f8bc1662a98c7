using Match3.ECS.Extensions;
using Match3.Infrastructure;

namespace Match3.Tests;

public class GameRecordTests
{
    [Fact]
    public void A_record_tells_every_step_of_the_game_and_survives_its_file()
    {
        using var board = new BoardSample("vvv/.../...", seed: 7);
        board.Drag(0, 0, Direction4.Right).Play(1);
        var recording = board.Contexts.recording;
        recording.CreateRecordEntity(board.Tick + 9, new(2, 1)).AddRecordDevTool(ECS.Components.Reactions.DevBoardAction.SpawnBomb);
        recording.CreateRecordEntity(board.Tick + 5, new(2, 2)).AddRecordSwap(new(1, 2));
        recording.CreateRecordEntity(board.Tick, new(1, 1)).AddRecordSwap(new(1, 0));
        recording.CreateRecordEntity(board.Tick, new(0, 0)).isRecordWand = true;

        GameRecordHandler.SaveRecordToFile(GameRecordHandler.GetCurrentData(), "test");
        var record = GameRecordHandler.LoadGame("test")!;

        Assert.Equal((7, 60, 2), (record.Seed, record.TickRate, record.GameStartedTick));
        Assert.Equal([$"{board.Tick}:1,1-1,0", $"{board.Tick + 5}:2,2-1,2"], record.Swaps);
        Assert.Equal([$"{board.Tick}:0,0"], record.Wands);
        Assert.Equal([$"{board.Tick + 9}:SpawnBomb:2,1"], record.DevTools!);
        Assert.Empty(record.Deselects);
        Assert.Null(GameRecordHandler.LoadGame("another"));
    }
}
