using Engine;
using Match3.Infrastructure;
using Mirel.App;

try
{
    using var folder = Storage.Claim();
    using var game = new Game();
    game.OpenWindow("Mirel", 1280, 720);
    using var services = GameServices.Start();
    GameInterface.Start();
    var levels = new SceneObject("Levels");
    levels.Add<LevelStarter>();
    if (args.Contains("--tell-moves"))
        levels.Add<MoveTeller>();
    GameState.Instance.SetGameIsReady();
    game.Run();
    return 0;
}
catch (IOException problem)
{
    Console.Error.WriteLine(problem.Message);
    Window.ShowMessage("Mirel", problem.Message);
    return 1;
}
