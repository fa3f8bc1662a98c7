namespace Kernova.Commands;

public static class CommandExtensions
{
    /// <summary>Calls exactly once when the command completes. One that already is complete counts as done.</summary>
    public static void ExecuteThen(this ICommand command, Action<ICommand> whenComplete)
    {
        int calls = 0;
        command.AddCompleteHandler(Once);
        if (command.Complete)
            Once(command);
        else
            command.Execute();

        void Once(ICommand completed)
        {
            if (Interlocked.Exchange(ref calls, 1) == 0)
                whenComplete(completed);
        }
    }
}
