namespace Kernova.Commands;

/// <summary>
/// Work that takes its time. It is started once and completes exactly once, successfully or not; a failure never
/// travels as an exception. Handlers are called at most once; those added after completion never.
/// </summary>
public interface ICommand
{
    bool Success { get; }

    bool Complete { get; }

    bool Executing { get; }

    void AddCompleteHandler(Action<ICommand> completeHandler);

    void Execute();

    void Terminate();
}

public interface IProgressCommand : ICommand
{
    void AddProgressHandler(Action<ProgressEvent> progressHandler);
}
