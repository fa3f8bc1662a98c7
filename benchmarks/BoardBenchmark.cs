using Match3;
using Match3.ECS;
using Match3.Infrastructure;
using Match3.Infrastructure.Logic;
using Newtonsoft.Json;

namespace Benchmarks;

/// <summary>How long a level takes until its board stands.</summary>
internal static class BoardBenchmark
{
    public static void Run()
    {
        using var game = new Engine.Game();
        var level = new LevelConfig(JsonConvert.DeserializeObject<JConfigTiledLevel>(Level)!);
        var random = new Random(1);
        Measure.Median(600, Start); // warm
        Measure.Print("board.start", Measure.Median(300, Start), "ms");

        void Start()
        {
            using var run = new BoardRun(level, new LevelRunParams { RandomSeed = random.Next() });
            run.Start();
        }
    }

    /// <summary>9 x 9 cells with five colours.</summary>
    private static string Level =>
        $$$"""
        {"width":9,"height":9,"tiles":{"0":"","1":"board","2":"board_spawn","3":"gem_random"},
         "layers":[{"name":"board","data":[{{{string.Join(',', Enumerable.Range(0, 81).Select(cell => cell < 9 ? 2 : 1))}}}]},
                   {"name":"items","data":[{{{string.Join(',', Enumerable.Repeat(3, 81))}}}]}],
         "properties":{"moves":"20","gems":"1,1,1,1,1,0","gems_weight":"20,20,20,20,20,0","target_1":"gem,12,1","target_2":""}}
        """;
}
