/*
 * Writes numbered log lines in batches beside a location page, then opens the console over them.
 * Every 120 frames OnFrame prints the average frame time since the last measurement, so figures
 * with and without the console can be compared. Fill sets the scene up, and the counters carry the
 * work from frame to frame.
 */
using Mirel.Debuggers;
using ReporterConsole;

namespace Gallery;

/// <summary>The log console over a place, with as many lines as one wants: <c>log 20000</c>. It prints how long frames take.</summary>
internal sealed class LogPage : Component
{
    private const int LinesAtOnce = 200;

    private static readonly string[] Texts =
    [
        "Lantern {0} is lit, 2 hits left", "The frog looks for a lantern: ({0}, 3)", "Goal \"lantern\" {0} of 20000", "Level {0} won with 9 moves left",
    ];

    private readonly int _count = int.TryParse(Environment.GetCommandLineArgs().SkipWhile(static word => word != "log").ElementAtOrDefault(1), out int count) ? count : 20_000;
    private int _written;
    private bool _isOpen;
    private long _started;
    private long _frame;

    public static void Fill(Game game)
    {
        EngineLog.ConsoleLevel = null;
        LocationPage.Fill(game);
        CheatController.Instance.ShowConsole(true);
        new SceneObject("Writer").Add<LogPage>();
    }

    protected override void OnFrame()
    {
        for (int i = 0; i < LinesAtOnce && _written < _count; i++, _written++)
            EngineLog.Write(string.Format(Texts[_written % Texts.Length], _written), _written % 97 == 0 ? LogKind.Warning : LogKind.Info);
        // Some frames without it first, to compare.
        if (!_isOpen && _written >= _count && Time.Frame % 120 == 0 && _started > 0)
        {
            // The figure printed right under "The console opens" still covers the frames before
            // it, plus the opening itself.
            _isOpen = true;
            Game.Current.Scenes.Find<Reporter>()!.DoShow();
            Console.WriteLine("The console opens");
        }
        if (Time.Frame % 120 != 0)
            return;
        long now = Environment.TickCount64;
        // The first time there is only a starting point to note. Later, 2400 ms over 120 frames
        // print as 20.0.
        if (_started > 0)
            Console.WriteLine($"{_written} lines, {(now - _started) / (float)(Time.Frame - _frame):0.0} ms a frame");
        (_started, _frame) = (now, Time.Frame);
    }
}
