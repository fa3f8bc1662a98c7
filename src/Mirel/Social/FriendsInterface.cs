using Kernova.Social;
using Mirel.Debuggers;
using UI;
using UI.Setup.Choice;
using UI.Setup.Info;
using UI.Setup.Match3;
using UI.Setup.Message;
using UI.Setup.Social;
using UI.Setup.Support;
using Viral;

namespace Mirel.Social;

/// <summary>Brings friends, the help desk and the game's questions to the screen.</summary>
public static class FriendsInterface
{
    private const int SecondsBetweenLetters = 30;

    public static void RegisterPanels(PanelsVisiblityManager panels)
    {
        panels.RegisterPanel(UISocialController.Instance);
        panels.RegisterPanel(UIInboxController.Instance);
    }

    public static void RegisterSteps()
    {
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.Login, static () => ViralModel.Instance.ShowOffer());
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.RateRequest, static () => RateAppManager.Instance.AskAgainIfReady());
        // Friends have had time to answer.
        InterfaceNeighbours.Course.Ready += LookForLetters;
        // Without lives there is no level to come back from.
        new Timer(static () =>
        {
            if (InterfaceNeighbours.Course.IsLocationActive && !PortfolioManager.Instance.HasLives)
                LookForLetters();
        }).FireAfter(SecondsBetweenLetters, repeatable: true);
        AddTestWindows();
    }

    private static void LookForLetters()
    {
        if (ViralModel.Instance.IsInitComplete)
            ViralModel.Instance.OpenSession(SocialType.FB);
    }

    private static void AddTestWindows()
    {
        const string Group = "Friends";
        TestWindows.Add(Group, "Log in", static () => Connect.Create(SocialType.FB, null));
        TestWindows.Add(Group, "Logged in", static () => FacebookConnected.Create(null, isRewardReceived: false));
        TestWindows.Add(Group, "Logged in again", static () => FacebookConnected.Create(null, isRewardReceived: true));
        TestWindows.Add(Group, "Join the group", static () => JoinGroupWithReward.Create(SocialType.FB, null));
        TestWindows.Add(Group, "Visit the group", static () => ConfirmJoinToGroup.Create(Localization.String("mobile.fb.join.game.group.confirm.text"), null));
        TestWindows.Add(Group, "In the group", static () => JoinedToGroupMessage.Create("mobile.fb.join.done"));
        TestWindows.Add(Group, "Enough for today", static () => LimitsReached.Create(Localization.String("match3.lives.limit"), null));
        TestWindows.Add(Group, "Ask for lives", static () => LivesAskFriendsList.Create(FakeFriends.Make(7)));
        TestWindows.Add(Group, "Send lives", static () => LivesSendFriendsList.Create(FakeFriends.Make(40)));
        TestWindows.Add(Group, "No friends", static () => LivesAskFriendsList.Create([]));
        TestWindows.Add(Group, "Letters", static () => LivesInbox.Create(FakeFriends.Write(2), FakeFriends.Write(6), isUpdateEnabled: true));
        TestWindows.Add(Group, "No letters", static () => LivesInbox.Create([], [], isUpdateEnabled: true));

        const string Questions = "Questions";
        TestWindows.Add(Questions, "Like it?", static () => AskEnjoyGame.Create(null, null));
        TestWindows.Add(Questions, "Rate it?", static () => AskRateThisApp.Create(null));
        TestWindows.Add(Questions, "What is wrong?", static () => AskWhatsWrong.Create(null));
        TestWindows.Add(Questions, "Feedback", static () => EnterGameFeedback.Create(null));
        TestWindows.Add(Questions, "Rated", static () => RateSuccess.Create(null));
        TestWindows.Add(new TestWindow(Questions, "Rate it, and on", static () => RateAppManager.Instance.ChangeState(RateAppManager.RateState.ask_rate), IsInLevel: false));
        TestWindows.Add(new TestWindow(Questions, "What is wrong, and on", static () => RateAppManager.Instance.ChangeState(RateAppManager.RateState.ask_feedback), IsInLevel: false));
        TestWindows.Add(Questions, "Thanks for testing", static () => ThanksForTestSetup.Create());
        TestWindows.Add(Questions, "Consent", static () => GDPRConsent.Create(null));
        TestWindows.Add(Questions, "Withdraw consent", static () => GDPRCancelConsent.Create(null));

        const string Help = "Help desk";
        TestWindows.Add(Help, "Help", static () => SupportAndFaq.Create(null));
        TestWindows.Add(Help, "E-mail", static () => EnterMail.Create(isHelpCenter: true));
        TestWindows.Add(Help, "Wrong e-mail", static () => WrongEmail.Create());
        TestWindows.Add(Help, "Sending the save", static () => UploadSave.Create(null));
    }
}

/// <summary>The start of what travels between friends; there is nothing to start without a network.</summary>
public sealed class InitViralModelCommand() : AbstractPhaseCommand(M3PhaseName.INIT_VIRAL)
{
    protected override void ExecInternal()
    {
        if (BuildSettings.PartnerServer.Length > 0)
            ViralModel.Instance.Init();
        NotifySuccess();
    }
}
