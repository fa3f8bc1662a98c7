using Engine;
using Match3.Infrastructure;
using Mirel.App;

using var game = new Game();
game.OpenWindow("Mirel", 1280, 720);
using var services = GameServices.Start();
new SceneObject("Levels").Add<LevelStarter>();
game.Run();
