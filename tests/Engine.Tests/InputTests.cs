using System.Numerics;

namespace EngineTests;

public class InputTests
{
    private sealed class Watcher : Component
    {
        public string Seen = "";

        protected override void OnFrame()
        {
            foreach (var step in Input.Steps)
                Seen += $"{step.Phase} {step.Touch.Id} at {step.Position.X}; ";
            if (Input.WasPressed(Key.Escape))
                Seen += Input.IsHeld(Key.Escape) ? "escape held" : "escape pressed";
        }
    }

    [Fact]
    public void Nothing_between_two_frames_is_lost()
    {
        using var game = new Game();
        var watcher = new SceneObject("w").Add<Watcher>();
        Input.Press(new Vector2(5, 5));
        Input.Press(new Vector2(50, 5), id: 1);
        Input.Hover(new Vector2(7, 5));
        Input.Release(new Vector2(7, 5));
        Input.Press(Key.Escape);
        Input.Release(Key.Escape);
        game.Step();
        Assert.Equal("Began -1 at 5; Began 1 at 50; Moved -1 at 7; Ended -1 at 7; escape pressed", watcher.Seen);
        Assert.Equal(1, Assert.Single(Input.Touches).Id);

        watcher.Seen = "";
        game.Step();
        Assert.Equal("", watcher.Seen);
        Input.Cancel(1);
        Assert.Empty(Input.Touches);
    }

    [Fact]
    public void Preferences_outlive_the_run()
    {
        Preferences.Set("volume", 0.5f);
        Preferences.Set("runs", 3);
        Preferences.Set("tongue", "2026-01-01T00:00:00");
        Preferences.Save();
        string root = Storage.Root;
        Storage.Root = Path.Combine(root, "elsewhere");
        Assert.False(Preferences.Has("runs"));
        Storage.Root = root;
        Assert.Equal((0.5f, 3, "2026-01-01T00:00:00"), (Preferences.GetFloat("volume"), Preferences.GetInt("runs"), Preferences.GetText("tongue")));
        Preferences.Delete("runs");
        Preferences.Save();
        Assert.Equal(7, Preferences.GetInt("runs", 7));
    }

    [Fact]
    public void Preferences_are_written_before_the_game_goes_to_the_background()
    {
        using var game = new Game();
        Preferences.Set("tongue", "Welsh");
        game.Pause(true);
        Assert.Contains("Welsh", File.ReadAllText(Path.Combine(Storage.Root, "preferences.json")));
    }

    [Fact]
    public void Preferences_that_found_no_room_are_written_when_the_game_ends()
    {
        using var game = new Game();
        string inTheWay = Path.Combine(Storage.Root, "preferences.json.new");
        Directory.CreateDirectory(inTheWay);
        Preferences.Set("tongue", "Breton");
        Preferences.Save();
        Directory.Delete(inTheWay);
        game.Quit();
        Assert.Contains("Breton", File.ReadAllText(Path.Combine(Storage.Root, "preferences.json")));
    }
}
