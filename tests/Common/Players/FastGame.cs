using System.Numerics;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Time.Testing;
using Mirel.App;
using Mirel.Travel;

namespace Common;

/// <summary>The whole game, as fast as it goes: its time passes with its frames.</summary>
public sealed class FastGame : IDisposable
{
    private const float Frame = 1 / 60f;
    private const int FramesForPicture = 20;

    private readonly FakeTimeProvider _clock = new(DateTimeOffset.UtcNow);
    private readonly Game _game = new();
    private readonly ServiceProvider _services;
    private readonly bool _hasWindow;

    /// <param name="hasWindow">Only then can pictures be taken.</param>
    public FastGame(bool hasWindow = false)
    {
        _hasWindow = hasWindow;
        Time.Clock = _clock;
        if (hasWindow)
            _game.OpenWindow("Mirel", 1280, 720);
        Screen.Resize(1280, 720);
        EngineLog.Written += Hear;
        _services = Boot.Start();
    }

    /// <summary>Comes with what the game reports as a fault.</summary>
    public event Action<string>? Failed;

    /// <summary>What other threads do, such as loading, needs real time. Where a place loads it gets some in any case.</summary>
    public bool IsWaitingForOthers { get; set; }

    public bool HasQuit => _game.HasQuit;

    public void Dispose()
    {
        _game.Dispose();
        EngineLog.Written -= Hear;
        _services.Dispose();
    }

    public void Step(int frames = 1)
    {
        for (; frames > 0; frames--)
        {
            _clock.Advance(TimeSpan.FromSeconds(Frame));
            _game.Step(Frame, hasPicture: _hasWindow && Time.Frame % FramesForPicture == 0);
            if (!GameState.IsReady || ObjectScene.IsSceneLoading || IsWaitingForOthers)
                Thread.Sleep(1);
        }
    }

    /// <summary>What a finger there would press.</summary>
    public string? FindTarget(Vector2 place) => Touches.FindHandler<ITouchClick>(_game.Touches.Find(place).Target)?.Path;

    public void Drag(Vector2 from, Vector2 to)
    {
        Input.Press(from);
        Step();
        if (from != to)
            Input.Move(to);
        Step();
        Input.Release(to);
    }

    private void Hear(LogEntry entry)
    {
        if (entry.IsFault)
            Failed?.Invoke(entry.Text.Split('\n')[0]);
    }
}
