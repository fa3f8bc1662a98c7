using Engine;
using Mirel.App;

try
{
    using var folder = Storage.Claim();
    using var game = new Game();
    var window = game.OpenWindow("Mirel", 1280, 720);
    window.Limit(640, 480, narrowest: 1, widest: 2.5f);
    window.FitScreen();
    var splash = Boot.ShowSplash();
    using var services = GameServices.Bind();
    Boot.Begin(splash);
    game.Run();
    return 0;
}
catch (Exception problem)
{
    Console.Error.WriteLine(problem);
    Window.ShowMessage("Mirel", Boot.Explain(problem));
    return 1;
}
