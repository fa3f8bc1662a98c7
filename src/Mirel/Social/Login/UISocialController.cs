using Kernova.Social;
using UI.Setup.MainUI;
using Viral;

namespace UI.Setup.MainUI
{
    /// <summary>The name by which the rules know the way to friends.</summary>
    public sealed class SocialFBWithRewardButton : AbstractMainButtonElement;
}

namespace UI
{
    /// <summary>Has no button of its own: other windows offer friends once the player has come far enough for them.</summary>
    public sealed class UISocialController : UnlockableMainUIPanelController<UISocialController, SocialFBWithRewardButton>
    {
        public static void OpenFbReward() => new TryLoginAndGetUserInfoCommand(SocialType.FB).Execute();

        protected override void ChangePanelState(bool needShowPanel) { }
    }
}
