using System.Numerics;

namespace EngineTests;

public sealed class LifecycleTests : IDisposable
{
    private static readonly List<string> Lines = [];

    private readonly Game _game = new();

    public LifecycleTests() => Lines.Clear();

    public void Dispose() => _game.Dispose();

    private class Chronicle : Component
    {
        [Authored] public Chronicle? Other;

        public Action? InFrame { get; set; }

        protected void Note(string moment) => Lines.Add($"{Owner.Name} {moment}");

        protected override void OnCreated() => Note("created");
        protected override void OnEnabled() => Note("enabled");
        protected override void OnStart() => Note("start");
        protected override void OnLateFrame() => Note("late");
        protected override void OnDisabled() => Note("disabled");
        protected override void OnDestroyed() => Note("destroyed");
        protected override void OnQuit() => Note("quit");

        protected override void OnFrame()
        {
            Note("frame");
            InFrame?.Invoke();
        }

        private void Greet(string whom) => Note($"greets {whom}");
    }

    [RunOrder(-1)]
    private sealed class EarlyChronicle : Chronicle;

    private static string Told()
    {
        string told = string.Join(", ", Lines);
        Lines.Clear();
        return told;
    }

    [Fact]
    public void What_a_game_has_begun_reports_to_that_game_or_to_nobody()
    {
        using var isOver = new ManualResetEventSlim();
        var late = new Thread(() =>
        {
            isOver.Wait();
            MainThread.Post(static () => Lines.Add("late"));
        });
        late.Start();
        using var next = new Game();
        isOver.Set();
        late.Join();
        var own = new Thread(static () => MainThread.Post(static () => Lines.Add("own")));
        own.Start();
        own.Join();
        next.Step();
        Assert.Equal("own", Told());
    }

    [Fact]
    public void Moments_come_in_order()
    {
        var a = new SceneObject("a");
        a.Add<Chronicle>();
        Assert.Equal("a created, a enabled", Told());
        _game.Step();
        Assert.Equal("a start, a frame, a late", Told());

        var early = new SceneObject("early").Add<EarlyChronicle>();
        Told();
        _game.Step();
        Assert.Equal("early start, early frame, a frame, early late, a late", Told());

        early.Enabled = false;
        early.Enabled = true;
        early.Enabled = false;
        _game.Step();
        Assert.Equal("early disabled, early enabled, early disabled, a frame, a late", Told());

        var diary = a.Get<Chronicle>()!;
        a.Destroy();
        Assert.True(diary.IsDestroyed);
        Assert.False(diary.IsAlive());
        Assert.Null(_game.Scenes.Find("a"));
        Assert.Equal("", Told());
        _game.Step();
        Assert.Equal("a disabled, a destroyed", Told());
        _game.Quit();
        Assert.Equal("", Told());
    }

    [Fact]
    public void What_is_activated_in_mid_frame_starts_and_gets_the_late_step()
    {
        var hidden = new SceneObject("b") { Active = false };
        hidden.Add<Chronicle>();
        new SceneObject("a").Add<Chronicle>().InFrame = () => hidden.Active = true;
        Assert.Equal("a created, a enabled", Told());
        _game.Step();
        Assert.Equal("a start, a frame, b created, b enabled, b start, b late, a late", Told());
    }

    [Fact]
    public void A_fault_ends_neither_the_frame_nor_the_others()
    {
        var errors = new List<LogEntry>();
        void Hear(LogEntry entry) => errors.Add(entry);
        EngineLog.WrittenOnMain += Hear;
        new SceneObject("a").Add<Chronicle>().InFrame = () => throw new InvalidOperationException("no");
        new SceneObject("b").Add<Chronicle>();
        Told();
        _game.Step();
        EngineLog.WrittenOnMain -= Hear;
        Assert.Equal("a start, b start, a frame, b frame, a late, b late", Told());
        Assert.Equal((LogKind.Exception, "InvalidOperationException: no"), (Assert.Single(errors).Kind, errors[0].Text));
    }

