using Benchmarks;

// Each name measures one thing and prints "name value unit" lines:  dotnet run -c Release --project benchmarks -- commands
var benchmarks = new Dictionary<string, Action>
{
    ["commands"] = CommandsBenchmark.Run,
};

if (args.Length == 0 || !benchmarks.TryGetValue(args[0], out var run))
{
    Console.WriteLine($"Benchmarks: {string.Join(", ", benchmarks.Keys.Order())}");
    return args.Length == 0 ? 0 : 1;
}
run();
return 0;
