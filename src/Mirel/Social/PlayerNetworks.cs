using Kernova.Social;
using Social;
using UI;
using UI.Setup;
using UI.Setup.Match3;
using Viral;

namespace Mirel.Social;

/// <summary>Friends and consent, as the settings need them. Without a network there is nothing to log in to.</summary>
public sealed class PlayerNetworks : IPlayerNetworks
{
    public bool IsFeatureStarted => ViralModel.Instance.IsInitComplete && UISocialController.Instance.IsFeatureStarted;

    public bool AreLivesExchanged => IsFeatureStarted && ViralModel.Instance.UseLivesExchangeWithFriends;

    public bool HasLoginReward => ViralModel.Instance.IsNeedShowSocialRewardButton;

    public bool IsSessionOpened => SocialFacade.IsSessionOpened(SocialType.FB);

    public bool IsInsideEU => GDPR.IsInsideEU;

    public ICommand CreateLogin() => new TryLoginAndGetUserInfoCommand(SocialType.FB);

    public ICommand CreateLogout() => new CloseSocialSessionCommand(SocialType.FB);

    public ICommand CreateJoinGroup() => new TryJoinGroupCommand(SocialType.FB, ViralModel.Instance.FbAppPageUrl);

    /// <summary>Who has no lives takes those that friends have sent already.</summary>
    public void AskForLives() => ShowFriends(static () => !PortfolioManager.Instance.HasLives && ViralModel.Instance.SendMessages.Count > 0
        ? LivesInbox.Create(ViralModel.Instance.AskMessages, ViralModel.Instance.SendMessages, isUpdateEnabled: true)
        : LivesAskFriendsList.Create(ViralModel.Instance.GetFriendsToAsk()));

    public void SendLives() => ShowFriends(static () => LivesSendFriendsList.Create(ViralModel.Instance.GetFriendsToSend()));

    public void AskToCancelConsent() => GDPR.AskToCancelConsent();

    /// <summary>Whoever isn't logged in has no friends yet.</summary>
    private void ShowFriends(Func<AbstractWindow> window)
    {
        if (IsSessionOpened)
            InterfaceController.Instance.ShowWindow(window());
        else
            UISocialController.OpenFbReward();
    }
}
