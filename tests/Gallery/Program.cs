using Gallery;

// Each page shows one part of the game to people:  dotnet run --project tests/Gallery -- drawing
// With --shot a page in a window stores a picture in place of waiting for anybody, or one for each of "--frames 20,40,60":
//   SDL_VIDEO_DRIVER=offscreen dotnet run --project tests/Gallery -- drawing --shot /tmp/page.png --frames 60 --size 1280x720
// A page is a class whose name ends in "Page", with Fill for one in a window or Show for one that prints.
var windows = PageList.Find<Action<Game>>("Fill");
var texts = PageList.Find<Action<string[]>>("Show");

string page = args.Length > 0 ? args[0] : "";
if (args.Contains("--help") && (texts.ContainsKey(page) || windows.ContainsKey(page)))
{
    PageList.Explain(page);
    return 0;
}
if (texts.TryGetValue(page, out var show))
{
    // Where a page keeps its files is the same for all, and none of its own words.
    int data = Array.IndexOf(args, "--data");
    show([.. args.Where((_, at) => at > 0 && (data < 0 || (at != data && at != data + 1)))]);
    return Environment.ExitCode;
}
if (!windows.TryGetValue(page, out var fill))
{
    PageList.Print();
    return page.Length == 0 ? 0 : 1;
}

int[] size = [.. (Option("--size") ?? "1280x720").Split('x').Select(int.Parse)];
using var game = new Game();
game.OpenWindow($"Gallery: {page}", size[0], size[1]);
fill(game);
if (!Pictures.IsWaiting)
    Pictures.BeginNow();
if (Option("--shot") is { } file)
{
    EngineLog.Written += static entry => Environment.ExitCode = entry.Kind is LogKind.Error or LogKind.Exception ? 1 : Environment.ExitCode;
    // Pictures reach the graphics card in frames that are drawn, and some things wait for them.
    const int DrawnNowAndThen = 8;
    int[] frames = [.. (Option("--frames") ?? "60").Split(',').Select(int.Parse)];
    foreach (int frame in frames)
    {
        while (Time.Frame < Pictures.Beginning || Time.Frame - Pictures.Beginning < frame)
            game.Step(1 / 60f, hasPicture: Time.Frame % DrawnNowAndThen == 0 || Time.Frame - Pictures.Beginning >= frame - 2);
        string picture = frames.Length == 1 ? file : Path.ChangeExtension(file, $"{frame}.png");
        game.Drawing.SavePicture(picture);
        Console.WriteLine(Path.GetFullPath(picture));
    }
}
else
{
    game.Run();
}
return Environment.ExitCode;

string? Option(string name) => Array.IndexOf(args, name) is var at and >= 0 && at + 1 < args.Length ? args[at + 1] : null;
