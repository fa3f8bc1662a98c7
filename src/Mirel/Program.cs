using Engine;
using Mirel.App;

using var game = new Game();
game.OpenWindow("Mirel", 1280, 720);
Evening.Begin();
game.Run();
