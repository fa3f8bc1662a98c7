using Kernova.UI;
using UI.Setup.Support;

namespace Mirel.App;

/// <summary>A place could not be opened: the player decides when to try again.</summary>
/// <param name="onSuccess">Called after the answer.</param>
public sealed class ShowSupportOnLoadCommand(Action? onSuccess) : AbstractFakeProgressCommand
{
    protected override void ExecInternal() => InterfaceController.Instance.ShowWindow(SupportOnLoad.Create(() =>
    {
        NotifySuccess();
        onSuccess?.Invoke();
    }));
}
