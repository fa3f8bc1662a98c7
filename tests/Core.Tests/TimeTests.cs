using Kernova;
using Timer = Kernova.TimerSystem.Timer;

namespace Core.Tests;

public sealed class TimeTests : IDisposable
{
    private static readonly DateTime Start = new(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly Game _game = new();
    private readonly List<string> _calls = [];

    public TimeTests() => SynchronousDateTime.Synchronize(Start);

    public void Dispose()
    {
        SynchronousDateTime.DebugTimeShift = 0;
        _game.Dispose();
    }

    [Fact]
    public void The_clock_moves_with_the_time_that_passes()
    {
        _game.Step(90);
        Assert.Equal(Start.AddSeconds(90), SynchronousDateTime.UtcNow, TimeSpan.FromMilliseconds(1));
        SynchronousDateTime.DebugTimeShift = 3600;
        Assert.Equal(Start.AddSeconds(3690), SynchronousDateTime.UtcNow, TimeSpan.FromMilliseconds(1));
        Assert.Equal(Start.AddSeconds(90), SynchronousDateTime.NetworkNow, TimeSpan.FromMilliseconds(1));
        Assert.Equal(86400, UnixTimeExtension.UnixTimeStampToDateTime(86400).ToUnixUtcTimeStamp());
        Assert.Equal(0, DateTime.UnixEpoch.AddSeconds(0.9).ToUnixUtcTimeStamp());
    }

    [Fact]
    public void Time_goes_on_by_a_clock_that_is_beyond_all_time_stamps()
    {
        SynchronousDateTime.Synchronize(Start.AddYears(30));
        int start = SynchronousDateTime.UtcNowTimeStamp;
        _game.Step(90);
        Assert.Equal(start + 90, SynchronousDateTime.UtcNowTimeStamp);
    }

    [Fact]
    public void Timers_fire_when_due_in_the_order_in_which_they_were_set()
    {
        var repeating = new Timer(() => _calls.Add("every 10"));
        var terminated = new Timer(() => _calls.Add("never"));
        var past = new Timer(() => _calls.Add("past"));
        repeating.FireAfter(10, repeatable: true);
        terminated.FireAfter(5, repeatable: false);
        terminated.FireAfter(5, repeatable: false);
        past.SetFireDate(Start.AddDays(-1));
        terminated.Terminate();

        _game.Step();
        Assert.Equal(["past"], _calls);
        Assert.True(past.IsExpired);
        foreach (int seconds in new[] { 10, 9, 1, 1 })
            _game.Step(seconds);
        Assert.Equal(["past", "every 10", "every 10"], _calls);
    }

    [Fact]
    public void A_timer_that_fails_neither_repeats_nor_stops_the_others()
    {
        var broken = new Timer(() =>
        {
            _calls.Add("broken");
            throw new IOException();
        });
        var later = new Timer(() => _calls.Add("later"));
        broken.FireAfter(0, repeatable: false);
        later.FireAfter(0, repeatable: false);
        _game.Step();
        _game.Step();
        Assert.Equal(["broken", "later"], _calls);
    }

    [Fact]
    public void A_timer_can_be_set_again_by_its_own_callback()
    {
        Timer timer = null!;
        timer = new Timer(() =>
        {
            _calls.Add("fired");
            if (_calls.Count < 3)
                timer.SetFireDate(SynchronousDateTime.UtcNowTimeStamp);
        });
        timer.FireAfter(0, repeatable: false);
        _game.Step();
        Assert.Single(_calls);
        for (int i = 0; i < 5; i++)
            _game.Step();
        Assert.Equal(3, _calls.Count);
        Assert.True(timer.IsExpired);
    }

    [Fact]
    public void Other_threads_hand_work_to_the_main_thread()
    {
        int main = Environment.CurrentManagedThreadId;
        Stage.Elsewhere(() => Loom.QueueOnMainThread(() =>
        {
            Assert.Equal(main, Environment.CurrentManagedThreadId);
            _calls.Add("first");
            Loom.QueueOnMainThread(() => _calls.Add("a frame later"));
        }));
        Loom.CallInNextFrame(() => _calls.Add("end of frame"));
        _game.Step();
        Assert.Equal(["first", "end of frame"], _calls);
        _game.Step();
        Assert.Equal("a frame later", _calls[^1]);
    }

    [Fact]
    public void Tools_hear_of_other_threads_when_they_ask()
    {
        using var stage = new Stage();
        Stage.Elsewhere(() =>
        {
            Assert.False(DevThreads.IsMain);
            DevThreads.InvokeEditorOnMain(static () => throw new InvalidOperationException("oh"));
            DevThreads.InvokeEditorOnMain(() => _calls.Add($"{DevThreads.IsMain}"));
        });
        stage.Frames(2);
        Assert.Empty(_calls);
        DevThreads.EditorUpdate();
        Assert.Equal(["True"], _calls);
        Assert.StartsWith("Queued main thread action exception: oh\n", Assert.Single(stage.Reported));
    }

    [Fact]
    public void Delayed_calls_come_back_to_the_main_thread()
    {
        using var stage = new Stage();
        Assert.Null(Loom.DelayCall(() => _calls.Add("at once"), -5));
        Assert.Null(Loom.DelayCall(() => _calls.Add("too short"), 0.0004f));
        Loom.DelayCall(() => _calls.Add("late"), 1.5f);
        stage.Pass(1499);
        stage.Frames();
        Assert.Equal(["at once", "too short"], _calls);
        stage.Pass(1);
        stage.Frames();
        Assert.Equal("late", _calls[^1]);
    }

    [Fact]
    public void A_routine_waits_for_a_callback()
    {
        Action? done = null;
        _game.Routines.Start(Play());
        _game.Step();
        Assert.Empty(_calls);
        done!();
        _game.Step();
        Assert.Equal(["went on"], _calls);

        IEnumerator<Wait> Play()
        {
            yield return new WaitForCallback(callback => done = callback);
            _calls.Add("went on");
        }
    }
}
