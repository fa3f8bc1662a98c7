using System.Numerics;
using Engine;

namespace Gallery;

internal static class DrawingPage
{
    public static void Fill(Game game)
    {
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.HalfHeight = 360;
        camera.Background = Color.Parse("#27314f");
        for (int i = 0; i < 20; i++)
        {
            var sprite = new SceneObject($"Box {i}") { LocalPosition = new Vector3(i * 30 - 300, i * 10 - 100, i), LocalAngle = i * 10 }.Add<SpriteRenderer>();
            sprite.Sprite = Sprite.White;
            sprite.Size = new Vector2(80, 50);
            sprite.Color = new Color(i / 20f, 0.5f, 1 - i / 20f, 0.8f);
        }
    }
}
