using Kernova.Logger;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Time.Testing;
using UI.Setup.Error;

namespace Common;

/// <summary>The game's own interface without a window. Its neighbours are this object. Time passes only with <see cref="Step"/>.</summary>
internal sealed class InterfaceUnderTest : IGameCourse, IWorldInteraction, IDisposable
{
    private readonly Game _game = new();
    private readonly FakeTimeProvider _clock = new(DateTimeOffset.UtcNow);
    private readonly ServiceProvider _services;

    public InterfaceUnderTest()
    {
        Time.Clock = _clock;
        Screen.Resize(960, 640);
        EngineLog.Written += Hear;
        InterfaceNeighbours.Reset();
        (InterfaceNeighbours.Course, InterfaceNeighbours.World) = (this, this);
        WindowOpen.AddListener(HearWindow);
        _services = GameServices.Start();
        Kernova.Localizations.Localization.Instance.SetLanguage("English");
        GameInterface.Start();
        Step();
    }

    public event Action<string>? StartLoad;

    public event Action? Ready;

    public List<string> Faults { get; } = [];

    public List<string> Opened { get; } = [];

    public bool IsSceneLoading { get; private set; }

    public bool IsTellingStory { get; set; }

    public bool IsSceneOwed { get; set; }

    /// <summary>A scene that nobody has looked at yet.</summary>
    public bool IsStoryDue { get; set; }

    public bool IsPointing { get; set; }

    public bool IsWorldInteractionEnabled { get; set; } = true;

    private static EventSignal WindowOpen => SignalsContext.GetEventSignalByEvent(nameof(EventEnum.WindowOpen));

    public static InterfaceController Windows => InterfaceController.Instance;

    void IGameCourse.LetStoryGoFirst()
    {
        IsTellingStory |= IsStoryDue;
        IsStoryDue = false;
    }

    public void Dispose()
    {
        EngineLog.Written -= Hear;
        WindowOpen.RemoveListener(HearWindow);
        _services.Dispose();
        (Log.Instance, Kernova.BugTracking.BugTrack.Instance) = (null!, null!);
        _game.Dispose();
        InterfaceNeighbours.Reset();
    }

    public void Load(bool isLoading)
    {
        IsSceneLoading = isLoading;
        if (isLoading)
            StartLoad?.Invoke("somewhere");
        else
            Ready?.Invoke();
    }

    public void Step(float seconds = 0.02f, int times = 1)
    {
        for (int i = 0; i < times; i++)
        {
            _clock.Advance(TimeSpan.FromSeconds(seconds));
            _game.Step(seconds);
        }
    }

    /// <summary>Lets windows finish their animation.</summary>
    public void Wait() => Step(0.05f, times: 10);

    /// <summary>Presses a button of the window on top.</summary>
    public void Press(string name)
    {
        var top = Windows.InterfaceCamera!.Owner.Parent!;
        var found = top.GetAllInChildren<Button>().FindLast(button => button.Owner.Path.Contains($"/{name}", StringComparison.Ordinal));
        Assert.True(found is not null, $"There is no button {name}");
        found.Press();
    }

    /// <summary>Another window lies over the one on top for a while.</summary>
    public void CoverWindow(int tenthsOfSecond)
    {
        Windows.ShowWindow(NotEnoughCrystals.Create(null));
        Step(0.1f, tenthsOfSecond);
        Windows.CloseWindow<NotEnoughCrystals>();
    }

    private void HearWindow(string evt, string? setupKey, string? location, int value) => Opened.Add(setupKey!);

    private void Hear(LogEntry entry)
    {
        if (entry.IsFault())
            Faults.Add(entry.Text);
    }
}
