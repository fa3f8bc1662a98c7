using UI.Setup;
using UI.Setup.Error;

namespace Mirel.Services;

/// <summary>A window with what a service answers. Whoever has opened another one meanwhile is left alone.</summary>
internal sealed class AnswerWindow
{
    private int _openedBefore;
    private bool _isAsking;

    private static InterfaceController Windows => InterfaceController.Instance;

    /// <param name="read">Makes it of the answer, and null of one that nobody understands.</param>
    public void Open(string address, Func<string?, AbstractWindow?> read)
    {
        _openedBefore = Windows.OpenedWindows;
        if (_isAsking)
            return;
        _isAsking = true;
        PartnerRequest.Send(address, null, answer =>
        {
            _isAsking = false;
            if (_openedBefore == Windows.OpenedWindows)
                Windows.ShowWindow(read(answer) ?? ConnectionTimeout.Create(null));
        });
    }
}
