/*
 * Sets up a page for trying out geometry helpers by hand. Fill creates a camera, an isometric
 * grid, a vision line between two draggable markers, and a dot that follows the mouse. The
 * components run on their own from then on: the grid is redrawn as debug lines each frame, markers
 * react to input steps, and the follower feeds the mouse's place into a smoothed value and puts
 * its dot there. Input is turned into world coordinates through Camera.Main, so the tagged camera
 * has to exist.
 */
using System.Numerics;
using Kernova.Extensions;
using Kernova.Isometry;
using Kernova.Utils.Math;
using Kernova.Utils.Math.Tests;

namespace Gallery;

/// <summary>
/// Drag the two markers: the cells on the line between them are numbered in their order. On the right a dot follows the
/// mouse within its frame, and beyond it like on a rubber band while the button is held.
/// </summary>
internal static class GeometryPage
{
    public static void Fill(Game game)
    {
        DebugLines.Visible = true;
        // Shifted right, so that both the grid around the origin and the follower's frame beyond x
        // = 470 come into view.
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag, LocalPosition = new Vector3(170, 0, 0) }.Add<Camera>();
        camera.HalfHeight = 360;
        camera.Background = Color.Parse("#f3ead7");

        new SceneObject("IsoGrid").Add<IsoGrid>();
        var tester = new SceneObject("Vision line").Add<VisionLineTester>();
        // The tester is given the marker objects themselves, not their positions, so dragging one
        // changes its line.
        tester.start = Marker("Start", new Vector3(-180, -85, 0), "#5b8c3a");
        tester.finish = Marker("Finish", new Vector3(170, 30, 0), "#b4552d");
        new SceneObject("Follower").Add<Follower>();
    }

    private static SceneObject Marker(string name, Vector3 position, string color)
    {
        var marker = new SceneObject(name) { LocalPosition = position, LocalAngle = 45 };
        var sprite = marker.Add<SpriteRenderer>();
        (sprite.Sprite, sprite.Size, sprite.Color) = (Sprite.White, new Vector2(16), Color.Parse(color));
        marker.Add<Draggable>();
        return marker;
    }

    /// <summary>The cells of a location.</summary>
    private sealed class IsoGrid : Component
    {
        private static readonly IsoCoordProvider Cells = new();

        protected override void OnFrame()
        {
            const int size = 4;
            var color = Color.Parse("#d9c9a8");
            // Runs from -4 to 4 inclusive: nine lines each way enclose eight by eight cells.
            for (int i = -size; i <= size; i++)
            {
                Line(new Vector2(i, -size), new Vector2(i, size));
                Line(new Vector2(-size, i), new Vector2(size, i));
            }

            void Line(Vector2 from, Vector2 to) => DebugLines.Draw(At(from), At(to), color);
        }

        private static Vector3 At(Vector2 location) => Cells.FromLocationToWorld(location).WithZ(0);
    }

    private sealed class Draggable : Component
    {
        private const float Reach = 30;
        private bool _isDragged;

        protected override void OnFrame()
        {
            // Goes through the steps in order, so a press and the moves after it count even when
            // they fall into one frame.
            foreach (var step in Input.Steps)
            {
                var point = Camera.Main!.ScreenToWorld(step.Position);
                // Decided only when a press begins: it must be closer than 30 world units, depth
                // ignored. Later steps keep that answer, so a fast pointer can't lose its marker
                // and passing over another doesn't pick it up.
                if (step.Phase == TouchPhase.Began)
                    _isDragged = Vector2.Distance(new(point.X, point.Y), new(Owner.Position.X, Owner.Position.Y)) < Reach;
                if (_isDragged)
                    Owner.Position = point;
            }
        }
    }

    private sealed class Follower : Component
    {
        private static readonly Rect Frame = new(470, -150, 250, 300);

        private readonly ValueSmoothInRange<Vector2> _place =
            new(Frame.Center, Frame.Center, Frame.Min, Frame.Max, new(-60), new(60), timeout: 0.15f, epsilon: 0.01f, overshootSensitivity: 0.0005f);
        private SceneObject _dot;

        protected override void OnCreated()
        {
            _dot = Marker("Dot", default, "#6a4a8c");
            // Marker makes its objects draggable, but this one is placed by OnFrame, so dragging
            // is taken off again.
            _dot.Get<Draggable>()!.Destroy();
        }

        protected override void OnFrame()
        {
            var mouse = Camera.Main!.ScreenToWorld(Input.MousePosition);
            // The way from the smoothed place to the mouse; adding it to Current gives back the
            // mouse's position.
            var way = new Vector2(mouse.X, mouse.Y) - _place.Current;
            // Set before the target is changed. While held, the way is handed to AddToTarget,
            // unclamped; otherwise the target is the mouse clamped to the range. Update runs in
            // both cases, and only then is Current read for the dot.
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
