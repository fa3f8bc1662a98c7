namespace Kernova.Commands;

/// <summary>Works on a pool thread and completes on the main thread.</summary>
public abstract class AbstractThreadedCommand : AbstractCommand
{
    private TimeMeter _timeMeter = null!;

    /// <summary>The work. It sets <c>Success</c> itself, and must not touch game state or engine objects.</summary>
    protected abstract void ThreadFunction();

    protected override void ExecInternal()
    {
        _timeMeter = new TimeMeter("");
        ThreadPool.QueueUserWorkItem(Run, RunNumber, preferLocal: false);
    }

    private void Run(int run)
    {
        try
        {
            ThreadFunction();
        }
        catch (Exception e)
        {
            Log.WarningThreadSafe("ThreadedCommand: Exception in ThreadFunction", e);
        }
        Loom.QueueOnMainThread(() =>
        {
            if (run != RunNumber)
                return;
            _timeMeter.logTime(ToString());
            TerminateSafe();
        });
    }
}
