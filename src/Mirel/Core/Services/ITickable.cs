using Engine;
using Kernova.Utils;

namespace Kernova.Services;

/// <summary>A service registered as this one is called once a frame.</summary>
public interface ITickable
{
    void Tick();
}

internal sealed class TickList : MBSingleton<TickList>
{
    private readonly List<Action> _ticks = [];

    public void AddRange(IEnumerable<ITickable> tickables) => _ticks.AddRange(tickables.Select<ITickable, Action>(static t => t.Tick));

    protected override void OnFrame()
    {
        foreach (var tick in _ticks)
            EngineLog.Guard(tick);
    }
}
