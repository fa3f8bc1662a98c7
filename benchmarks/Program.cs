using System.Reflection;
using Benchmarks;

// One line for each benchmark. Each stands in a file of its own and prints lines of "name value unit".
var benchmarks = new SortedDictionary<string, Action>(
    (from type in typeof(Measure).Assembly.GetTypes()
     where type.Name.EndsWith("Benchmark")
     let run = type.GetMethod("Run", BindingFlags.Static | BindingFlags.Public)
     where run is not null
     select (Name: type.Name[..^"Benchmark".Length].ToLowerInvariant(), run.CreateDelegate<Action>())).ToDictionary());

// A number belongs to the benchmark before it: "board 6" plays level 6 alone.
foreach (var name in args.Where(static word => !int.TryParse(word, out _)))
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
