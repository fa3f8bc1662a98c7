using Kernova.Support;
using Mirel.App;
using UI.Setup.MainUI;
using UI.Setup.Support;

namespace Mirel.Social
{
    /// <summary>The windows' way to the help desk.</summary>
    public sealed class HelpDesk : Kernova.UI.ISupport
    {
        public bool HasHelpCenter => BuildSettings.PartnerServer.Length > 0;

        public void SetNeedSaveSend() => SupportFacade.SetNeedSaveSend();

        public void ShowHelpCenter() => SupportFacade.ShowHelpCenter();

        public void ShowRequestCreation() => SupportFacade.ShowRequestCreation();

        public void ShowRequestList() => SupportFacade.ShowRequestList();

        public void ShowSupportWindow(Action onGoOn) => SupportFacade.ShowSupportWindow(onGoOn);

        public void SetUserLocale(string language) => SupportFacade.SetUserLocale(language);
    }
}

namespace UI
{
    /// <summary>Puts the way to the help desk on the main bar, where there is one.</summary>
    public sealed class UISupportController : UnlockableMainUIPanelController<UISupportController, SupportButton>
    {
        private SupportUIButton? _button;

        protected override void Init()
        {
            if (Neighbours.Support.HasHelpCenter)
                _button = InterfaceController.Instance.ShowUIButton(SupportButton.Create(), isShow: true) as SupportUIButton;
            _button.Alive()?.HideInstant();
            base.Init();
        }

        protected override void ChangePanelState(bool needShowPanel) => _button.Alive()?.Show(needShowPanel);
    }

    public sealed class SupportUIButton : UIMainButton<SupportButton>
    {
        protected override void OnButtonClickWhenReady() => InterfaceController.Instance.ShowWindow(SupportAndFaq.Create(null));
    }
}
