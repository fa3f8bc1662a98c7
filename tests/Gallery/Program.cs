using Engine;
using Gallery;

// Each page shows one part of the game to people:  dotnet run --project tests/Gallery -- drawing
// With --shot it stores a picture in place of waiting for anybody:
//   SDL_VIDEO_DRIVER=offscreen dotnet run --project tests/Gallery -- drawing --shot /tmp/page.png --frames 60 --size 1280x720
var pages = new Dictionary<string, Action<Game>>
{
    ["drawing"] = DrawingPage.Fill,
};

if (args.Length == 0 || !pages.TryGetValue(args[0], out var fill))
{
    Console.WriteLine($"Pages: {string.Join(", ", pages.Keys)}. Options: --shot FILE.png --frames N --size WIDTHxHEIGHT");
    return args.Length == 0 ? 0 : 1;
}

int[] size = [.. (Option("--size") ?? "1280x720").Split('x').Select(int.Parse)];
using var game = new Game();
game.OpenWindow($"Gallery: {args[0]}", size[0], size[1]);
fill(game);
if (Option("--shot") is { } file)
{
    for (int frames = int.Parse(Option("--frames") ?? "60"); frames > 0; frames--)
        game.Step();
    game.Drawing.SavePicture(file);
    Console.WriteLine(Path.GetFullPath(file));
}
else
{
    game.Run();
}
return 0;

string? Option(string name) => Array.IndexOf(args, name) is var at and >= 0 && at + 1 < args.Length ? args[at + 1] : null;
