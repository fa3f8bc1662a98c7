/*
 * Plays commands on a Stage and compares the list of completions it records with the list a test
 * expects. Most cases are entries in the Stories table: a delegate that acts out a situation, and
 * the results it must leave, true for success and false for failure. Completes_exactly_once looks
 * a story up by name, plays it, then lets more time and frames go by so that a late second
 * completion would show. The facts after it cover what a list of results cannot tell: stack depth,
 * progress values, log texts and the dictionary of running commands.
 */
namespace Core.Tests;

public sealed class CommandTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of this class for each test, so every story gets a stage of its
    /// own although the table of stories is static.
    /// </summary>
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>Each story, and how the commands run in it must have completed: once each, successfully or not.</summary>
    public static readonly Dictionary<string, (Action<Stage> Play, bool[] Completions)> Stories = new()
    {
        ["completes at once"] = (s => s.Run(new Instant()), [true]),
        ["completes twice"] = (s =>
        {
            var command = s.Run(new Manual());
            // This call decides the result. The second notification and the Execute after it must
            // add nothing, so one true is left.
            command.NotifySuccess();
            command.NotifyComplete();
            command.Execute();
        }, [true]),
        ["throws"] = (s => s.Run(new Instant(() => throw new IOException())), [false]),
        ["throws after it completed"] = (s => s.Run(new Reusable(c =>
        {
            // The success comes before the exception, so it stands: the throw may neither turn it
            // into false nor add a second result.
            c.NotifySuccess();
            throw new IOException();
        })), [true]),
        ["runs out of time"] = (s =>
        {
            s.Run(new Manual { TimeOut = 500 });
            s.Pass(500);
            // The 500 are used up exactly, yet nothing has completed: a time-out takes effect in a
            // frame, not at the moment the clock passes it.
            Assert.Empty(s.Completions);
            s.Frames();
        }, [false]),
        ["completes while its time-out is on the way"] = (s =>
        {
            var command = s.Run(new Manual { TimeOut = 500 });
            s.Pass(500);
            // The time is up but no frame has run since, so the success still wins. The two frames
            // that follow must not add a false.
            command.NotifySuccess();
            s.Frames(2);
        }, [true]),
        ["a reusable command is not ended by the time-out of its last run"] = (s =>
        {
            var command = new Reusable { TimeOut = 500 };
            s.Run(command).NotifySuccess();
            s.Pass(300);
            s.Run(command);
            // 300 + 300 is past the limit of 500 counted from the first run, but the second run
            // has used only 300 of its own time. A limit left over from the first run would end it
            // here.
            s.Pass(300);
            s.Frames();
            command.NotifySuccess();
        }, [true, true]),
        ["a time-out already on the way does not end the next run"] = (s =>
        {
            var command = new Reusable { TimeOut = 500 };
            s.Run(command);
            s.Pass(500);
            // The first run's time-out is already due when the command succeeds and starts again,
            // so the next frame meets the second run and must leave it alone.
            command.NotifySuccess();
            s.Run(command);
            s.Frames();
            command.NotifySuccess();
        }, [true, true]),
        ["a reusable command that completed at once leaves no time-out"] = (s =>
        {
            bool late = false;
            var command = new Reusable(c =>
            {
                // The first run completes inside its own start; once late is true, the second
                // stays open until it is told to end.
                if (!late)
                    c.NotifySuccess();
            })
            { TimeOut = 500 };
            s.Run(command);
            late = true;
            // With 0 the second run has no limit of its own, so only one left behind by the first
            // run could end it while the 1000 pass.
            command.TimeOut = 0;
            s.Run(command);
            s.Pass(1000);
            s.Frames();
            command.NotifySuccess();
        }, [true, true]),
        ["a reusable command runs again after it threw"] = (s =>
        {
            bool broken = true;
            var command = new Reusable(c =>
            {
                if (broken)
                    throw new IOException();
                c.NotifySuccess();
            });
            s.Run(command);
            // The same instance must give false and then true, so a throw may not leave it in a
            // state that refuses the next start.
            broken = false;
            s.Run(command);
        }, [false, true]),
        ["a retry gets its whole time"] = (s =>
        {
            var command = s.Run(new Manual { TimeOut = 500 });
            s.Pass(400);
            command.Retry();
            // 400 + 400 would exceed the 500, but Retry starts the count anew. It also starts the
            // body a second time without recording a completion for the first attempt, hence
            // Starts of 2 and a single result.
            s.Pass(400);
            s.Frames();
            Assert.Equal(2, command.Starts);
            command.NotifySuccess();
        }, [true]),
        ["a handler that throws keeps nothing from the others"] = (s =>
        {
            var command = new Manual();
            command.AddCompleteHandler(_ => throw new IOException());
            command.AddProgressHandler(_ => throw new IOException());
            s.Run(command).NotifySuccess();
        }, [true]),
        ["a queue goes on although the completion of its children throws"] = (s =>
        {
            var child = new BadEnd();
            // The first child ends during its own start, the second later from outside. The queue
            // must get past a throwing completion in both cases to reach the Instant, whose
            // success becomes the result.
            s.Run(new QueueCommand(new BadEnd { EndsAtOnce = true }, child, new Instant()));
            child.NotifySuccess();
        }, [true]),
        ["a threaded body throws"] = (s =>
        {
            var command = s.Run(new Threaded(() => throw new IOException()));
            // No fixed number of frames is sure to be enough for a body on another thread, so
            // frames are stepped until the command is complete.
            Patience.Until(() => command.Complete, () => s.Frames());
        }, [false]),
        ["a queue takes the result of its last child"] = (s => s.Run(new QueueCommand(new Instant(success: false), new Instant())), [true]),
        ["an empty queue"] = (s => s.Run(new QueueCommand()), [false]),
        ["a queue stops at a failed child"] = (s =>
        {
            var never = new Manual();
            // Terminate makes the first failure end the queue, so the Manual behind it is not
            // started. Under the default behaviour, as in the story of the last child's result,
            // the queue would go on.
            s.Run(new QueueCommand("Strict", QueueCommand.CommandFailBehaviour.Terminate) { new Instant(success: false), never });
            Assert.Equal(0, never.Starts);
        }, [false]),
        ["a queue counts a complete child as done"] = (s =>
        {
            var done = new Instant();
            done.Execute();
            // The same complete command stands first and last. Its earlier success counts as the
            // result of the last child and outweighs the failure in the middle.
            s.Run(new QueueCommand(done, new Instant(success: false), done));
        }, [true]),
        ["a queue goes on although handlers throw"] = (s =>
        {
            var queue = new QueueCommand(new Instant(), new Instant());
            queue.AddCommandCompleteHandler(_ => throw new IOException());
            queue.AddProgressHandler(_ => throw new IOException());
            s.Run(queue);
        }, [true]),
        ["a queue runs out of time"] = (s =>
        {
            var child = new Manual();
            s.Run(new QueueCommand(child, new Manual()) { TimeOut = 100 });
            s.Pass(100);
            s.Frames();
            // The limit belongs to the queue and the child has none, so the queue must end its
            // running child along with itself.
            Assert.True(child.Complete);
        }, [false]),
        ["the child of a queue completes on another thread"] = (s =>
        {
            var child = new Manual();
            s.Run(new QueueCommand(child, new Instant()));
            Stage.Elsewhere(child.NotifySuccess);
        }, [true]),
        ["a retried queue does not listen to the child of its last run"] = (s =>
        {
            Manual old = new(), next = new();
            var queue = s.Run(new QueueCommand(old));
            queue.Add(next);
            queue.Retry();
            // The queue must be at next and still waiting for it after the old child reports. Only
            // the success of next may complete it.
            old.NotifySuccess();
            Assert.Same(next, queue.RunningCommand);
            next.NotifySuccess();
        }, [true]),
        ["a queue is filled and run again by its own completion handler"] = (s =>
        {
            var child = new Manual();
            var queue = s.Run(new QueueCommand(child));
            // This has to act on the first completion only. If it also ran for the second, it
            // would refill the queue again and the list would grow beyond true and false.
            queue.AddCompleteHandler(_ =>
            {
                queue.Add(new Instant(success: false));
                s.Run(queue);
            });
            child.NotifySuccess();
        }, [true, false]),
        ["a progress queue takes a frame for each child"] = (s =>
        {
            var queue = s.Run(new ProgressQueueCommand(new Instant(), new Instant(), new Instant()));
            // Each child ends at once, but the queue takes only one per frame: after two frames
            // the third is still to come.
            s.Frames(2);
            Assert.Empty(s.Completions);
            s.Frames();
        }, [true]),
        ["a progress queue is terminated and run again before its next frame"] = (s =>
        {
            var queue = new ProgressQueueCommand(new Instant(), new Manual());
            s.Run(queue);
            queue.Terminate();
            var child = new Manual();
            queue.Add(child);
            s.Run(queue);
            s.Frames(3);
            // One start, and the child still running, show that a step left over from the
            // terminated run neither started it twice nor went past it, and that the old Manual is
            // gone from the queue.
            Assert.Equal((1, child), (child.Starts, queue.RunningCommand));
            child.NotifySuccess();
            s.Frames();
        }, [false, true]),
        ["a progress queue refilled without a start stays still"] = (s =>
        {
            var queue = new ProgressQueueCommand(new Instant());
            s.Run(queue);
            queue.Terminate();
            bool hasStarted = false;
            queue.Add(new Instant(() => hasStarted = true));
            s.Frames(3);
            Assert.False(hasStarted);
        }, [false]),
        ["a progress queue whose shares reach 100 early still runs its last child"] = (s =>
        {
            bool last = false;
            var queue = new ProgressQueueCommand("Root");
            // The first share alone exceeds 100 and the second is ZERO, so the queue has to end by
            // running out of children, not by the sum of their shares.
            queue.AddProgress(new Instant(), new ProgressSettings(110, false));
            queue.AddProgress(new Instant(() => last = true), ProgressSettings.ZERO);
            s.Run(queue);
            s.Frames(3);
            Assert.True(last);
        }, [true]),
        ["a box waits for all children"] = (s =>
        {
            var done = new Instant();
            done.Execute();
            var late = new Manual();
            s.Run(new BoxCommand(done, new Instant(() => throw new IOException()), late));
            Assert.Empty(s.Completions);
            // One child was complete beforehand, one has thrown and this one succeeds. The box
            // ends only now, and the single failure makes its result false.
            late.NotifySuccess();
        }, [false]),
        ["an empty box"] = (s => s.Run(new BoxCommand()), [false]),
        ["a terminated box does not complete again with its children"] = (s =>
        {
            var child = new Manual();
            s.Run(new BoxCommand(child)).Terminate();
            child.NotifySuccess();
        }, [false]),
        ["a box started anew does not count the children of its last run"] = (s =>
        {
            Manual first = new(), second = new();
            var box = s.Run(new BoxCommand(first, second));
            first.NotifySuccess();
            box.Retry();
            // This success arrives after the restart. It may neither add a completion nor turn the
            // one false into true.
            second.NotifySuccess();
        }, [false]),
    };

    /// <summary>
    /// Only names are passed as test data, because xUnit can show and select strings as separate
    /// cases, which it cannot do with delegates. A new entry in Stories becomes a test by itself.
    /// </summary>
    public static TheoryData<string> StoryNames => [.. Stories.Keys];

    [Theory]
    [MemberData(nameof(StoryNames))]
    public void Completes_exactly_once(string story)
    {
        var (play, completions) = Stories[story];
        play(_stage);
        // The longest time-out in the stories is 500, so any that was left behind comes due here,
        // and the frames after it let it take effect.
        _stage.Pass(10_000);
        _stage.Frames(5);
        Assert.Equal(completions, _stage.Completions);
    }

    /// <summary>
    /// If each completion started the next child by a nested call, 100,000 children would overflow
    /// the stack and end the whole test process.
    /// </summary>
    [Fact]
    public void Many_children_that_complete_at_once_need_little_stack()
    {
        var queue = new QueueCommand();
        for (int i = 0; i < 100_000; i++)
            queue.Add(new Instant { MuteVerboseLog = true });
        _stage.Run(queue);
        Assert.Equal([true], _stage.Completions);
    }

    /// <summary>
    /// The first two children have shares of 30 and 2.5. The two without settings split the
    /// remaining 67.5 into 33.75 each, so the bar goes from 32.5 to 66.25 and then to 100.
    /// </summary>
    [Fact]
    public void A_progress_queue_moves_the_bar_by_the_shares_of_its_children()
    {
        Manual listened = new(), fake = new(), rest = new();
        var queue = new ProgressQueueCommand("Bar");
        queue.AddProgress(listened, new ProgressSettings(30, isFake: false));
        queue.AddProgress(fake, new ProgressSettings(2.5f, isFake: true, fakeTime: 100));
        queue.AddProgress(rest);
        queue.AddProgress(new Instant());
        var seen = new List<float>();
        queue.AddProgressHandler(evt => seen.Add(evt.Progress));

        _stage.Run(queue);
        listened.Report(50);
        // A child's report is capped at 100 percent: the bar stops at the share of 30 and does not
        // go on to 45.
        listened.Report(150);
        listened.NotifySuccess();
        _stage.Frames(2);
        // Each wait of 100, equal to fakeTime, moves the bar by one: 31, 32, then 32.5, where the
        // share of 2.5 is used up. The last two waits add nothing.
        for (int i = 0; i < 5; i++)
        {
            _stage.Pass(100);
            _stage.Frames();
        }
        fake.NotifySuccess();
        _stage.Frames(2);
        rest.NotifySuccess();
        _stage.Frames(3);

        // Distinct drops repeats, so the test fixes the values and their order but not how often
        // each is reported.
        Assert.Equal([0, 15, 30, 31, 32, 32.5f, 66.25f, 100], seen.Distinct());
    }

    [Fact]
    public void A_box_reports_the_average_of_the_children_that_report()
    {
        Manual first = new(), second = new();
        var reusable = new Reusable();
        var box = new BoxCommand(first, second, reusable);
        float progress = -1;
        box.AddProgressHandler(evt => progress = evt.Progress);

        _stage.Run(box);
        first.Report(20);
        second.Report(60);
        // (20 + 60) / 2 = 40. The third child has reported nothing and is left out; counting it as
        // 0 would give about 26.7.
        Assert.Equal(40, progress);
        reusable.NotifySuccess();
        Assert.Equal(40, progress);
        first.NotifySuccess();
        // A child that reports counts as 100 once it is complete: (100 + 60) / 2 = 80.
        Assert.Equal(80, progress);
    }

    [Fact]
    public void Commands_tell_their_state_in_logs()
    {
        Assert.Equal("{Instant !Success !Complete !Executing 0}", new Instant().ToString());
        Assert.Equal("{Reusable}", new Reusable().ToString());
        _stage.Run(new Manual { TimeOut = 10 });
        // The list is static and may name other commands too, so only its end is compared.
        Assert.EndsWith("Manual}", AbstractCommand.RunningCommandsNames());
        _stage.Pass(10);
        _stage.Frames();
        _stage.Run(new Instant(() => throw new IOException("no disk")));
        // This looks for an entry equal to the whole text. The next check takes a predicate
        // because it knows only a part of its entry.
        Assert.Contains("Manual: Execution time has expired", _stage.Reported);
        Assert.Contains(_stage.Reported, text => text.Contains("Command execute exception:no disk\ninfo=Instant"));
    }

    [Fact]
    public void Running_commands_are_kept_by_key()
    {
        var running = new CommandsDictionary<Manual>();
        Manual first = new(), second = new();
        running.Add("a", first);
        running.Add("a", second);
        running.Add("", first);
        running.Add("b", null);
        Assert.Same(second, running.Get("a"));
        Assert.Null(running.Get("b"));
        // The key now belongs to second, so releasing it on behalf of first must change nothing.
        // The factory in the next line throws to prove that it is not called while the key is
        // taken.
        running.Release("a", first);
        Assert.Same(second, running.GetOrAdd("a", static () => throw new InvalidOperationException("It runs already")));
        running.Release("a", second);
        Assert.Same(first, running.GetOrAdd("a", () => first));
        running.Remove("a");
        Assert.False(running.Contains("a"));
        // As many reports as there are odd calls of Add above: a key in use, an empty key and a
        // null command.
        Assert.Equal(3, _stage.Reported.Count);
    }
}
