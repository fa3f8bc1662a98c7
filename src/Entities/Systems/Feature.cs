/*
 * Runs a tree of systems phase by phase: Add sorts each system by the interfaces it implements,
 * and each phase method walks its own list in order of adding. A feature has all four phases
 * itself, so a nested one runs its children at its own place: with A, a feature of B and C, then
 * D, Execute goes A, B, C, D.
 */
namespace Entities;

/// <summary>Systems that run as one, in the order in which they were added.</summary>
public class Feature(string name) : IInitializeSystem, IExecuteSystem, ICleanupSystem, ITearDownSystem
{
    private readonly List<ISystem> _systems = [];
    private readonly List<IInitializeSystem> _initializeSystems = [];
    private readonly List<IExecuteSystem> _executeSystems = [];
    private readonly List<ICleanupSystem> _cleanupSystems = [];
    private readonly List<ITearDownSystem> _tearDownSystems = [];

    public string Name { get; } = name;

    public IReadOnlyList<ISystem> Systems => _systems;

    /// <summary>
    /// The tests are independent, so one system can enter several lists; adding it twice makes it
    /// run twice. A system that adds another of the running phase to this feature makes the running
    /// foreach throw.
    /// </summary>
    public Feature Add(ISystem system)
    {
        _systems.Add(system);
        if (system is IInitializeSystem initialize)
            _initializeSystems.Add(initialize);
        if (system is IExecuteSystem execute)
            _executeSystems.Add(execute);
        if (system is ICleanupSystem cleanup)
            _cleanupSystems.Add(cleanup);
        if (system is ITearDownSystem tearDown)
            _tearDownSystems.Add(tearDown);
        return this;
    }

    public void Initialize()
    {
        foreach (var system in _initializeSystems)
            system.Initialize();
    }

    public void Execute()
    {
        foreach (var system in _executeSystems)
            system.Execute();
    }

    public void Cleanup()
    {
        foreach (var system in _cleanupSystems)
            system.Cleanup();
    }

    /// <summary>
    /// Goes in order of adding, not in reverse; an exception keeps the later systems from being
    /// torn down.
    /// </summary>
    public void TearDown()
    {
        foreach (var system in _tearDownSystems)
            system.TearDown();
    }

    public void ActivateReactiveSystems() => ForEachReactiveSystem(static system => system.Activate());

    public void DeactivateReactiveSystems() => ForEachReactiveSystem(static system => system.Deactivate());

    public void ClearReactiveSystems() => ForEachReactiveSystem(static system => system.Clear());

    /// <summary>
    /// Searches only the execute list, which holds nested features too, so the recursion reaches
    /// reactive systems at any depth.
    /// </summary>
    private void ForEachReactiveSystem(Action<IReactiveSystem> action)
    {
        foreach (var system in _executeSystems)
        {
            if (system is IReactiveSystem reactive)
                action(reactive);
            else if (system is Feature feature)
                feature.ForEachReactiveSystem(action);
        }
    }
}
