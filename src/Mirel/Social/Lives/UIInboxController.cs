using System.Globalization;
using Kernova.Social;
using UI.Setup.MainUI;
using UI.Setup.Match3;
using Viral;

namespace UI;

/// <summary>A button of the main bar for as long as there are letters from friends.</summary>
public sealed class UIInboxController : UnlockableMainUIPanelController<UIInboxController, InboxButton>
{
    private InboxUIButton? _button;

    private static bool HaveMessages => ViralModel.Instance.AskMessages.Count + ViralModel.Instance.SendMessages.Count > 0;

    protected override void Init()
    {
        _button = InterfaceController.Instance.ShowUIButton(InboxButton.Create(), isShow: true) as InboxUIButton;
        _button.Alive()?.HideInstant();
        ViralModel.Instance.OnUpdateAskMessages += OnMessages;
        ViralModel.Instance.OnUpdateSendMessages += OnMessages;
        base.Init();
    }

    protected override void ChangePanelState(bool needShowPanel) => _button.Alive()?.Show(needShowPanel && HaveMessages);

    protected override void OnDestroyed()
    {
        ViralModel.Instance.OnUpdateAskMessages -= OnMessages;
        ViralModel.Instance.OnUpdateSendMessages -= OnMessages;
        base.OnDestroyed();
    }

    private void OnMessages(List<RequestData> messages)
    {
        _button.Alive()?.UpdateCounter(ViralModel.Instance.SendMessages.Count);
        ChangePanelState(NeedToShowPanel);
    }
}

public sealed class InboxUIButton : UIMainButton<InboxButton>
{
    [Authored] private Text? _countText;
    [Authored] private SceneObject? _counterBack;

    /// <summary>Only lives that the player can take are counted.</summary>
    public void UpdateCounter(int count)
    {
        _countText.Alive()?.Value = count > 0 ? count.ToString(CultureInfo.InvariantCulture) : "";
        _counterBack.Alive()?.Active = count > 0;
    }

    protected override void OnButtonClickWhenReady()
    {
        var model = ViralModel.Instance;
        InterfaceController.Instance.ShowWindow(LivesInbox.Create(model.AskMessages, model.SendMessages, isUpdateEnabled: true));
    }
}
