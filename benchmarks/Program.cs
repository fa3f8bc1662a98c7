using Benchmarks;

// dotnet run -c Release --project benchmarks -- NAME…      prints "name value unit" lines
(string Name, Action Run)[] benchmarks =
[
    ("scene", SceneBenchmark.Run),
];

foreach (string name in args.Length > 0 ? args : ["--help"])
{
    var (known, run) = benchmarks.FirstOrDefault(b => b.Name == name);
    if (known is null)
    {
        Console.Error.WriteLine($"Give one or more of: {string.Join(' ', benchmarks.Select(b => b.Name))}");
        return 1;
    }
    run();
}
return 0;
