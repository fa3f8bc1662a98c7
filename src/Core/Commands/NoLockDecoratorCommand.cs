namespace Initialization;

/// <summary>Starts a command without waiting for it, so that a queue moves on while it runs.</summary>
public sealed class NoLockDecoratorCommand(ICommand? cmd) : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        cmd?.Execute();
        NotifySuccess();
    }
}

/// <summary>Waits for a command, but only for a time: then a queue moves on while it runs.</summary>
public sealed class PatientDecoratorCommand : AbstractProgressCommand
{
    private readonly IProgressCommand _command;

    public PatientDecoratorCommand(IProgressCommand command, uint milliseconds) => (_command, TimeOut) = (command, milliseconds);

    protected override void ExecInternal()
    {
        _command.AddProgressHandler(evt =>
        {
            if (Executing)
                OnProgress(evt);
        });
        RunThen(_command, _ =>
        {
            Success = _command.Success;
            NotifyComplete();
        });
    }
}

/// <summary>A service was used before the start-up step that makes it ready.</summary>
public sealed class InitializationException(string message) : Exception(message);
