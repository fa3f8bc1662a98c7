using Engine;
using Mirel.App;

try
{
    using var folder = Storage.Claim();
    using var game = new Game();
    game.OpenWindow("Mirel", 1280, 720);
    var splash = Boot.ShowSplash();
    using var services = GameServices.Bind();
    Boot.Begin(splash);
    game.Run();
    return 0;
}
catch (IOException problem)
{
    Console.Error.WriteLine(problem.Message);
    Window.ShowMessage("Mirel", problem.Message);
    return 1;
}
