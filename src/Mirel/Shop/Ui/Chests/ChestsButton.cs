using Chests;

namespace UI.Setup.MainUI
{
    public sealed class ChestsButton : WindowButton
    {
        public override bool IsNeeded => ChestsManager.Instance.GetChests().Count > 0;

        public override AbstractWindow CreateWindow() => Chest.Chests.Create();
    }
}

namespace UI
{
    /// <summary>Leads to the chests. A badge tells of a free one.</summary>
    public sealed class UIChestsButton : WindowUIButton
    {
        [Authored] private SceneObject _badge;

        protected override void Init()
        {
            ChestsManager.Instance.OnFreeChestAvailable += ShowBadge;
            ShowBadge(ChestsManager.Instance.IsFreeChestAvailable());
        }

        protected override void OnDestroyed() => ChestsManager.Instance.OnFreeChestAvailable -= ShowBadge;

        private void ShowBadge(bool isAvailable) => _badge.Active = isAvailable;
    }
}
