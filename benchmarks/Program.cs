using Benchmarks;

// dotnet run -c Release --project benchmarks -- motion
// Prints lines of: name value unit. Without a name all run.
var benchmarks = new Dictionary<string, Action>
{
    ["motion"] = MotionBenchmark.Run,
};

foreach (var (name, run) in benchmarks)
{
    if (args.Length == 0 || args.Contains(name))
        run();
}
