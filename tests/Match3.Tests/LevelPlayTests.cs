using Match3.ECS;
using Match3.Infrastructure;
using Newtonsoft.Json;

namespace Match3.Tests;

public class LevelPlayTests
{
    public static TheoryData<int> Levels => [.. NumberedLevels.All];

    [Theory, MemberData(nameof(Levels))]
    public void Every_level_is_played_to_its_end_and_always_the_same_way(int number)
    {
        var faults = new List<string>();
        EngineLog.Written += Hear;
        var hashes = Enumerable.Range(0, 2).Select(_ => Play(number, seed: 5)).ToList();
        EngineLog.Written -= Hear;
        Assert.Equal(hashes[0], hashes[1]);
        Assert.Empty(faults);

        void Hear(LogEntry entry)
        {
            if (entry.Kind != LogKind.Info)
                faults.Add(entry.Text);
        }
    }

    private static ulong Play(int number, int seed)
    {
        using var game = new Game();
        var file = SourceTree.Path($"content/configs/match3/levels/{number}.json");
        var level = new LevelConfig(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(file))!);
        using var bot = new LevelBot(level, new LevelRunParams { RandomSeed = seed });
        return bot.Play().Hash;
    }
}