    [Fact]
    public void Messages_reach_methods_by_name()
    {
        var a = new SceneObject("a");
        a.Add<EarlyChronicle>();
        a.Add<Chronicle>();
        Told();
        a.Send("Greet", "you");
        a.Send("Nobody");
        Assert.Equal("a greets you, a greets you", Told());
    }

    [Fact]
    public void Routines_wait_and_end_with_their_object()
    {
        var component = new SceneObject("a").Add<Chronicle>();
        component.Enabled = false;
        var steps = new List<string>();
        bool ended = false;
        IEnumerator<Wait> Work()
        {
            try
            {
                steps.Add("first");
                yield return Wait.NextFrame;
                steps.Add($"frame {Time.Frame}");
                yield return Wait.Seconds(0.5f);
                steps.Add($"time {Time.Now:F1}");
                yield return Wait.EndOfFrame;
                steps.Add($"end {Time.Frame}");
                yield return component.StartRoutine(Inner());
                steps.Add("over");
                yield return Wait.Until(() => false);
            }
            finally
            {
                ended = true;
            }
        }

        IEnumerator<Wait> Inner()
        {
            yield return Wait.RealSeconds(0.2f);
            steps.Add($"real {Time.RealNow:F1}");
        }

        _game.Step(0.1f);
        component.StartRoutine(Work());
        Assert.Equal("first", Assert.Single(steps));
        for (int i = 0; i < 7; i++)
            _game.Step(0.1f);
        Assert.Equal(["first", "frame 2", "time 0.7", "end 7"], steps);
        Time.Scale = 0;
        for (int i = 0; i < 4; i++)
            _game.Step(0.1f);
        Assert.Equal(["real 0.9", "over"], steps[4..]);
        Assert.False(ended);
        component.Owner.Active = false;
        Assert.True(ended);
        Assert.True(component.StartRoutine(Work()).IsDone);
        Assert.Equal(6, steps.Count);
    }

    [Fact]
    public void Moving_to_another_parent_keeps_what_is_asked_for()
    {
        var parent = new SceneObject("p") { LocalPosition = new Vector3(10, 0, 0), LocalAngle = 90, LocalScale = new Vector3(2) };
        var child = new SceneObject("c") { LocalPosition = new Vector3(1, 2, 0) };
        child.SetParent(parent, keepWorld: true);
        AssertNear(new Vector3(1, 2, 0), child.Position);
        AssertNear(new Vector3(1, 4.5f, 0), child.LocalPosition);
        child.SetParent(null);
        AssertNear(new Vector3(1, 4.5f, 0), child.Position);
        parent.SetParent(child);
        child.SetParent(parent);
        Assert.Null(child.Parent);
    }

    [Fact]
    public void Scenes_come_and_go_whole()
    {
        using var package = new ClosingPackage(TestPackage.Of(("scenes/home.xml", """
            <Scene>
              <Chronicle name="a" other="#b"/>
              <Chronicle name="b" id="b"/>
            </Scene>
            """)));
        string notice = "";
        var load = _game.Scenes.Load("Home", s => notice = $"{s!.Name}: {Told()}");
        Assert.Equal("", notice);
        _game.Step();
        _game.Step();
        Assert.Equal("Home: a created, a enabled, b created, b enabled", notice);
        Assert.Same(_game.Scenes.Find("b")!.Get<Chronicle>(), _game.Scenes.Find("a")!.Get<Chronicle>()!.Other);

        _game.Scenes.Keep(_game.Scenes.Find("b")!);
        Told();
        _game.Scenes.Unload(load.Scene!, _ => notice = Told());
        Assert.Null(_game.Scenes.Find("a"));
        _game.Step();
        Assert.Contains("a destroyed", notice);
        Assert.NotNull(_game.Scenes.Find("b"));

        var missing = _game.Scenes.Load("nowhere");
        _game.Step();
        Assert.True(missing is { IsDone: true, Scene: null });
    }

    private sealed record ClosingPackage(AssetPackage Package) : IDisposable
    {
        public void Dispose() => Package.Close(withAssets: true);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) => Assert.True((expected - actual).Length() < 0.001f, $"{actual}");
}
