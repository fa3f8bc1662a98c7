using System.Numerics;
using Engine;
using Kernova.Isometry;
using Mirel.App;
using Mirel.Location;
using Mirel.Persistence;

namespace Gallery;

/// <summary>
/// A place as it lives in the game: `location grandfather --at 16,16 --zoom 340 --mood 1 --done 0.5`. Drag and wheel move the
/// view, a click brings an object to its next state, and the next start finds it there. R brings all back to the
/// beginning, S brings every object to its next state, M lets evening or dusk come, D shows who covers whom. With `--done` the objects,
/// or that part of them, are in their last state; with `--bar` the main bar is there, and with it the rims of what can be used.
/// </summary>
internal static class LocationPage
{
    public static void Fill(Game game)
    {
        GameServices.Start();
        string[] words = Environment.GetCommandLineArgs();
        string name = words.SkipWhile(static word => word != "location").Skip(1).FirstOrDefault(static word => !word.StartsWith('-')) ?? "grandfather";
        var location = LocationScene.Build("location/" + name);
        location.Setup("location/" + name);

        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.Background = Color.Parse("#3c5a8c");
        camera.HalfHeight = float.Parse(PlayPage.Option("--zoom") ?? "360");
        float[] at = [.. (PlayPage.Option("--at") ?? $"{location.Size.X / 2},{location.Size.Y / 2}").Split(',').Select(float.Parse)];
        camera.Owner.LocalPosition = new Vector3(Iso.FromLocationToWorld(new Vector2(at[0], at[1])), -1000);
        LocationScene.Arrange(location);
        if (PlayPage.Option("--mood") is { } progress && Game.Current.Scenes.Find<LocationMood>() is { } mood)
            mood.Progress = float.Parse(progress);
        camera.Owner.Add<Visitor>().Location = location;
        if (words.Contains("--bar"))
            GameInterface.Start();
        if (PlayPage.Option("--done") is { } part)
            Finish([.. location.Objects], float.Parse(part));
    }

    /// <param name="state">Null for the one that a tap leads to.</param>
    private static void Change(IEnumerable<LocationObject> objects, string? state = null)
    {
        foreach (var obj in objects.Where(static obj => obj.Config is { HasStates: true }).ToArray())
        {
            if ((state ?? NextState(obj)) is { } next)
                obj.ChangeState(next);
        }
    }

    /// <summary>As a player does it who clears the whole place, but for the objects left over, which are spread evenly.</summary>
    private static void Finish(LocationObject[] objects, float part)
    {
        float done = 0;
        foreach (var obj in objects.Where(static obj => NextState(obj) is not null))
        {
            done += part;
            if (done < 1)
                continue;
            done--;
            while (NextState(obj) is { } next)
                obj.ChangeState(next);
        }
    }

    private static string? NextState(LocationObject obj) =>
        obj.Config?.GetStateToken(obj.StateName) is { } state ? state.Click?.State ?? state.Script?.State : null;

    private sealed class Visitor : Component
    {
        private Vector2 _pressedAt;

        public LocationController Location { get; set; } = null!;

        private Camera Camera => Get<Camera>()!;

        protected override void OnFrame()
        {
            MoveView();
            foreach (var step in Input.Steps)
            {
                if (step.Phase == TouchPhase.Began)
                    _pressedAt = step.Position;
                if (step.Phase == TouchPhase.Ended && Vector2.Distance(_pressedAt, step.Position) < 8)
                    Tap(step.Position);
            }
            if (Input.WasPressed(Key.S))
                Change(Location.Objects);
            if (Input.WasPressed(Key.R))
                Change(Location.Objects, "start");
            if (Input.WasPressed(Key.M) && Game.Current.Scenes.Find<LocationMood>() is { } mood)
                mood.Progress = 1 - mood.Progress;
            if (Input.WasPressed(Key.D))
                DebugLines.Visible = !DebugLines.Visible;
            if (DebugLines.Visible)
                ObjectsZSorter.Instance.DebugDrawShadows();
        }

        protected override void OnQuit() => SaveFacade.Instance.Save();

        private void MoveView()
        {
            if (Input.Wheel.Y != 0)
                Camera.HalfHeight = Math.Clamp(Camera.HalfHeight * MathF.Pow(0.9f, Input.Wheel.Y), 150, 1200);
            if (Input.Touches is [var touch])
                Owner.LocalPosition -= new Vector3((touch.Position - touch.PreviousPosition) * Camera.HalfHeight * 2 / Screen.Height, 0);
            if (Input.Wheel.Y != 0 || Input.Touches.Count > 0)
                ObjectsZSorter.Instance.CameraSortByDepth();
        }

        private void Tap(Vector2 point)
        {
            var world = Camera.ScreenToWorld(point);
            var hit = Physics.Find(new Vector2(world.X, world.Y))?.Owner.GetInParents<LocationObjectSerialized>();
            if (Location.Objects.FindById(hit?.Identifier) is { } obj)
                Change([obj]);
        }
    }
}
