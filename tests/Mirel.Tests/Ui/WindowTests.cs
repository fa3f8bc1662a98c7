/*
 * Plays the game's windows through InterfaceController: opening, closing, queueing during a
 * loading, sound, darkness and size. Tests open a window with ShowWindow, press its buttons by
 * name and then ask the controller what is on top or still set up. Wait gives an opening or
 * closing time to finish, while Step stops at a chosen moment in the middle. Many tests depend on
 * that difference, so an added or missing Wait changes what they check. At the end a small window
 * of the tests' own records the order of its callbacks.
 */
using Kernova.UI.Setup;
using UI.Setup;
using UI.Setup.Choice;
using UI.Setup.Error;
using UI.Setup.Message;
using UI.Setup.Receive;
using UI.Setup.Tweak;

namespace Mirel.Tests.Ui;

public sealed class WindowTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();

    private static InterfaceController Windows => InterfaceUnderTest.Windows;

    public void Dispose() => _interface.Dispose();

    [Fact]
    public void Every_window_of_the_game_opens_and_closes_with_the_back_key()
    {
        AbstractWindow[] setups =
        [
            ConnectionError.Create(null, new IOException("cable")), ConnectionTimeout.Create(null), DownloadFailed.Create(null), LowRamAlert.Create(null),
            NotEnoughCoins.Create(null), NotEnoughCrystals.Create(null), NotEnoughCrystalsToBuy.Create(null), NotEnoughDiskSpace.Create(null),
            SlowConnection.Create(null), WrongServerResponse.Create(null, null), StateMessage.Create("buy", "buy", null), StateMessage.Create("", "", null),
            ConfirmExit.Create(null), ConfirmPurchase.Create(null), Settings.Create(), LanguageSelection.Create(),
        ];
        foreach (var setup in setups)
        {
            Windows.ShowWindow(setup);
            _interface.Wait();
            Assert.True(Windows.IsTopActiveWindow(setup.KeyName()), setup.KeyName());
            Windows.BackButtonPressed();
            _interface.Wait();
            Assert.True(Windows.IsMainUIActive, setup.KeyName());
        }
        // Compares the whole sequence, so a window that opened twice or out of turn is noticed.
        // StateMessage stands in it twice, and the main interface is left out because it comes
        // back between windows.
        Assert.Equal(setups.Select(setup => setup.KeyName()), _interface.Opened.Where(key => !key.StartsWith("MainUI", StringComparison.Ordinal)));
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void The_back_key_asks_whether_to_quit()
    {
        // With no window open the key must bring up the question and not end the game itself.
        Windows.BackButtonPressed();
        Assert.NotNull(Windows.GetActiveWindow("Choice.ConfirmExit"));
        Assert.False(Game.Current.HasQuit);
    }

    [Fact]
    public void Only_the_tap_that_closes_a_question_answers_it()
    {
        var answers = new List<string>();
        Windows.ShowWindow(ConfirmPurchase.Create(isSure => answers.Add($"{isSure}")));
        // Pressed before the window has had a single step to open, so the tap must not count.
        _interface.Press("Yes");
        _interface.Wait();
        Assert.Empty(answers);
        _interface.Press("Cancel");
        _interface.Step();
        // The window is already closing after Cancel. A late Yes must neither replace the first
        // answer nor add a second.
        _interface.Press("Yes");
        _interface.Wait();
        Assert.Equal(["False"], answers);
    }

    [Fact]
    public void Windows_grow_on_high_screens_as_far_as_they_have_room()
    {
        Screen.Resize(600, 1100);
        Windows.ShowWindow(Settings.Create());
        _interface.Wait();
        var panel = Windows.GetActiveWindow("Tweak.Settings")!.Owner.Find("Panel")!.Area!;
        var grown = panel.WorldRect;
        // Size is the panel's own measure and WorldRect what it covers on screen, so their ratio
        // shows how far the window has grown.
        Assert.True(grown.Width > panel.Size.X * 1.3f, $"{grown}");
        Assert.InRange(grown.Width, 0, InterfaceCamera.ScreenSize.X);
        Screen.Resize(1280, 720);
        // The window is still open and has to return to its plain size within one step.
        _interface.Step();
        Assert.Equal(panel.Size.X, panel.WorldRect.Width, 0.1f);
    }

    [Fact]
    public void Rewards_can_fly_while_others_still_do()
    {
        var arrived = new List<int>();
        Windows.ShowWindow(FlyingReward.Create([], () => arrived.Add(1)));
        _interface.Step();
        Windows.ShowWindow(FlyingReward.Create([], () => arrived.Add(2)));
        _interface.Step(0.1f, times: 40);
        // Both rewards run at the same time, and the later one reports first.
        Assert.Equal([2, 1], arrived);
        Assert.False(Windows.HasActiveWindows);
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void Windows_wait_for_the_end_of_a_loading_unless_they_must_not()
    {
        Windows.ShowWindow(Settings.Create());
        // A starting loading also closes the window that is already open.
        _interface.Load(true);
        Assert.False(Windows.IsWindowSetuped<Settings>());
        Windows.ShowWindow(ConfirmExit.Create(null));
        Windows.ShowWindow(Settings.Create());
        Windows.ShowWindow(LanguageSelection.Create());
        Windows.ShowWindow(SlowConnection.Create(null));
        // SlowConnection opens in spite of the loading, while the others wait. The key is written
        // in small letters, so its case must not matter.
        Assert.Equal((true, false), (Windows.IsTopActiveWindow("error.slowconnection"), Windows.IsWindowSetuped<ConfirmExit>()));
        Windows.RemoveFromQueue<Settings>();

        _interface.Load(false);
        // Settings was taken out of the queue. Of the two left, the one asked for last ends on
        // top.
        Assert.True(Windows.IsTopActiveWindow("Tweak.LanguageSelection"));
        Windows.CloseAllWindows();
        Assert.Equal((false, 1), (Windows.HasActiveWindows, Time.Scale));
    }

    /// <summary>
    /// Both windows go back to the queue while it is being emptied. Taking them again in the same
    /// pass would never end, so they must wait for the loading to finish and then open.
    /// </summary>
    [Fact]
    public void A_window_that_starts_a_loading_does_not_keep_the_others_coming_forever()
    {
        _interface.Load(true);
        Windows.ShowWindow(ConfirmExit.Create(null));
        Windows.ShowWindow(Settings.Create());
        // Still loading: both have to wait again.
        Windows.ShowQueuedWindows();
        _interface.Load(false);
        Assert.True(Windows.IsWindowSetuped<ConfirmExit>() && Windows.IsWindowSetuped<Settings>());
    }

    [Fact]
    public void A_window_on_its_way_out_does_not_come_back_from_under_another()
    {
        Windows.ShowWindow(Settings.Create());
        _interface.Wait();
        Windows.BackButtonPressed();
        // No Wait before this: Settings is covered while it is still closing, and must go all the
        // same instead of returning later.
        Windows.ShowWindow(LanguageSelection.Create());
        _interface.Wait();
        Assert.Equal((false, true), (Windows.IsWindowSetuped<Settings>(), Windows.IsWindowSetuped<LanguageSelection>()));
    }

    /// <summary>Whenever the second request comes, also in the frame in which the window has just shrunk.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_window_that_is_closing_goes_in_time_whatever_is_asked_of_it(bool isWantedAgain)
    {
        // Each round makes the second request one frame later, from the moment of closing to the
        // fifteenth frame after it.
        for (int frames = 0; frames < 16; frames++)
        {
            Windows.ShowWindow(ConfirmExit.Create(null));
            _interface.Wait();
            // Kept because a new window with the same key may have taken its place by the time of
            // the check.
            var window = (IBaseWindow)Windows.GetActiveWindow("Choice.ConfirmExit")!;
            Windows.BackButtonPressed();
            _interface.Step(times: frames);
            if (isWantedAgain)
                Windows.ShowWindow(ConfirmExit.Create(null));
            else
                window.OnCloseButtonPressed();
            // Fills up to 15 frames in every round, for example 4 before the request and 11 after
            // it, so the request may not delay the end.
            _interface.Step(times: 15 - frames);
            // The old window is gone in either case, and a new one is there only if it was asked
            // for.
            Assert.Equal((true, isWantedAgain), (window.IsDestroyed, Windows.IsWindowSetuped<ConfirmExit>()));
            Windows.CloseAllWindows();
        }
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void A_window_is_heard_once_as_it_begins_to_close_and_when_another_covers_it()
    {
        // The test counts playing voices, so sound has to be on.
        AudioManager.Instance.SoundEnabled = true;
        Windows.ShowWindow(Settings.Create());
        _interface.Wait();
        Windows.BackButtonPressed();
        // Checked without a step: the sound belongs to the beginning of the closing. After the
        // Wait the count is still 1, so the end adds no second one.
        Assert.Equal(1, Closings());
        _interface.Wait();
        Assert.Equal((false, 1), (Windows.IsWindowSetuped<Settings>(), Closings()));

        Windows.ShowWindow(Settings.Create());
        _interface.Step(0.1f, times: 10);
        // The earlier sound has run out by now, so the next one counted can only come from
        // Settings being covered.
        Assert.Equal(0, Closings());
        Windows.ShowWindow(LanguageSelection.Create());
        Assert.Equal(1, Closings());

        static int Closings() => Game.Current.Audio.Voices.Count(static voice => voice.Sound.Name.EndsWith("windows_disappear", StringComparison.Ordinal));
    }

    [Fact]
    public void A_window_that_went_while_a_scene_loaded_leaves_the_player_in_the_game()
    {
        // The main interface is hidden before the loading, and the only window closes during it.
        // Nothing is left on the stack to bring the game back, yet interface, world and time must
        // all return.
        Windows.HideMainUI();
        _interface.Load(true);
        Windows.ShowWindow(SlowConnection.Create(null));
        _interface.Wait();
        Windows.BackButtonPressed();
        _interface.Wait();
        _interface.Load(false);
        Assert.Equal((true, true, 1), (Windows.IsMainUIActive, _interface.IsWorldInteractionEnabled, Time.Scale));
    }

    [Fact]
    public void Settings_change_sounds_and_language_at_once()
    {
        Windows.ShowWindow(Settings.Create());
        _interface.Wait();
        _interface.Press("Music");
        // The button has to change both the playing music and the saved setting.
        Assert.Equal((false, false), (AudioManager.Instance.MusicEnabled, SaveFacade.MiscInfo.Settings!.Music));
        _interface.Press("Language");
        _interface.Wait();
        _interface.Press("German");
        Assert.Equal(("German", "Sprache"), (SaveFacade.MiscInfo.Settings.Localization, Title()));
        Windows.BackButtonPressed();
        _interface.Wait();
        // Settings was covered when the language changed and must show the new one when it
        // returns.
        Assert.Equal("Einstellungen", Title());
    }

    [Fact]
    public void The_world_stays_dark_from_one_window_to_the_next()
    {
        Windows.ShowWindow(Settings.Create());
        _interface.Step(0.1f, times: 8);
        float dark = Darkness();
        Windows.ShowWindow(LanguageSelection.Create());
        // No step lies between, so this catches even a single frame of light as one window
        // replaces the other.
        Assert.Equal(dark, Darkness());
        _interface.Wait();
        Windows.BackButtonPressed();
        _interface.Step(0.12f, times: 2);
        // The upper window is on its way out, but Settings still lies below, so the background
        // must not fade.
        Assert.Equal(dark, Darkness());
        _interface.Wait();
        // Where the window below has gone, the next thing to see is the world.
        Windows.ShowWindow(LanguageSelection.Create());
        Windows.CloseWindow<Settings>();
        _interface.Wait();
        Windows.BackButtonPressed();
        _interface.Step(0.12f, times: 2);
        // The same 0.24 after the back key as above, but now no window remains below, so the world
        // is nearly light already.
        Assert.InRange(Darkness(), 0, 0.1f);

        static float Darkness() => Game.Current.Scenes.Find<UIWindowBackground>()!.Owner.GetInChildren<Graphic>()!.Alpha;
    }

    [Fact]
    public void A_window_grows_on_real_time_and_waits_for_the_farewell_of_its_parts()
    {
        var made = SceneObject.CreateOriginal("Probe");
        var probe = made.Add<Probe>();
        var farewell = made.Add<Farewell>();
        farewell.CloseAnimationTime = 0.2f;
        probe.Fragments.Add(farewell);
        // Makes the loader take windows from this list, where the template built above is entered
        // under the key of ProbeSetup.
        UILoader.Instance.Collection = Windows.Owner.Add<UIPrefabsCollection>();
        UILoader.Instance.Collection.Add(new UIPrefabInfo(AbstractSetup.KeyName(typeof(ProbeSetup)), made));
        UILoader.Instance.Source = UILoader.LoadType.Collection;

        Windows.ShowWindow(new ProbeSetup());
        var window = (Probe)Windows.GetActiveWindow(new ProbeSetup().KeyName())!;
        _interface.Step(0.01f);
        // Growth starts at about half size. An open window stops game time, so it has to follow
        // real time.
        Assert.InRange(window.Owner.LocalScale.X, 0.5f, 0.6f);
        _interface.Wait();
        Assert.Equal((1, "setup created shown grown"), (window.Owner.LocalScale.X, window.Seen));

        window.OnCloseButtonPressed();
        // The second press must not start another closing: "hidden" is found only once further
        // down.
        window.OnCloseButtonPressed();
        _interface.Wait();
        // Still there after a Wait that is enough for other windows, because the farewell of 0.2
        // holds the closing up.
        Assert.True(Windows.IsWindowSetuped<ProbeSetup>());
        Windows.ShowWindow(new ProbeSetup());
        _interface.Wait();
        Assert.Equal("setup created shown grown hidden", window.Seen);
        Assert.NotSame(window, Windows.GetActiveWindow(new ProbeSetup().KeyName()));
        _interface.Wait();
        // The end of the old window must not take the new one with it, although both share a key.
        Assert.True(Windows.IsWindowSetuped<ProbeSetup>());
    }

    /// <summary>
    /// Several open windows may have a title. The last one found is taken for that of the top
    /// window.
    /// </summary>
    private static string Title() => Game.Current.Scenes.FindAll<Text>().FindLast(text => text.Owner.Name == "Title")!.Value;

    private sealed class ProbeSetup : AbstractWindow;

    private sealed class Probe : AnimatedUIBaseWindow<ProbeSetup>
    {
        public string Seen { get; private set; } = "";

        public override void InitWith(ProbeSetup? setup)
        {
            // Assigned and not appended, so the record starts anew with each setup, and set before
            // the base call, so that callbacks made from there come after it.
            Seen = "setup";
            base.InitWith(setup);
        }

        public override void OnShow()
        {
            // The base goes first, so whatever it calls back is recorded before "shown".
            base.OnShow();
            Seen += " shown";
        }

        public override void OnHide()
        {
            base.OnHide();
            Seen += " hidden";
        }

        protected override void OnCreated() => Seen += " created";

        protected override void OnWindowShowAnimationComplete() => Seen += " grown";
    }

    /// <summary>
    /// Adds nothing of its own and only serves as a part whose closing time can be set.
    /// </summary>
    private sealed class Farewell : AbstractWindowFragment;
}
