/*
 * Checks the order in which UIWindowStack shows, hides and destroys windows. Fake windows write
 * each of these calls to one shared list: "a+" for shown, "a-" for hidden, "ax" for destroyed.
 * Seen returns the list as one string and empties it, so an assertion covers only what happened
 * since the last reading. InterfaceUnderTest provides the time scale and the world interaction
 * that the stack switches off while windows are open.
 */
namespace Mirel.Tests.Ui;

public sealed class WindowStackTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();
    private readonly UIWindowStack _stack = new();
    private readonly List<string> _seen = [];

    public void Dispose() => _interface.Dispose();

    [Fact]
    public void Only_the_top_window_shows_and_the_world_waits_for_all_of_them()
    {
        var (a, b, c) = (Make("a"), Make("b"), Make("c"));
        _stack.AddWindow(a);
        _stack.AddWindow(b);
        Assert.Equal(("a+ a- b+", 0, false), (Seen(), Engine.Time.Scale, _interface.IsWorldInteractionEnabled));
        _stack.AddWindow(c);
        _stack.RemoveWindow(b);
        // b was already hidden when c covered it, so removing it from the middle only destroys it
        // and leaves c showing.
        Assert.Equal("b- c+ bx", Seen());
        _stack.RemoveWindow(c);
        Assert.Equal("c- cx a+", Seen());
        _stack.PauseWindows(true);
        _stack.PauseWindows(false);
        // Pausing hides the top window and brings it back, but time stays stopped, since the
        // window is still open.
        Assert.Equal(("a- a+", 0), (Seen(), Engine.Time.Scale));
        _stack.RemoveWindow(a);
        Assert.Equal(("a- ax", 1, true), (Seen(), Engine.Time.Scale, _interface.IsWorldInteractionEnabled));
    }

    [Fact]
    public void A_late_farewell_of_a_dead_window_closes_no_other()
    {
        var (a, b) = (Make("a"), Make("b"));
        _stack.AddWindow(a);
        _stack.AddWindow(b);
        // The window dies without the stack being told. Removing it afterwards must neither hide
        // nor destroy it again, only bring back a.
        b.IsDestroyed = true;
        _ = Seen();
        _stack.RemoveWindow(b);
        Assert.Equal(("a+", a), (Seen(), _stack.GetTopActiveWindow()));
    }

    [Fact]
    public void Windows_opened_by_a_window_follow_it_unless_they_are_closed_before()
    {
        var (a, b, c) = (Make("a"), Make("b"), Make("c"));
        // Runs inside AddWindow(a). The handler clears itself first, or showing a once more would
        // open the others again. b is closed before its turn, so it is destroyed without ever
        // being shown.
        a.Shown = () =>
        {
            a.Shown = null;
            _stack.AddWindow(b);
            _stack.AddWindow(c);
            _stack.RemoveWindow(b);
        };
        _stack.AddWindow(a);
        Assert.Equal("a+ bx a- c+", Seen());
    }

    [Fact]
    public void Closed_windows_are_kept_up_to_a_limit_and_open_ones_never_thrown_away()
    {
        var windows = Enumerable.Range(0, 12).Select(i => Make($"{i}", isReusable: true)).ToList();
        foreach (var window in windows)
        {
            _stack.AddWindow(window);
            _stack.RemoveWindow(window);
        }
        // Opening 11 pushes the kept 10 out, while 11 itself is open and stays.
        Assert.EndsWith("10+ 10- 11+ 10x 11-", Seen());
        _stack.AddWindow(windows[11]);
        // Window 11 was closed but kept, so it can be shown again.
        Assert.Equal("11+", Seen());
    }

    [Fact]
    public void Windows_that_open_others_on_their_way_do_so_once()
    {
        var (a, b, c) = (Make("a"), Make("b"), Make("c"));
        a.Shown = () =>
        {
            a.Shown = null;
            _stack.AddWindow(b);
            // The second request for the same window must not show it twice.
            _stack.AddWindow(b);
        };
        _stack.AddWindow(a);
        Assert.Equal("a+ a- b+", Seen());
        b.Destroyed = () => _stack.AddWindow(c);
        _stack.RemoveWindow(b);
        // c is opened while b is being destroyed and follows it directly. a is not shown in
        // between but gets OnHide a second time, so a window must bear two in a row.
        Assert.Equal("b- bx a- c+", Seen());
        _stack.RemoveWindow(c);
        _stack.RemoveWindow(a);
        Assert.Equal((false, 1), (_stack.HasAnyWindows, Engine.Time.Scale));
    }

    private Window Make(string name, bool isReusable = false) => new(name, _seen) { IsReusable = isReusable };

    /// <summary>
    /// Reading empties the list, so call it once for each assertion.
    /// </summary>
    private string Seen()
    {
        string seen = string.Join(' ', _seen);
        _seen.Clear();
        return seen;
    }

    /// <summary>
    /// Records its calls and lets a test act from inside them. The entry is written before the
    /// handler runs, so whatever the handler causes comes later in the list.
    /// </summary>
    private sealed class Window(string name, List<string> seen) : IBaseWindow
    {
        public Action? Shown;
        public Action? Destroyed;

        public bool IsAvailable => true;

        public bool IsReusable { get; init; }

        public bool IsSelfAttachable => false;

        public bool IsClosedOnLoadingScene { get; set; }

        public string KeyName => name;

        public bool IsDestroyed { get; set; }

        public void OnShow()
        {
            seen.Add(name + "+");
            Shown?.Invoke();
        }

        public void OnHide() => seen.Add(name + "-");

        public void Show() { }

        public void Close() { }

        public void CompleteClosing() { }

        public void OnCloseButtonPressed() { }

        public void OnBackButtonPressed() { }

        public void Destroy()
        {
            // Set before the handler, so a stack called from there already sees this window as
            // destroyed.
            IsDestroyed = true;
            seen.Add(name + "x");
            Destroyed?.Invoke();
        }
    }
}
