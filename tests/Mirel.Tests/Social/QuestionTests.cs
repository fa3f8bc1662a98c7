using Kernova.Localizations;
using Kernova.Social;
using Kernova.UI.Setup;
using Mirel.Tests.Services;
using Mirel.Tests.Ui;
using UI;
using UI.Setup.Choice;
using UI.Setup.HelpDesk;
using UI.Setup.Social;
using UI.Setup.Support;
using Viral;

namespace Mirel.Tests.Social;

/// <summary>What the game asks its players.</summary>
public sealed class QuestionTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();

    private static InterfaceController Windows => InterfaceUnderTest.Windows;

    public void Dispose()
    {
        SynchronousDateTime.DebugTimeShift = 0;
        _interface.Dispose();
    }

    /// <summary>The window is kept between its shows, and others come over it.</summary>
    [Fact]
    public void Who_stands_beside_a_page_is_there_whenever_it_shows()
    {
        for (int show = 0; show < 2; show++)
        {
            Windows.ShowWindow(Connect.Create(SocialType.FB, null));
            _interface.Wait();
            _interface.CoverWindow(tenthsOfSecond: 5);
            _interface.Wait();
            var person = Windows.InterfaceCamera!.Owner.Parent!.GetAllInChildren<Skeleton>().Single(one => one.Owner.Path.EndsWith("Person/Body", StringComparison.Ordinal));
            Assert.Equal(0, person.Owner.LocalPosition.X, 0.1f);
            _interface.Press("Close");
            _interface.Step(0.1f, times: 10);
        }
    }

    [Fact]
    public void A_loading_that_failed_goes_on_once_the_player_has_read_the_answers()
    {
        InterfaceNeighbours.Support = new Answers();
        int ended = 0;
        new ShowSupportOnLoadCommand(() => ended++).Execute();
        _interface.Wait();
        _interface.Press("Yes");
        _interface.Step(0.1f, times: 10);
        Assert.True(Windows.IsWindowSetuped<HelpCenter>());
        Assert.Equal(0, ended);
        Windows.BackButtonPressed();
        _interface.Wait();
        Assert.Equal(1, ended);
    }

    /// <summary>The save may arrive before or after the letter lies over its window.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Who_has_written_a_letter_hears_no_more_of_the_save_that_went_with_it(bool isQuick)
    {
        Windows.ShowWindow(UI.Setup.Info.UploadSave.Create(null));
        if (isQuick)
            Windows.HideUploadSaveWindow();
        Windows.ShowWindow(new NewRequest(static (_, _) => { }));
        _interface.Wait();
        if (!isQuick)
            Windows.HideUploadSaveWindow();
        Windows.BackButtonPressed();
        _interface.Wait();
        Assert.False(Windows.HasOpenWindows);
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void Every_question_gets_one_answer_whatever_closes_it()
    {
        List<string> answers = [];
        void Choose(bool isYes) => answers.Add(isYes ? "yes" : "no");
        var windows = new (Func<AbstractSetup> Create, string Yes, string Closed)[]
        {
            (() => Connect.Create(SocialType.FB, Choose), "Go", "no"),
            (() => JoinGroupWithReward.Create(SocialType.FB, Choose), "Go", "no"),
            (() => ConfirmJoinToGroup.Create("?", Choose), "Yes", "no"),
            (() => AskEnjoyGame.Create(Choose, () => answers.Add("closed")), "Yes", "closed"),
            (() => AskRateThisApp.Create(Choose), "Yes", "no"),
            (() => AskWhatsWrong.Create(Choose), "Yes", "no"),
            (() => GDPRCancelConsent.Create(Choose), "Yes", "no"),
            (() => SupportOnLoad.Create(Choose), "Cancel", "no"),
        };
        foreach (var (create, yes, closed) in windows)
        {
            foreach (string way in (ReadOnlySpan<string>)["yes", "back", "early", "all"])
            {
                answers.Clear();
                Windows.ShowWindow(create());
                if (way != "early")
                    _interface.Wait();
                for (int i = 0; i < 2 && Windows.HasActiveWindows; i++)
                {
                    if (way == "yes")
                        _interface.Press(yes);
                    else if (way == "all")
                        Windows.CloseAllWindows();
                    else
                        Windows.BackButtonPressed();
                    _interface.Step();
                }
                _interface.Wait();
                Windows.CloseAllWindows();
                string expected = way == "yes" && yes != "Cancel" ? "yes" : closed;
                Assert.Equal((create().KeyName(), way, expected), (create().KeyName(), way, string.Join(' ', answers)));
            }
        }
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void The_reward_for_a_login_comes_once_also_for_those_who_are_logged_in()
    {
        _ = new Network("a");
        ViralModel.Instance.Init();
        using var reports = new ReportListener();
        int crystals = PortfolioManager.Instance.CrystalsCount;
        for (int i = 0; i < 2; i++)
        {
            new TryLoginAndGetUserInfoCommand(SocialType.FB).Execute();
            _interface.Wait();
            if (i == 0)
            {
                _interface.Press("Go");
                _interface.Wait();
                _interface.Press("Take");
                _interface.Step(0.1f, times: 40);
            }
            Assert.Equal((crystals + 50, false), (PortfolioManager.Instance.CrystalsCount, Windows.HasActiveWindows));
        }
        Assert.Equal(
            [
                "id_open ui socnet: socnet fb",
                $"receive inventory currency crystals ×50: balance {crystals}, origin prize, source add_fb_id, prize_value 50, subsource me",
                "login ui socnet: social_id me, socnet fb",
                "receive personal_info facebook_id: id me",
            ],
            reports.Told);
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void A_slow_login_disturbs_nobody_who_has_gone_on()
    {
        var late = new Queue<Action>();
        _ = new Network("a") { IsLoggedIn = false, Late = late };
        ViralModel.Instance.Init();
        new TryLoginAndGetUserInfoCommand(SocialType.FB).Execute();
        _interface.Wait();
        _interface.Press("Go");
        _interface.Wait();
        Windows.ShowWindow(AskRateThisApp.Create(null));
        _interface.Wait();
        late.Dequeue()();
        _interface.Wait();
        Assert.True(Windows.IsTopActiveWindow("Choice.AskRateThisApp"));
        Windows.CloseAllWindows();
        _interface.Step(0.1f, times: 10);
        Assert.True(Windows.IsTopActiveWindow("Social.FacebookConnected"));
        Assert.Empty(_interface.Faults);
    }

    /// <summary>The game can end after the login and before the reward for it.</summary>
    [Theory]
    [InlineData(false, "Social.Connect"), InlineData(true, "Social.FacebookConnected")]
    public void What_there_is_for_a_login_waits_until_the_story_has_told_its_scene(bool isLoggedIn, string window)
    {
        _ = new Network("a") { IsLoggedIn = isLoggedIn };
        SaveFacade.Match3.AddCompletedLevel("13");
        ViralModel.Instance.Init();
        _interface.IsStoryDue = true;
        _interface.Load(false);
        _interface.Wait();
        Assert.False(Windows.HasActiveWindows);
        _interface.IsTellingStory = false;
        _interface.Wait();
        Assert.True(Windows.IsTopActiveWindow(window));
    }

    [Fact]
    public void Nobody_plays_on_without_consent()
    {
        using var reports = new ReportListener();
        bool isAgreed = false;
        Windows.ShowWindow(GDPRConsent.Create(() => isAgreed = true));
        _interface.Wait();
        Windows.BackButtonPressed();
        _interface.Press("Gray");
        _interface.Wait();
        Assert.True(Windows.IsTopActiveWindow("Support.GDPRConsent"));
        Engine.Game.Current.Scenes.FindAll<Engine.Toggle>().Find(static box => box.Owner.Name == "Agreement")!.IsOn = true;
        Assert.False(isAgreed);
        _interface.Press("Agree");
        _interface.Wait();
        Assert.Equal((true, true, false), (isAgreed, SaveFacade.UserInfo.IsConsentReceived, Windows.HasActiveWindows));
        GDPR.OnCancelConsent(cancel: true);
        Assert.Equal((false, true), (SaveFacade.UserInfo.IsConsentReceived, Windows.HasActiveWindows));
        Assert.Equal(["accept_window_opened ui gdpr", "consent_accept ui gdpr", "consent_cancelled ui gdpr", "accept_window_opened ui gdpr"], reports.Told);
    }

    [Fact]
    public void Whoever_does_not_want_to_say_what_is_wrong_is_left_alone_for_long()
    {
        _ = new Network("");
        SaveFacade.UserInfo.UpdateRateState(nameof(RateAppManager.RateState.ask_enjoy), -1);
        var rating = RateAppManager.Instance;
        rating.Init();
        using var reports = new ReportListener();
        rating.AskAgainIfReady();
        rating.AskAgainIfReady();
        // Something else has just come up.
        UIAutoShowWindowsController.Instance.KeepQuiet();
        _interface.Step(0.1f, times: 40);
        Assert.False(Windows.HasActiveWindows);
        // The player has asked for the way to something.
        _interface.IsPointing = true;
        _interface.Step(60);
        _interface.Step(0.1f, times: 40);
        Assert.False(Windows.HasActiveWindows);
        _interface.IsPointing = false;
        _interface.Step(0.1f, times: 40);
        Assert.True(Windows.IsTopActiveWindow("Choice.AskEnjoyGame"));
        _interface.Press("Cancel");
        _interface.Step(0.1f, times: 10);
        Assert.True(Windows.IsTopActiveWindow("Choice.AskWhatsWrong"));
        _interface.Press("Cancel");
        _interface.Step(0.1f, times: 10);
        var (state, time) = SaveFacade.UserInfo.GetRateState();
        Assert.Equal((nameof(RateAppManager.RateState.waiting), false), (state, Windows.HasActiveWindows));
        Assert.True(time > SynchronousDateTime.UtcNowTimeStamp);
        Assert.Equal(["open ui rate", "dislike ui rate", "dislike_close ui rate"], reports.Told);

        foreach (bool isLater in (ReadOnlySpan<bool>)[false, true])
        {
            SynchronousDateTime.DebugTimeShift = isLater ? (int)(time - SynchronousDateTime.UtcNowTimeStamp) : 0;
            for (int? level = SaveFacade.UserInfo.Level; level == SaveFacade.UserInfo.Level;)
                PortfolioManager.Instance.ExperienceAmount += 5;
            Windows.CloseAllWindows();
            _interface.Step(60);
            rating.AskAgainIfReady();
            _interface.Step(0.1f, times: 40);
            Assert.Equal(isLater, Windows.IsTopActiveWindow("Choice.AskEnjoyGame"));
        }
    }

    [Theory]
    [InlineData("Yes", "mobile.rate.success"), InlineData("Cancel", "mobile.rate.honest")]
    public void Where_nobody_can_read_an_answer_it_is_thanked_for_and_never_asked_for_again(string answer, string thanks)
    {
        SaveFacade.UserInfo.UpdateRateState(nameof(RateAppManager.RateState.ask_enjoy), -1);
        var rating = RateAppManager.Instance;
        rating.Init();
        rating.AskAgainIfReady();
        _interface.Step(60);
        _interface.Step(0.1f, times: 40);
        _interface.Press(answer);
        _interface.Step(0.1f, times: 10);
        Assert.True(Windows.IsTopActiveWindow("Message.RateSuccess"));
        Assert.Contains(Game.Current.Scenes.FindAll<Text>(), text => text.Value == Localization.String(thanks));
        Windows.CloseAllWindows();
        Assert.Equal((nameof(RateAppManager.RateState.rated), -1), SaveFacade.UserInfo.GetRateState());
    }

    [Theory]
    [InlineData("carl@valley.com", true), InlineData("a.b-c@a1.bc.de", true), InlineData("\"old carl\"@valley.com", true), InlineData("carl@[10.0.0.1]", true)]
    [InlineData("", false), InlineData("carl..x@valley.com", false), InlineData("carl@valley", false), InlineData("carl@valley.toolong", false), InlineData("carl.@valley.com", false)]
    public void The_help_desk_needs_an_address_that_can_be_one(string email, bool isValid) => Assert.Equal(isValid, EnterMailAlert.IsValidEmail(email));

    private sealed class Answers : ISupport
    {
        public bool HasHelpCenter => true;

        public void ShowHelpCenter() => Windows.ShowWindow(new HelpCenter());
    }
}
