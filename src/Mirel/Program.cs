using Engine;
using Match3.Infrastructure;
using Mirel.App;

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
