using Engine;

using var game = new Game();
var window = game.OpenWindow("Mirel", 1280, 720);
game.Run();
