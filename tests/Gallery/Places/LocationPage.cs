using System.Numerics;
using Kernova.Isometry;
using Mirel.App;
using Mirel.Drop;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Location.Dev;
using Mirel.Persistence;
using Mirel.Travel;
using UI.Drop;

namespace Gallery;

/// <summary>
/// A place as it lives in the game: `location grandfather --at 16,16 --zoom 340 --mood 1 --done 0.5`. Taps send the avatar, drags
/// and the wheel move the view, and the next start finds everything as it was left. R brings all back to the beginning, S
/// brings every object to its next state, E fills up energy and materials, F finds crystals, M lets evening or dusk come, C lets the cat talk, L the avatar about a level, D shows who covers whom, G the cells. With
/// `--done` the objects, or that part of them, are in their last state. `--taps "30 14,23; 200 12,14"` taps on cells in these frames.
/// `--states "mirel home; lamp@15_16 lit"` begins with some objects as one wants them. `--bare` shows no buttons. With `--loop` what flies to the cauldron flies again and again, for whoever adjusts it.
/// </summary>
internal static class LocationPage
{
    public static void Fill(Game game)
    {
        GameServices.Start();
        // After the name of the page.
        string name = Environment.GetCommandLineArgs().ElementAtOrDefault(2) is { } word && char.IsLetter(word[0]) ? word : "grandfather";
        GameInterface.Start();
        EconomyNeighbours.Drops = new WorldDrops();
        Introductions.IntroducePlaces();

        Assets.Get<SceneObject>("Location/View")!.Copy();
        WorldInteraction.Instance.IsWorldInteractionEnabled = true;

        PlacePackage.Open(name);
        var location = Open("location/" + name);
        if (PlayPage.Option("--zoom") is { } zoom)
            CameraController.Instance!.ZoomCameraToLocationSize(float.Parse(zoom));
        if (PlayPage.Option("--at") is { } at)
            CameraController.Instance!.SetCameraPositionImmediately(Iso.FromLocationToWorld(CellOf(at)));
        if (PlayPage.Option("--done") is { } part)
            Finish([.. location.Objects], float.Parse(part));
        string[] changes = (PlayPage.Option("--states") ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries);
        foreach (string[] change in changes.Select(static text => text.Trim().Split(' ')))
        {
            foreach (var obj in location.Objects
                .Where(obj => obj.ShortName == change[0] || obj.Identifier.EndsWith("/" + change[0], StringComparison.Ordinal))
                .ToArray())
                obj.ChangeState(change[1]);
        }
        if (PlayPage.Option("--mood") is { } progress && Game.Current.Scenes.Find<LocationMood>() is { } mood)
            mood.Keep(float.Parse(progress));
        if (CommandLine.Has("--loop"))
            Assets.Get<CraftItemFlyingParam>(CraftItemDropMover.PARAMETERS)!.Loop = true;
        if (CommandLine.Has("--bare"))
            Kernova.UI.InterfaceController.Instance.HideMainUI();
        new SceneObject("Visitor").Add<Visitor>().Location = location;
    }

    private static LocationController Open(string name)
    {
        var location = ObjectScene.CurrentLocation = LocationScene.Build(name);
        location.Setup(name);
        LocationScene.Arrange(location);
        CameraController.Instance!.ShowLocation(location);
        return location;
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

    /// <summary>Repairs and levels on the way are done already.</summary>
    private static string? NextState(LocationObject obj)
    {
        if (obj.Config is not { } config || config.GetStateToken(obj.StateName) is not { } state)
            return null;
        string? next = state.Click?.State ?? state.Script?.State;
        next = next is not null && config.GetStateToken(next).Script?.State is { } end ? end : next;
        return next == obj.StateName ? null : next;
    }

    private static Vector2 CellOf(string text)
    {
        float[] numbers = [.. text.Split(',').Select(float.Parse)];
        return new Vector2(numbers[0], numbers[1]);
    }

    private sealed class Visitor : Component
    {
        private const int PlentyOf = 50;
        private const float SecondsOfTalk = 4;

        private readonly (long Frame, Vector2 Cell)[] _taps =
        [
            .. from tap in (PlayPage.Option("--taps") ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries)
               let words = tap.Trim().Split(' ')
               select (long.Parse(words[0]), CellOf(words[1])),
        ];

        private readonly long _firstFrame = Time.Frame;
        private bool _showsCells;

        /// <summary>The place that begins anew in the next frame.</summary>
        private string? _forgotten;

        public LocationController Location { get; set; } = null!;

        protected override void OnFrame()
        {
            if (_forgotten is not null)
            {
                Location = Open(_forgotten);
                _forgotten = null;
            }
            foreach (var (frame, cell) in _taps)
            {
                if (frame == Time.Frame - _firstFrame)
                    Tap(cell);
            }
            if (Input.WasPressed(Key.S))
                GoOn();
            if (Input.WasPressed(Key.E))
                FillUp();
            if (Input.WasPressed(Key.F))
                PortfolioManager.Instance.AddItemWithDrop(PortfolioManager.RESOURCES_CRYSTAL, 5, ItemTypeEnum.PRIZE);
            if (Input.WasPressed(Key.C) && Location.Objects.FirstOrDefault(static obj => obj.ShortName == "cat") is { } cat)
                LocationNeighbours.Bubbles.Say(cat, $"grandfather.cat.{Random.Shared.Next(1, 5)}", SecondsOfTalk);
            if (Input.WasPressed(Key.L))
                M3ResultReaction.Instance.M3LevelComplete("", isWin: Random.Shared.Next(2) == 0);
            if (Input.WasPressed(Key.M) && Game.Current.Scenes.Find<LocationMood>() is { } mood)
                mood.Keep(1 - mood.Progress);
            if (Input.WasPressed(Key.D) || Input.WasPressed(Key.G))
            {
                (DebugLines.Visible, _showsCells) = (!DebugLines.Visible, Input.WasPressed(Key.G));
                LocationBlockCells.IsVisible = DebugLines.Visible && _showsCells;
            }
            if (DebugLines.Visible && _showsCells)
                LocationGrid.Draw();
            else if (DebugLines.Visible)
                ObjectsZSorter.Instance.DebugDrawShadows([]);
            if (Input.WasPressed(Key.R))
                Forget();
        }

        /// <summary>Every object comes to its next state.</summary>
        private void GoOn()
        {
            foreach (var obj in Location.Objects.Where(static obj => obj.Config is { HasStates: true }).ToArray())
            {
                if (NextState(obj) is { } next)
                    obj.ChangeState(next);
            }
        }

        /// <summary>Also what has been moved in the place's file since.</summary>
        private void Forget()
        {
            _forgotten = Location.Name!;
            Location.DestroyLocation();
            SaveFacade.Locations.Delete(_forgotten);
        }

        protected override void OnQuit() => SaveFacade.Instance.Save();

        private static void Tap(Vector2 cell)
        {
            var place = Camera.Main!.WorldToScreen(new Vector3(Iso.FromLocationToWorld(cell) - new Vector2(0, Iso.CellY / 2), 0));
            Input.Press(new Vector2(place.X, place.Y));
            Input.Release(new Vector2(place.X, place.Y));
        }

        private void FillUp()
        {
            var needed = Location.Objects
                .SelectMany(static obj => obj.Config?.States.Values.SelectMany(static state => state.Click?.ItemNeededList ?? []) ?? []);
            foreach (string item in needed.Select(static needed => needed.Item!).Distinct())
                PortfolioManager.Instance.AddItemWithoutDrop(item, PlentyOf, ItemTypeEnum.GRIND);
        }
    }
}
