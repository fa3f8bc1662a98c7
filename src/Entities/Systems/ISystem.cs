namespace Entities;

/// <summary>A piece of the rules. What it does when is said by the other interfaces here.</summary>
public interface ISystem;

/// <summary>Runs once at the start.</summary>
public interface IInitializeSystem : ISystem
{
    void Initialize();
}

/// <summary>Runs in every tick.</summary>
public interface IExecuteSystem : ISystem
{
    void Execute();
}

/// <summary>Runs in every tick after all execute systems.</summary>
public interface ICleanupSystem : ISystem
{
    void Cleanup();
}

/// <summary>Runs once at the end.</summary>
public interface ITearDownSystem : ISystem
{
    void TearDown();
}

/// <summary>Runs in those ticks for which it has collected entities.</summary>
public interface IReactiveSystem : IExecuteSystem
{
    void Activate();

    /// <summary>Stops collecting.</summary>
    void Deactivate();

    /// <summary>Forgets what was collected so far.</summary>
    void Clear();
}
