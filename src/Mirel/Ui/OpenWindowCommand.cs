using Kernova.UI.Setup;

namespace GameCommands.GUI;

/// <summary>Opens a window from a queue of commands. The queue goes on while the window is open.</summary>
public sealed class OpenWindowCommand(AbstractSetup windowSetup) : AbstractCommand
{
    protected override void ExecInternal()
    {
        InterfaceController.Instance.ShowWindow(windowSetup);
        NotifySuccess();
    }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("window", windowSetup, flags) ?? "";
}
