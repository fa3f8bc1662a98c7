using System.Numerics;
using Kernova.Extensions;
using Kernova.Isometry;
using Kernova.Utils.Math;

namespace Gallery;

/// <summary>
/// The cells of a place. On the right a dot follows the mouse within its frame, and beyond it like on a rubber band while the
/// button is held.
/// </summary>
internal static class GeometryPage
{
    public static void Fill(Game game)
    {
        DebugLines.Visible = true;
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag, LocalPosition = new Vector3(170, 0, 0) }.Add<Camera>();
        camera.HalfHeight = 360;
        camera.Background = Color.Parse("#f3ead7");

        new SceneObject("IsoGrid").Add<IsoGrid>();
        new SceneObject("Follower").Add<Follower>();
    }

    /// <summary>The cells of a location.</summary>
    private sealed class IsoGrid : Component
    {
        private static readonly IsoCoordProvider Cells = new();

        protected override void OnFrame()
        {
            const int size = 4;
            var color = Color.Parse("#d9c9a8");
            for (int i = -size; i <= size; i++)
            {
                Line(new Vector2(i, -size), new Vector2(i, size));
                Line(new Vector2(-size, i), new Vector2(size, i));
            }

            void Line(Vector2 from, Vector2 to) => DebugLines.Draw(At(from), At(to), color);
        }

        private static Vector3 At(Vector2 location) => Cells.FromLocationToWorld(location).WithZ(0);
    }

    private sealed class Follower : Component
    {
        private static readonly Rect Frame = new(470, -150, 250, 300);

        private readonly ValueSmoothInRange<Vector2> _place =
            new(Frame.Center, Frame.Center, Frame.Min, Frame.Max, new(-60), new(60), timeout: 0.15f, epsilon: 0.01f, overshootSensitivity: 0.0005f);
        private SceneObject _dot;

        protected override void OnCreated()
        {
            _dot = new SceneObject("Dot") { LocalAngle = 45 };
            var sprite = _dot.Add<SpriteRenderer>();
            (sprite.Sprite, sprite.Size, sprite.Color) = (Sprite.White, new Vector2(16), Color.Parse("#6a4a8c"));
        }

        protected override void OnFrame()
        {
            var mouse = Camera.Main!.ScreenToWorld(Input.MousePosition);
            var way = new Vector2(mouse.X, mouse.Y) - _place.Current;
            _place.IsPaused = Input.Touches.Count > 0;
            if (_place.IsPaused)
                _place.AddToTarget(way);
            else
                _place.Target = _place.ClampToRange(_place.Current + way);
            _place.Update(Time.Delta);
            _dot.LocalPosition = _place.Current.WithZ(0);
            Frame.DrawDebug(Color.Parse("#6a4a8c"), 0);
        }
    }
}
