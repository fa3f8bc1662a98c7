using System.Numerics;
using Match3.Infrastructure;
using Mirel.Debuggers;
using Mirel.Tests.Ui;
using UI.Setup.Dev;

namespace Mirel.Tests.Tools;

public sealed class CheatTests : IDisposable
{
    public void Dispose()
    {
        SynchronousDateTime.DebugTimeShift = 0;
        SavedGames.Delete();
    }

    [Fact]
    public void Every_window_that_testers_can_open_opens_and_closes()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        foreach (var window in TestWindows.All.Where(static window => !window.IsInLevel))
            OpenAndClose(window);

        StartMatch3Command.Execute("12", "The well", new(GameCommands.KontagentCustomEvents.Match3LevelSource.CheatPanel));
        game.Until(static () => GameUnderTest.Find("LevelStart/Whole/Go") is { Interactable: true }, "The start window");
        game.Tap("LevelStart/Whole/Go");
        game.Until(static () => UIBorder.Instance is not null && !ObjectScene.IsSceneLoading, "The level");
        foreach (var window in TestWindows.All.Where(static window => window.IsInLevel))
            OpenAndClose(window);

        void OpenAndClose(TestWindow window)
        {
            window.Show();
            game.Step(40);
            Assert.True(InterfaceController.Instance.HasActiveWindows, $"{window.Group}/{window.Name} never opened. {string.Join("\n", game.Faults)}");
            InterfaceController.Instance.DiscardAbsolutelyAllWindows();
            game.Step(20);
            Assert.False(InterfaceController.Instance.HasActiveWindows, $"{window.Group}/{window.Name} stays open.");
            Assert.True(game.Faults.Count == 0, $"{window.Group}/{window.Name}: {string.Join("\n", game.Faults)}");
        }
    }

    /// <summary>Players have none of it in their places, whatever lies in a scene.</summary>
    [Fact]
    public void Tools_in_a_scene_are_for_developers()
    {
        using var game = new Game();
        Assert.Null(Ruler.Instance);
        var owner = new SceneObject("Ruler");
        owner.Add<Ruler>();
        Assert.False(owner.IsAlive());
        Assert.Null(Ruler.Instance);
    }

    [Fact]
    public void Caches_go_and_the_save_stays()
    {
        using var services = new InterfaceUnderTest();
        string save = Path.Combine(Storage.DataFolder, "save.db"), fetched = Directory.CreateDirectory(Path.Combine(Storage.DataFolder, "bundles")).FullName;
        File.WriteAllText(save, "");
        File.WriteAllText(Path.Combine(fetched, "one"), "");
        Assert.True(SavesDebugger.IsGameCacheExists());
        SavesDebugger.ClearGameCache();
        Assert.Equal((false, true), (Directory.Exists(fetched), File.Exists(save)));
    }

    [Fact]
    public void Players_never_meet_the_tools()
    {
        // Somebody has left the console on.
        Preferences.Set("cheats_show_console", 1);
        using var game = new GameUnderTest();
        game.EnterPlace();
        for (int i = 0; i < 30; i++)
            CheatController.Instance.CheckCheats(isLeftPress: i % 2 == 1);
        for (int i = 0; i < 10; i++)
        {
            Fingers(static (place, id) => Input.Press(place, id));
            Fingers(static (place, id) => Input.Release(place, id));
        }
        Input.Press(Key.F1);
        game.Step(100);
        Assert.False(CheatController.AreToolsOpen);
        Assert.Null(CheatController.Instance.Console);
        Assert.Null(Game.Current.Scenes.Find("Developers' tools"));
        Assert.False(SaveFacade.UserInfo.TestUser);
        Preferences.Set("cheats_show_console", 0);

        void Fingers(Action<Vector2, int> act)
        {
            for (int finger = 0; finger < 4; finger++)
                act(new Vector2(600 + finger * 20, 300), finger);
            game.Step();
        }
    }

    [Fact]
    public void The_clock_moves_when_the_tester_confirms()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        SynchronousDateTime.DebugTimeShift = -90 * 60;
        InterfaceController.Instance.ShowWindow(new ChangeTime());
        game.Step(40);
        var window = Game.Current.Scenes.Find<WindowCheatTime>()!.Owner;
        Assert.Equal(["0", "1", "30"], Fields());
        Assert.Equal("-", window.Find("Pixels/Shift/Sign/Label")!.Get<Text>()!.Value);

        // Nothing writes over what is being written, and the sign stays.
        var days = window.Find("Pixels/Shift/Days")!.Get<TextField>()!;
        days.Select();
        Input.Write("61");
        game.Step(10);
        Assert.Equal(["61", "1", "30"], Fields());
        game.Tap("ChangeTime/Pixels/Steps/HourBack");
        game.Step(2);
        Assert.Equal(["61", "2", "30"], Fields());
        Assert.Equal(-90 * 60, SynchronousDateTime.DebugTimeShift);
        game.Tap("ChangeTime/Pixels/Ok");
        Assert.Equal(-(61 * 86400 + 150 * 60), SynchronousDateTime.DebugTimeShift);

        string[] Fields() => [.. new[] { "Days", "Hours", "Minutes" }.Select(name => window.Find("Pixels/Shift/" + name)!.Get<TextField>()!.Value)];
    }

    private sealed class Ruler : DebuggerMBSingleton<Ruler>;
}
