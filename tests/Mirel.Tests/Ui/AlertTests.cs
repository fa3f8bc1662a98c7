using System.Numerics;
using Kernova.Localizations;
using Kernova.Utils.Files;
using UI.Setup;
using UI.Setup.Choice;
using UI.Setup.Error;
using UI.Setup.Match3;
using UI.Setup.Message;
using UI.Setup.Tweak;
using Bubbles = UI.Setup.Bubbles;

namespace Mirel.Tests.Ui;

public sealed class AlertTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();

    private static InterfaceController Windows => InterfaceUnderTest.Windows;

    public void Dispose() => _interface.Dispose();

    [Theory]
    [InlineData(3, new[] { 3, 0 }), InlineData(4, new[] { 4, 0 }), InlineData(5, new[] { 3, 2 }), InlineData(7, new[] { 4, 3 })]
    public void Rewards_stand_in_rows_and_are_taken_once(int count, int[] rows)
    {
        int taken = 0;
        List<TokenReward> rewards = [.. Enumerable.Range(1, count).Select(static i => new TokenReward("resources/real", i))];
        Windows.ShowWindow(RewardItemList.Create(rewards, () => taken++));
        // It still grows: this tap does not count.
        _interface.Press("Take");
        Assert.Equal((0, count), (taken, Views()));
        _interface.Wait();
        Assert.Equal(rows, new[] { "Row1", "Row2" }.Select(static row => Game.Current.Scenes.Find(row)!.Children.Count));
        _interface.Press("Take");
        _interface.Press("Take");
        Assert.Equal(0, Views());
        _interface.Wait();
        Assert.Equal((1, false), (taken, Windows.HasActiveWindows));

        // Crystals leave their views when they set off.
        static int Views() => new[] { "Row1", "Row2" }.Sum(static row => Game.Current.Scenes.Find(row)?.Children.Count ?? 0);
    }

    [Fact]
    public void Rewards_that_come_while_others_show_are_taken_with_them()
    {
        var taken = new List<string>();
        foreach (var (name, count) in new[] { ("first", 5), ("second", 2) })
        {
            Windows.ShowWindow(RewardItemList.Create([.. Enumerable.Repeat(new TokenReward("resources/real", 1), count)], () => taken.Add(name)));
            _interface.Wait();
        }
        Assert.Equal([4, 3], new[] { "Row1", "Row2" }.Select(static row => Game.Current.Scenes.Find(row)!.Children.Count));
        _interface.Press("Take");
        _interface.Wait();
        Assert.Equal(["first", "second"], taken);
    }

    /// <summary>Such as the second half of the double click that has opened it.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Nobody_agrees_by_quick_taps_that_began_before_the_question(bool isCovered)
    {
        var answers = new List<bool>();
        Windows.ShowWindow(ConfirmExit.Create(answers.Add));
        _interface.Wait();
        var yes = ScreenButtons.All.First(static button => button.IsNamed("Yes")).ScreenPlace;
        if (isCovered)
            Windows.ShowWindow(SaveNotWritten.Create(null));
        else
            Windows.CloseAllWindows();
        _interface.Wait();
        answers.Clear();
        Tap(yes);
        if (isCovered)
            Windows.CloseWindow<SaveNotWritten>();
        else
            Windows.ShowWindow(ConfirmExit.Create(answers.Add));
        for (int tap = 0; tap < 3; tap++)
            Tap(yes);
        Assert.Empty(answers);
        // Whoever goes on means the question.
        Tap(yes);
        _interface.Wait();
        Assert.Equal([true], answers);

        void Tap(Vector2 place)
        {
            Input.Press(place);
            Input.Release(place);
            _interface.Step(times: 20);
        }
    }

    [Fact]
    public void Whatever_closes_the_notice_of_a_lost_connection_tries_again_once()
    {
        int tries = 0;
        Windows.ShowWindow(NoInternet.Create(() => tries++, "error.no_connection_message", "error.no_connection_title"));
        _interface.Wait();
        _interface.Press("Retry");
        _interface.Step();
        Windows.CloseAllWindows();
        _interface.Wait();
        Assert.Equal(1, tries);
    }

    [Fact]
    public void A_full_disk_is_told_once_until_there_was_room()
    {
        int seen = 0;
        for (int failure = 0; failure < 4; failure++)
        {
            FileFacade.HandleWriteToDiskException(new IOException("full", OperatingSystem.IsWindows() ? 112 : 28), "any.file");
            _interface.Wait();
            if (Windows.IsWindowSetuped<NotEnoughDiskSpace>())
            {
                seen++;
                _interface.Press("Ok");
                _interface.Wait();
            }
            Assert.Equal(failure < 2 ? 1 : 2, seen);
            if (failure == 1)
                SaveFacade.Instance.Save();
        }
    }

    [Fact]
    public void A_notice_answers_all_who_have_shown_it()
    {
        foreach (var show in (Func<Action, AbstractWindow>[])[DownloadFailed.Create, retry => NoInternet.Create(retry, "", "")])
        {
            var retried = new List<string>();
            Windows.ShowWindow(show(() => retried.Add("first")));
            _interface.Wait();
            Windows.ShowWindow(show(() => retried.Add("second")));
            _interface.Wait();
            Windows.CloseAllWindows();
            Assert.Equal(["first", "second"], retried);
        }
    }

    [Fact]
    public void A_player_gives_a_name_before_going_on()
    {
        Windows.ShowWindow(Settings.Create());
        _interface.Wait();
        Windows.ShowWindow(new Match3EnterName());
        _interface.Wait();
        Assert.Equal("Friend", SaveFacade.UserInfo.UserName);
        Localization.Instance.SetLanguage("German");
        Assert.Contains("Hallo Freund!", Localization.String("grandfather.letter"), StringComparison.Ordinal);
        Assert.False(SaveFacade.UserInfo.HasChosenName);
        Localization.Instance.SetLanguage("English");
        var field = Game.Current.Scenes.Find("EnterName")!.GetInChildren<TextField>()!;
        field.Value = "";
        _interface.Press("Yes");
        Windows.BackButtonPressed();
        _interface.Wait();
        Assert.True(Windows.IsWindowSetuped<Match3EnterName>());
        Assert.True(CanAsk());
        field.Value = "Robin";
        _interface.Press("Yes");
        _interface.Wait();
        Assert.Equal(("Robin", false, false), (SaveFacade.UserInfo.UserName, Windows.IsWindowSetuped<Match3EnterName>(), CanAsk()));
        SaveFacade.UserInfo.UserName = "<size=0>";
        Assert.DoesNotContain("<size=0>", Localization.String("grandfather.letter"), StringComparison.Ordinal);

        static bool CanAsk() => Game.Current.Scenes.Find("Settings")!.Find("Panel")!.GetAllInChildren<Button>(inactive: true).Find(static button => button.Owner.Name == "Name")!.Interactable;
    }

    [Theory]
    [InlineData(0, 0, true), InlineData(900, 0, false), InlineData(0, -900, false), InlineData(900, 900, false)]
    public void A_talk_bubble_stays_in_the_picture_and_clear_of_the_main_bar_while_its_speaker_does(float x, float y, bool hasTail)
    {
        new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        var speaker = new Speaker(new SceneObject("Speaker") { LocalPosition = new Vector3(x, y, 0) });
        var bubble = (TalkBubble)InterfaceController.CreateBubble(Bubbles.TalkBubble.Create(speaker, "mobile.error.slowconnection", 1))!;
        _interface.Step(0.05f, times: 10);
        var back = bubble.Owner.Find("Back")!.Area!.WorldRect;
        Assert.True(back.X >= -389 && back.Right <= 389 && back.Y >= -215 && back.Top <= 240, $"{back}");
        Assert.Equal(hasTail, bubble.Owner.Find("Corner")!.Active);
        Assert.Equal(hasTail ? 1 : 0, bubble.Owner.Get<CanvasGroup>()!.Alpha);
        _interface.Step(0.1f, times: 15);
        _interface.Step(times: 3);
        Assert.True(bubble.IsDestroyed);
    }

    [Theory]
    [InlineData(0, 0, true), InlineData(470, 0, true), InlineData(-470, 200, true), InlineData(300, -310, true), InlineData(700, 0, false)]
    public void A_small_bubble_stays_in_the_picture_and_clear_of_the_main_bar_as_long_as_its_thing_does(float x, float y, bool isSeen)
    {
        new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        var bubble = (TimerBubble)InterfaceController.CreateBubble(Bubbles.TimerBubble.Create(int.MaxValue))!;
        bubble.ShowOnObject(new SceneObject("Thing") { LocalPosition = new Vector3(x, y, 0) });
        _interface.Step(0.05f, times: 20);
        var back = bubble.Owner.Find("Back")!.Area!.WorldRect;
        Assert.True(back.Width > 0 && isSeen == (back.X >= -389 && back.Right <= 389 && back.Y >= -190 && back.Top <= 240), $"{back}");
    }

    /// <summary>Also one that can't be seen at first, as the price that the player can't pay yet.</summary>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void A_bubble_can_be_touched_wherever_its_background_grows(bool isSeenAtOnce)
    {
        new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        var bubble = (TimerBubble)InterfaceController.CreateBubble(Bubbles.TimerBubble.Create(int.MaxValue))!;
        var back = bubble.Owner.Find("Back")!;
        back.Active = isSeenAtOnce;
        bubble.ShowOnObject(new SceneObject("Thing"));
        _interface.Step(0.05f, times: 3);
        back.Active = true;
        bubble.Owner.Find("Text")!.Get<Text>()!.Size *= 2;
        _interface.Step(0.05f, times: 3);
        Assert.Equal(back.Area!.Size.X, bubble.Owner.Get<BoxCollider>()!.Size.X);
    }

    [Fact]
    public void Windows_that_wait_come_one_after_another_and_never_over_another_or_a_scene()
    {
        // The check after the start finds nothing.
        _interface.Step(0.1f, times: 4);
        var waiting = UIAutoShowWindowsController.Instance;
        var seen = new List<string>();
        bool isBeanReady = true;
        waiting.SetStep(AutoShowStep.News, () => Note("news"));
        waiting.SetStep(AutoShowStep.BeanTree, () => isBeanReady && !Note("bean"));
        waiting.OnStartOffer(() => Windows.ShowWindow(ConfirmPurchase.Create(null)));
        waiting.OnStartOffer(() => Note("second offer"));
        _interface.IsStoryDue = true;
        waiting.ProcessAutoShowingWindows();
        _interface.Step(0.1f, times: 9);
        Assert.Empty(seen);
        (_interface.IsTellingStory, _interface.IsPointing) = (false, true);
        _interface.Step(0.1f, times: 4);
        Assert.Empty(seen);
        _interface.IsPointing = false;
        waiting.ProcessAutoShowingWindows();
        _interface.Step(0.1f, times: 4);
        Assert.Equal(["bean"], seen);
        isBeanReady = false;
        // Neither who has just lost a level nor whom the story owes a scene hears of offers.
        waiting.KeepQuiet();
        Check(afterSeconds: 1);
        _interface.IsSceneOwed = true;
        Check(afterSeconds: 60);
        Assert.Equal(["bean"], seen);
        _interface.IsSceneOwed = false;
        Check(afterSeconds: 1);
        Assert.Equal(["bean", "news"], seen);
        Assert.True(Windows.IsTopActiveWindow("Choice.ConfirmPurchase"));
        // Closing the window starts the next check, but one offer is enough for a while.
        _interface.Press("Yes");
        _interface.Step(0.1f, times: 12);
        Check(afterSeconds: 500);
        Assert.Equal(["bean", "news"], seen);
        Check(afterSeconds: 100);
        Assert.Contains("second offer", seen);

        void Check(float afterSeconds)
        {
            _interface.Step(afterSeconds);
            waiting.ProcessAutoShowingWindows();
            _interface.Step(0.1f, times: 8);
        }

        bool Note(string what)
        {
            seen.Add(what);
            return false;
        }
    }

    /// <summary>Quick taps are still meant for what was there before.</summary>
    [Theory]
    [InlineData("start"), InlineData("scene"), InlineData("talk")]
    public void Who_has_just_watched_something_hears_of_no_offer_for_a_minute(string what)
    {
        bool isOffered = false;
        var waiting = UIAutoShowWindowsController.Instance;
        if (what != "start")
            _interface.Step(60);
        if (what == "scene")
        {
            _interface.IsTellingStory = true;
            _interface.Step();
            _interface.IsTellingStory = false;
        }
        else if (what == "talk")
        {
            Windows.UIQueue.Add(new CutsceneDialogData("mobile.ok", 0, [new PersonData("ilvie", null), new PersonData("alfred", null)]), null);
            _interface.Wait();
            _interface.Press("Skip");
            _interface.Wait();
        }
        waiting.OnStartOffer(() => isOffered = true);
        foreach (int seconds in (ReadOnlySpan<int>)[40, 20])
        {
            Assert.False(isOffered);
            _interface.Step(seconds);
            waiting.ProcessAutoShowingWindows();
            _interface.Step(0.1f, times: 4);
        }
        Assert.True(isOffered);
    }

    private sealed record Speaker(SceneObject SceneObject) : ISpeaker
    {
        public Vector3 GetBubblePosition() => SceneObject.Position;
    }
}
