using Gallery;

// Shows one thing at a time to people: dotnet run --project tests/Gallery -- PAGE [what the page asks for].
var pages = new Dictionary<string, Action<string[]>>
{
    ["level"] = LevelPage.Show,
};

if (args.Length > 0 && pages.TryGetValue(args[0], out var show))
    show(args[1..]);
else
    Console.WriteLine($"Pages: {string.Join(", ", pages.Keys.Order())}");
