namespace Kernova.Commands;

public static class CommandExtensions
{
    /// <summary>Calls exactly once when the command completes. One that already is complete counts as done.</summary>
    public static void ExecuteThen<T>(this T command, Action<T> whenComplete) where T : ICommand
    {
        int calls = 0;
        command.AddCompleteHandler(Once);
        if (command.Complete)
            Once(command);
        else
            command.Execute();

        void Once(ICommand _)
        {
            if (Interlocked.Exchange(ref calls, 1) == 0)
                whenComplete(command);
        }
    }
}
