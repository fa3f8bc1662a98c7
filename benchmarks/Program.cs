using Benchmarks;

// One line for each benchmark. Each stands in a file of its own and prints lines of "name value unit".
var benchmarks = new SortedDictionary<string, Action>
{
    ["drawing"] = DrawingBenchmark.Run,
    ["board"] = BoardBenchmark.Run,
    ["commands"] = CommandsBenchmark.Run,
    ["frame"] = FrameBenchmark.Run,
    ["entities"] = EntitiesBenchmark.Run,
    ["interface"] = InterfaceBenchmark.Run,
    ["records"] = RecordsBenchmark.Run,
    ["scene"] = SceneBenchmark.Run,
    ["saves"] = SavesBenchmark.Run,
    ["motion"] = MotionBenchmark.Run,
};

foreach (var name in args)
{
    if (!benchmarks.TryGetValue(name, out var run))
    {
        Console.Error.WriteLine($"There is no benchmark {name}. There are: {string.Join(", ", benchmarks.Keys)}");
        return 1;
    }

    run();
}

if (args.Length == 0)
    Console.WriteLine(string.Join(Environment.NewLine, benchmarks.Keys));
return 0;
