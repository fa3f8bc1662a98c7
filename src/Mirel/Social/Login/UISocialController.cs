using Kernova.Social;
using UI.Setup.MainUI;
using Viral;

namespace UI.Setup.MainUI
{
    /// <summary>The name by which the rules know the way to friends.</summary>
    public sealed class SocialFBWithRewardButton : AbstractMainButtonElement
    {
        public static SocialFBWithRewardButton Create() => new();
    }

    /// <summary>The way to the games service.</summary>
    public sealed class SocialGooglePlayButton : AbstractMainButtonElement
    {
        public static SocialGooglePlayButton Create() => new();
    }
}

namespace UI
{
    /// <summary>Shows no button by itself: other windows offer friends once the player has come far enough for them.</summary>
    public sealed class UISocialController : UnlockableMainUIPanelController<UISocialController, SocialFBWithRewardButton>
    {
        public static void OpenFbReward() => new TryLoginAndGetUserInfoCommand(SocialType.FB).Execute();

        public static void OpenGooglePlayGames() => new OpenGamesCommand().Execute();

        protected override void ChangePanelState(bool needShowPanel) { }
    }

    /// <summary>For bars that have a place for it.</summary>
    public sealed class SocialFBWithRewardUIButton : UIMainButton<SocialFBWithRewardButton>
    {
        protected override void OnButtonClickWhenReady() => UISocialController.OpenFbReward();
    }

    /// <inheritdoc cref="SocialFBWithRewardUIButton"/>
    public sealed class SocialGooglePlayUIButton : UIMainButton<SocialGooglePlayButton>
    {
        protected override void OnButtonClickWhenReady() => UISocialController.OpenGooglePlayGames();
    }
}
