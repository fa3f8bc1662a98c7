/*
 * Measures how fast match-3 boards start and play. With a number as the last argument, Run plays
 * just that level; otherwise it times board starts, then calls PlayLevels for levels 1 to 10 and
 * PlayAllElements for one special level. Both drive a LevelBot until its game is over and split
 * the time into calm samples, taken by Idle while the bot is ready, and busy ticks. Seeds are
 * fixed, so hashes can be compared between runs.
 */
using System.Diagnostics;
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
        // With 7 as the last argument, only level 7 is played, and the start and all-elements
        // figures are left out.
        if (int.TryParse(Environment.GetCommandLineArgs()[^1], out int number))
        {
            PlayLevels(number, number);
            return;
        }
        var level = new LevelConfig(JsonConvert.DeserializeObject<JConfigTiledLevel>(Level)!);
        var random = new Random(1);
        // The median of these 600 starts is thrown away. The generator runs on, so the 300
        // measured starts get later seeds.
        Measure.Median(600, Start); // warm
        Measure.Print("board.start", Measure.Median(300, Start), "ms");
        PlayLevels(1, 10);
        PlayAllElements();

        void Start()
        {
            // Disposing the run when Start returns is part of the measured time.
            using var run = new BoardRun(level, new LevelRunParams { RandomSeed = random.Next() });
            run.Start();
        }
    }

    /// <summary>A bot plays every level with many seeds. Equal hashes mean equal games.</summary>
    private static void PlayLevels(int first, int last)
    {
        const int Seeds = 100;
        var calmTicks = new List<double>();
        var busyTicks = new List<double>();
        long calmBytes = 0, ticks = 0, wholeHash = 0;
        var played = TimeSpan.Zero;
        for (int number = first; number <= last; number++)
        {
            var level = ReadLevel($"content/configs/match3/levels/{number}.json");
            int wins = 0, moves = 0, movesLeft = 0;
            ulong hash = 0;
            for (int seed = 1; seed <= Seeds; seed++)
            {
                using var bot = new LevelBot(level, new LevelRunParams { RandomSeed = seed });
                while (!bot.IsOver)
                {
                    // Read before the tick, because the tick itself can end the ready state.
                    bool isCalm = bot.IsReady;
                    if (isCalm)
                        Idle(bot, calmTicks, ref calmBytes);
                    long start = Stopwatch.GetTimestamp();
                    bot.Tick();
                    var time = Stopwatch.GetElapsedTime(start);
                    played += time;
                    // A tick counts as busy only if the board is unready before and after it; the
                    // ticks that leave or reach the ready state are dropped.
                    if (!isCalm && !bot.IsReady)
                        busyTicks.Add(time.TotalMicroseconds);
                }
                wins += bot.IsWon ? 1 : 0;
                movesLeft += bot.IsWon ? level.Moves - bot.MovesMade : 0;
                moves += bot.MovesMade;
                ticks += bot.Ticks;
                // The order of seeds matters: hash a, then b gives 31a + b, but b, then a gives
                // 31b + a.
                hash = (hash * 31) + bot.Hash;
            }
            wholeHash = (wholeHash * 31) + (long)hash;
            // Without a win movesLeft is 0 too, so dividing by at least 1 prints 0.0 instead of
            // NaN.
            double left = (double)movesLeft / Math.Max(wins, 1);
            Console.WriteLine($"level {number}: {100.0 * wins / Seeds:0} % won, {(double)moves / Seeds:0.0} moves, {left:0.0} left after a win, {hash:x16}");
        }
        Measure.Print("board.calm", Median(calmTicks), "us");
        Measure.Print("board.busy", Median(busyTicks), "us");
        Measure.Print("board.alloc", (double)calmBytes / calmTicks.Count, "bytes/tick");
        // Sixty ticks make a second of play: 36,000 ticks in 2 s of Tick calls print 300.
        Measure.Print("board.speedup", ticks / 60.0 / played.TotalSeconds, "times");
        Console.WriteLine($"board.hash {wholeHash:x16} hash");
    }

    /// <summary>The average tick of whole games on a board with all elements that may meet, without the player's own thinking.</summary>
    private static void PlayAllElements()
    {
        const int Seeds = 20;
        const int Warm = 4;
        var level = ReadLevel("benchmarks/all-elements.json");
        var (times, calmTimes) = (new List<double>(), new List<double>());
        long calmBytes = 0;
        // Seeds -4 to -1 warm up; at seed 0 the lists and bytes start afresh, so seeds 0 to 19
        // make the figures.
        for (int seed = -Warm; seed < Seeds; seed++)
        {
            if (seed == 0)
                (times, calmTimes, calmBytes) = ([], [], 0);
            using var bot = new LevelBot(level, new LevelRunParams { RandomSeed = seed, SkipBonusTime = true });
            while (!bot.IsOver)
            {
                if (bot.IsReady)
                {
                    Idle(bot, calmTimes, ref calmBytes);
                    // Left untimed, because a ready bot makes its choice in this tick.
                    bot.Tick();
                    continue;
                }
                long start = Stopwatch.GetTimestamp();
                bot.Tick();
                times.Add(Stopwatch.GetElapsedTime(start).TotalMicroseconds);
            }
        }
        Measure.Print("board.all", times.Concat(calmTimes).Average(), "us");
        Measure.Print("board.all.alloc", (double)calmBytes / calmTimes.Count, "bytes/tick");
    }

    private static LevelConfig ReadLevel(string path) => new(JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(SourceTree.Path(path)))!);

    /// <summary>Ticks in which nobody does anything.</summary>
    private static void Idle(LevelBot bot, List<double> times, ref long bytes)
    {
        bot.Wait(); // what the last turn has left behind
        long before = GC.GetAllocatedBytesForCurrentThread();
        long start = Stopwatch.GetTimestamp();
        bot.Wait();
        double time = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
        // The bytes are read before times.Add, so growth of the list is not charged to the board.
        bytes += GC.GetAllocatedBytesForCurrentThread() - before;
        times.Add(time);
    }

    private static double Median(List<double> values)
    {
        // Sorts the caller's list in place and needs at least one value. With four values, index 2
        // gives the upper of the middle two.
        values.Sort();
        return values[values.Count / 2];
    }

    /// <summary>9 x 9 cells with five colours.</summary>
    internal static string Level =>
        $$$"""
        {"width":9,"height":9,"tiles":{"0":"","1":"board","2":"board_spawn","3":"gem_random"},
         "layers":[{"name":"board","data":[{{{string.Join(',', Enumerable.Range(0, 81).Select(cell => cell < 9 ? 2 : 1))}}}]},
                   {"name":"items","data":[{{{string.Join(',', Enumerable.Repeat(3, 81))}}}]}],
         "properties":{"moves":"20","gems":"1,1,1,1,1,0","gems_weight":"20,20,20,20,20,0","target_1":"gem,12,1","target_2":""}}
        """;
}
