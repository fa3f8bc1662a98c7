using Kernova.Commands;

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

/// <summary>A service was used before the start-up step that makes it ready.</summary>
public sealed class InitializationException(string message) : Exception(message);
