namespace Entities;

/// <summary>Systems that run as one, in the order in which they were added.</summary>
public class Feature(string name) : IInitializeSystem, IExecuteSystem, ICleanupSystem, ITearDownSystem
{
    private readonly List<ISystem> systems = [];
    private readonly List<IInitializeSystem> initializeSystems = [];
    private readonly List<IExecuteSystem> executeSystems = [];
    private readonly List<ICleanupSystem> cleanupSystems = [];
    private readonly List<ITearDownSystem> tearDownSystems = [];

    public string Name { get; } = name;

    public IReadOnlyList<ISystem> Systems => systems;

    public Feature Add(ISystem system)
    {
        systems.Add(system);
        if (system is IInitializeSystem initialize)
            initializeSystems.Add(initialize);
        if (system is IExecuteSystem execute)
            executeSystems.Add(execute);
        if (system is ICleanupSystem cleanup)
            cleanupSystems.Add(cleanup);
        if (system is ITearDownSystem tearDown)
            tearDownSystems.Add(tearDown);
        return this;
    }

    public void Initialize()
    {
        foreach (var system in initializeSystems)
            system.Initialize();
    }

    public void Execute()
    {
        foreach (var system in executeSystems)
            system.Execute();
    }

    public void Cleanup()
    {
        foreach (var system in cleanupSystems)
            system.Cleanup();
    }

    public void TearDown()
    {
        foreach (var system in tearDownSystems)
            system.TearDown();
    }

    public void ActivateReactiveSystems() => ForEachReactiveSystem(static system => system.Activate());

    public void DeactivateReactiveSystems() => ForEachReactiveSystem(static system => system.Deactivate());

    public void ClearReactiveSystems() => ForEachReactiveSystem(static system => system.Clear());

    private void ForEachReactiveSystem(Action<IReactiveSystem> action)
    {
        foreach (var system in executeSystems)
        {
            if (system is IReactiveSystem reactive)
                action(reactive);
            else if (system is Feature feature)
                feature.ForEachReactiveSystem(action);
        }
    }
}
