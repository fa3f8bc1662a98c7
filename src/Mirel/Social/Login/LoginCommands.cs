using Kernova.Connection;
using Kernova.Social;
using UI.Setup.Social;

namespace Viral
{
    /// <summary>Logs the player in, and brings what there is for the first time.</summary>
    public sealed class TryLoginAndGetUserInfoCommand(SocialType socialType) : AbstractCommand
    {
        private int _openedBefore;

        private static InterfaceController Windows => InterfaceController.Instance;

        private bool IsRewardWaiting => !ViralModel.Instance.IsRewardForLoginReceived(socialType);

        protected override void ExecInternal()
        {
            bool isLoggedIn = SocialFacade.IsSessionOpened(socialType);
            // The reward may still wait; nobody else has to wait for it.
            if (isLoggedIn)
                NotifySuccess();
            if (IsRewardWaiting)
                Windows.ShowWindow(Connect.Create(socialType, OnAnswer));
            else if (!isLoggedIn)
                OnAnswer(isYes: true);
        }

        private void OnAnswer(bool isYes)
        {
            if (!isYes)
            {
                TerminateSafe();
                return;
            }
            _openedBefore = Windows.OpenedWindows;
            // Who is logged in already has nothing to wait for.
            if (SocialFacade.IsSessionOpened(socialType))
            {
                OnSession();
                return;
            }
            if (IsRewardWaiting)
                Track(SocialAction.LoginStarted);
            SocialFacade.OpenSession(socialType, OnSession);
        }

        private void OnSession()
        {
            if (!SocialFacade.IsSessionOpened(socialType))
            {
                Track(SocialAction.LoginFailed);
                TerminateSafe();
            }
            else if (SocialFacade.Behaviour(socialType) is { HasConnectCompleteWindow: true })
            {
                Welcome(FacebookConnected.Create(GiveReward, !IsRewardWaiting));
            }
            else
            {
                GiveReward();
            }
        }

        /// <summary>Who has turned to something else while the network was slow is not disturbed there.</summary>
        private void Welcome(FacebookConnected window)
        {
            if (_openedBefore == Windows.OpenedWindows)
                Windows.ShowWindow(window);
            else
                UIAutoShowWindowsController.Instance.TellWhenFree(window);
        }

        private void GiveReward()
        {
            if (IsRewardWaiting)
                new RewardForLoginCommand(socialType).ExecuteThen(_ => Finish());
            else
                Finish();
        }

        private void Finish()
        {
            ViralModel.Instance.OpenSession(socialType);
            Track(SocialAction.LoginSuccess);
            if (SocialFacade.Get(socialType).UserData is { Type: SocialType.FB, ID: { Length: > 0 } id })
                new TrackFacebookIDCommand(id).Execute();
            NotifySuccess();
        }

        private void Track(SocialAction action) => new TrackSocialActionCommand(action, socialType).Execute();
    }

    /// <summary>Shows the player the page of the group, and rewards whoever has looked at it for the first time.</summary>
    public sealed class TryJoinGroupCommand(SocialType socialType, string groupUrl) : AbstractCommand
    {
        private const float SecondsToReward = 0.5f;

        protected override void ExecInternal()
        {
            if (!IsConnected())
                return;
            if (socialType != SocialType.VK && !ViralModel.Instance.IsRewardForJoinGroup(socialType))
                InterfaceController.Instance.ShowWindow(JoinGroupWithReward.Create(SocialType.FB, OnAnswer));
            else
                InterfaceController.Instance.ShowWindow(ConfirmJoinToGroup.Create(
                    Localization.String(socialType == SocialType.VK ? "mobile.vk.join.game.group.confirm.text" : "mobile.fb.join.game.group.confirm.text"), OnAnswer));
        }

        private void OnAnswer(bool isYes)
        {
            if (!isYes)
            {
                TerminateSafe();
                return;
            }
            if (!IsConnected())
                return;
            InterfaceController.Instance.OpenPage(groupUrl);
            NotifySuccess();
            Loom.DelayCall(GiveReward, SecondsToReward);
        }

        private void GiveReward()
        {
            if (ViralModel.Instance.IsRewardForJoinGroup(socialType))
                return;
            new TrackSocialActionCommand(SocialAction.GroupJoinStarted, socialType).Execute();
            new RewardForJoinGroupCommand(socialType).Execute();
        }

        /// <summary>Whoever is offline is told so, and the command ends.</summary>
        private bool IsConnected()
        {
            if (ConnectionFacade.IsConnected)
                return true;
            Terminate();
            ConnectionFacade.SendNoInternetSignal(GetType(), null);
            return false;
        }
    }
}

namespace Social
{
    /// <summary>Logs the player out.</summary>
    public sealed class CloseSocialSessionCommand(SocialType socialType) : AbstractCommand
    {
        protected override void ExecInternal()
        {
            if (!SocialFacade.IsSessionOpened(socialType))
            {
                NotifySuccess();
                return;
            }
            SocialFacade.CloseSession(socialType, NotifySuccess);
            Viral.ViralModel.Instance.Forget();
        }
    }
}
