using Match3;
using Match3.Infrastructure;
using Newtonsoft.Json;

namespace Benchmarks;

/// <summary>How long the record of a whole level takes to be played again, without a window.</summary>
internal static class ReplayBenchmark
{
    public static void Run()
    {
        using var game = new Engine.Game();
        var level = new LevelConfig(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(SourceTree.Path("content/configs/match3/levels/5.json")))!);
        var played = ReplayedGame.PlayByBot(level, "5", seed: 1);
        Measure.Median(20, Replay); // warm
        Measure.Print("replay.level", Measure.Median(20, Replay), "ms");

        void Replay() => ReplayedGame.Play(level, played.Record, played.Ticks);
    }
}
