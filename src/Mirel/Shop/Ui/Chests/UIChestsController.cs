using Chests;
using UI.Setup.MainUI;

namespace UI.Setup.MainUI
{
    public sealed class ChestsButton : AbstractMainButtonElement
    {
        public static ChestsButton Create() => new();
    }
}

namespace UI
{
    /// <summary>Leads to the chests. A badge tells of a free one.</summary>
    public sealed class UIChestsButton : UIMainButton<ChestsButton>
    {
        [Authored] private SceneObject _badge = null!;

        protected override void Init()
        {
            ChestsManager.Instance.OnFreeChestAvailable += ShowBadge;
            ShowBadge(ChestsManager.Instance.IsFreeChestAvailable());
        }

        protected override void OnDestroyed() => ChestsManager.Instance.OnFreeChestAvailable -= ShowBadge;

        protected override void OnButtonClickWhenReady() => InterfaceController.Instance.ShowWindow(Setup.Chest.Chests.Create());

        private void ShowBadge(bool isAvailable) => _badge.Active = isAvailable;
    }

    public sealed class UIChestsController : UnlockableMainUIPanelController<UIChestsController, ChestsButton>
    {
        private UIChestsButton? _button;

        protected override void Init()
        {
            if (ChestsManager.Instance.GetChests().Count > 0
                && InterfaceController.Instance.ShowUIButton(ChestsButton.Create(), isShow: true) is UIChestsButton button)
            {
                button.Hide();
                _button = button;
            }
            base.Init();
        }

        protected override void ChangePanelState(bool needShowPanel) => _button.Alive()?.Show(needShowPanel);
    }
}
