namespace Kernova.Services;

/// <summary>A service registered as this one is called once a frame.</summary>
public interface ITickable
{
    void Tick();
}

internal sealed class TickList : MBSingleton<TickList>
{
    private readonly List<ITickable> _tickables = [];

    public void AddRange(IEnumerable<ITickable> tickables) => _tickables.AddRange(tickables);

    protected override void OnFrame()
    {
        foreach (var tickable in _tickables)
            EngineLog.Guard(tickable, static t => t.Tick());
    }
}
