using Kernova.AWS;
using Kernova.AWS.S3;
using Kernova.Support;
using UI.Setup.Info;

namespace Mirel.Social;

/// <summary>Sends the support the player's save, once for each time that it was asked for.</summary>
public sealed class SupportSaveSender : ISendSupportSave
{
    private bool _needSendSave;
    private bool _isSending;

    public void SetNeedSend() => _needSendSave = true;

    public void DispatchSave()
    {
        if (!_needSendSave)
            return;
        _needSendSave = false;
        if (!AwsFacade.IsUsed)
            return;
        InterfaceController.Instance.ShowWindow(UploadSave.Create(null));
        if (_isSending)
            return;
        _isSending = true;
        new SendSaveToAwsS3Command(TypeSave.Support).ExecuteThen(_ =>
        {
            _isSending = false;
            InterfaceController.Instance.HideUploadSaveWindow();
        });
    }
}
