using Kernova.BugTracking;
using Kernova.Logger;
using Microsoft.Extensions.DependencyInjection;

namespace Mirel.Tests.Services;

/// <summary>One run of the whole game without a window. The next run finds the files that this one leaves.</summary>
internal sealed class RunningGame : IDisposable
{
    private readonly Game _game = new();
    private readonly ServiceProvider _services;

    public RunningGame()
    {
        EngineLog.Written += Hear;
        _services = GameServices.Start();
    }

    public List<string> Faults { get; } = [];

    public T Get<T>() where T : notnull => _services.GetRequiredService<T>();

    public void Step() => _game.Step();

    public void Dispose()
    {
        _game.Quit();
        EngineLog.Written -= Hear;
        _services.Dispose();
        (Log.Instance, BugTrack.Instance) = (null!, null!);
        _game.Dispose();
    }

    private void Hear(LogEntry entry)
    {
        if (entry.IsFault())
            Faults.Add(entry.Text);
    }
}
