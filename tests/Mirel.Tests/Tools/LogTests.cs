using System.Numerics;
using dev.Core.Logger;
using Kernova.Logger;
using Mirel.Debuggers;
using Mirel.Tests.Ui;
using ReporterConsole;

namespace Mirel.Tests.Tools;

public sealed class LogTests : IDisposable
{
    /// <summary>The next game must not find the console on.</summary>
    public void Dispose() => Preferences.Delete("cheats_show_console");

    [Fact]
    public void The_console_keeps_what_any_thread_logs()
    {
        using var game = new InterfaceUnderTest();
        var console = Open(game);
        Parallel.For(0, 100, static i => EngineLog.Write($"Message {i % 10}", i % 10 == 0 ? LogKind.Warning : LogKind.Info));
        EngineLog.Write("[Net] hello", LogKind.Assert);
        game.Step();
        Assert.Equal(new LogCounts(90, 10, 1), console.Counts);
        Assert.Equal(new LogCounts(9, 1, 1), console.CollapsedCounts);
        Assert.Equal(("hello", 101), (console.CurrentLog[^1].Condition, console.CurrentLog.Count));

        console.Settings.FilterText = "MESSAGE 3";
        console.CalculateCurrentLog();
        Assert.Equal(10, console.CurrentLog.Count);
        console.Settings.Collapse = true;
        console.CalculateCurrentLog();
        Assert.Equal(10, Assert.Single(console.CurrentLog).Count);
        (console.Settings.FilterText, console.Settings.ShowInfos, console.Settings.ShowErrors) = ("", false, false);
        console.CalculateCurrentLog();
        Assert.Equal("Message 0", Assert.Single(console.CurrentLog).Condition);
    }

    [Fact]
    public void Whatever_is_logged_the_console_stays_small()
    {
        using var game = new InterfaceUnderTest();
        var console = Open(game);
        for (int i = 0; i < 300; i++)
            console.AddLog($"{i}" + new string('x', 70_000), "", LogKind.Info);
        Assert.InRange(console.TotalMemUsage, 0.1f, 20);
        Assert.EndsWith("xxx...", console.Logs[0].Condition);
        console.Clear();
        Assert.Equal((0, 0, 0f), (console.Logs.Count, console.CurrentLog.Count, console.TotalMemUsage));
    }

    [Fact]
    public void The_game_rests_below_the_console_and_goes_on_as_it_was()
    {
        using var game = new InterfaceUnderTest();
        var console = Open(game);
        Circle(game, 6);
        Assert.False(console.Settings.Show);
        Circle(game, 30);
        Assert.True(console.Settings.Show);
        Time.Scale = 0.5f;
        double now = Time.Now;
        game.Step(times: 10);
        Assert.Equal(now, Time.Now);
        console.Hide();
        game.Step();
        Assert.Equal(now + 0.01, Time.Now, 0.0001);
        Assert.Equal(0.5f, Time.Scale);

        static void Circle(InterfaceUnderTest game, int points)
        {
            for (int i = 0; i <= points; i++)
            {
                var place = new Vector2(480, 320) + 200 * new Vector2(MathF.Cos(i * MathF.Tau / points), MathF.Sin(i * MathF.Tau / points));
                if (i == 0)
                    Input.Press(place);
                Input.Hover(place);
                game.Step();
            }
            Input.Release(Input.MousePosition);
            game.Step();
        }
    }

    [Fact]
    public void A_new_place_can_begin_with_an_empty_console()
    {
        using var game = new InterfaceUnderTest();
        var console = Open(game);
        console.Settings.ClearOnNewSceneLoaded = true;
        EngineLog.Write("From before", LogKind.Info);
        game.Step();
        Assert.Single(console.Logs);
        LocationScene.Build("location/grandfather");
        Assert.Equal(("grandfather", 0), (console.CurrentScene, console.Logs.Count));
    }

    [Fact]
    public void A_log_file_is_read_to_its_end()
    {
        using var game = new InterfaceUnderTest();
        string file = Path.GetTempFileName();
        File.WriteAllText(file, """

            [DEBUG] [12/18/2026 09:47:17] x
            [INFO] [12/18/2026 09:47:18]
            [ERROR] [12/18/2026 09:47:19] Broken
               at Game.Ui.Window.Open ()
            [ASSERT] [12/18/2026 09:47:20] goes on
            [WARNING] [12/18/2026 09:47:21] last
            """);
        using var logs = new LogsProvider();
        int heard = 0;
        logs.OnMessagesChanged += () => heard++;
        logs.SetSourceFile(file);
        logs.ResetSourceDev();
        Assert.Equal((1, false), (heard, logs.IsSourceDev));
        var filter = new LogItemsFilter { ContentFilters = { new MessageFilter { Type = MessageFilterType.ByMessage, IsSearch = true, Value = "nothing, goes on" } } };
        var items = logs.GetItems(filter);
        Assert.Equal(
            ["\n", "x", "Broken\n   at Game.Ui.Window.Open ()\n[ASSERT] [12/18/2026 09:47:20] goes on", "last"], items.Select(static item => item.GetMessage(isFormatted: false)));
        Assert.Equal([LogLevel.INFO, LogLevel.INFO, LogLevel.ERROR, LogLevel.WARNING], items.Select(static item => item.Level));
        Assert.Equal([false, false, true, false], items.Select(logs.IsSearched));

        filter.ShowInfo = false;
        Assert.Equal(4, logs.GetItems(filter).Count);
        logs.SetDirty();
        Assert.Equal(2, logs.GetItems(filter).Count);
    }

    [Fact]
    public void A_message_and_its_callers_come_line_by_line()
    {
        var message = new DevLogMessage("One\nTwo", LogLevel.INFO, DateTime.UnixEpoch);
        Assert.Equal(["One\nTwo\n\n", ""], new LogItem(message).GetLinksText(isFormatted: false, isShort: true));
        Assert.Equal(
            [MessageFilterType.ByNsClass, MessageFilterType.ByClass, MessageFilterType.ByMethod],
            Enum.GetValues<MessageFilterType>().Where(static type => new MessageFilter { Type = type }.CanUseAllStack));
    }

    private static Reporter Open(InterfaceUnderTest game)
    {
        Preferences.Delete("Reporter_show");
        CheatController.Instance.ShowConsole(true);
        game.Step();
        var console = CheatController.Instance.Console!.Get<Reporter>()!;
        console.Clear();
        return console;
    }
}
