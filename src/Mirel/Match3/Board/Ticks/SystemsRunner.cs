namespace Match3.Infrastructure.Logic;

/// <summary>Starts the board's systems, runs them tick by tick and takes them down. A fault ends one operation, never the game.</summary>
public sealed class SystemsRunner(Feature systems)
{
    private bool _isInitiated;
    private bool _isStopped;

    /// <summary>Also runs the first tick.</summary>
    public void Init()
    {
        try
        {
            systems.ClearReactiveSystems();
            systems.Initialize();
            _isInitiated = true;
        }
        catch (Exception e)
        {
            TrackToBugSnag(e, "ECS Initialization");
        }
        ExecuteSystems();
    }

    /// <summary>Whether the board stands and can be played.</summary>
    public bool IsRunning => _isInitiated && !_isStopped;

    /// <summary>One tick.</summary>
    public void ExecuteSystems()
    {
        if (!IsRunning)
            return;
        try
        {
            systems.Execute();
            systems.Cleanup();
        }
        catch (Exception e)
        {
            TrackToBugSnag(e, "ECS Execute");
        }
    }

    public void TearDown()
    {
        try
        {
            systems.ClearReactiveSystems();
            systems.DeactivateReactiveSystems();
            systems.TearDown();
            _isStopped = true;
        }
        catch (Exception e)
        {
            TrackToBugSnag(e, "ECS TearDown");
        }
    }

    private static void TrackToBugSnag(Exception exception, string phase) => BoardReports.Send(typeof(SystemsRunner), phase, exception);
}
