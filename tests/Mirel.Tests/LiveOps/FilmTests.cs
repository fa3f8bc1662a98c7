using Kernova.Ad;
using Mirel.Tests.Ui;
using UI;
using UI.Setup.Ads;

namespace Mirel.Tests.LiveOps;

/// <summary>Films that are watched, left, refused and cut off. Whatever happens, each is answered and paid once.</summary>
public sealed class FilmTests : IDisposable
{
    private const string Request = nameof(AdTarget.interface_v2);

    private readonly List<string> _answers = [];
    private InterfaceUnderTest _interface;

    public FilmTests()
    {
        // Others have watched films, too.
        SavedGames.Delete();
        _interface = new InterfaceUnderTest();
        Begin();
    }

    private static AdsVideoManager Films => AdsVideoManager.Instance;

    private static InterfaceController Windows => InterfaceUnderTest.Windows;

    public void Dispose()
    {
        SynchronousDateTime.DebugTimeShift = 0;
        _interface.Dispose();
        SavedGames.Delete();
    }

    [Fact]
    public void A_film_is_answered_once_and_after_its_window_has_gone()
    {
        Films.ShowVideo(Request);
        // One at a time.
        Films.ShowVideo(Request);
        Watch();
        Assert.Equal("failed, seen", Answers());
        Films.ShowVideo(Request);
        _interface.Step(0.1f, times: 50);
        Windows.BackButtonPressed();
        Assert.Equal("failed", Answers());
        Assert.Null(SaveFacade.UserInfo.LastUnrewardedAdStartTime);
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void After_a_row_of_films_there_is_a_pause()
    {
        var offered = new List<bool>();
        UIAdvertisementController.AdUiVisibilityChangedEvent += offered.Add;
        int films = Films.SettingsToken!.MaxShowsInComplex;
        for (int i = 1; i <= films; i++)
        {
            Assert.True(Films.IsVideoAvailable());
            Films.ShowVideo(Request);
            Watch();
            Assert.Equal(new FilmNumber(0, i), Films.CurrentFilm);
        }
        Assert.False(Films.IsVideoAvailable());
        SynchronousDateTime.DebugTimeShift += Films.SettingsToken.TimeForComplex;
        _interface.Step();
        Assert.True(Films.IsVideoAvailable());
        Films.ShowVideo(Request);
        Watch();
        Assert.Equal(new FilmNumber(1, 1), Films.CurrentFilm);
        UIAdvertisementController.AdUiVisibilityChangedEvent -= offered.Add;
        Assert.Equal([true], offered);
    }

    [Fact]
    public void Each_row_of_films_is_marked_until_the_player_has_looked()
    {
        Assert.True(IsMarked());
        _interface.Press("Films");
        Windows.CloseAllWindows();
        Assert.False(IsMarked());
        Films.ShowVideo(Request);
        Watch();
        SaveFacade.Instance.Save();
        Restart(1);
        Assert.False(IsMarked());
        SynchronousDateTime.DebugTimeShift += Films.SettingsToken!.TimeForComplex;
        Assert.True(IsMarked());

        bool IsMarked()
        {
            UIAdvertisementController.Instance.OnUnlocked(withAnimation: false);
            _interface.Wait();
            return Game.Current.Scenes.FindAll<AdvertisementUIButton>().Single().Owner.Find("Badge")!.Active;
        }
    }

    [Theory]
    [InlineData(5, 0), InlineData(30, 1), InlineData(200_000, 0), InlineData(-100_000, 1)]
    public void A_film_that_the_game_did_not_survive_is_paid_at_the_next_start(int seconds, int gifts)
    {
        int begun = SynchronousDateTime.UtcNowTimeStamp;
        Films.ShowVideo(Request);
        SaveFacade.Instance.Save();
        Restart(seconds);
        // However long that took.
        SynchronousDateTime.DebugTimeShift += begun + seconds - SynchronousDateTime.UtcNowTimeStamp;
        Assert.Equal(gifts, CountGifts(() => _interface.Load(false)));
        SaveFacade.Instance.Save();
        Restart(1);
        Assert.Equal(0, CountGifts(() => _interface.Load(false)));
    }

    [Theory]
    [InlineData("choose"), InlineData("leave"), InlineData("kill")]
    public void What_lies_in_a_chest_is_the_players_whether_or_not_one_is_chosen(string end)
    {
        Windows.ShowWindow(AdsStart.Create(isFirstOpen: true));
        _interface.Wait();
        _interface.Press("Watch");
        Watch();
        _interface.Wait();
        Assert.True(Windows.IsTopActiveWindow("Ads.AdsReward"));
        Assert.Equal(1, CountGifts(() =>
        {
            switch (end)
            {
                case "choose":
                    _interface.Press("Gold");
                    _interface.Press("Wood");
                    _interface.Step(0.1f, times: 30);
                    _interface.Press("Take");
                    break;
                case "leave":
                    Windows.CloseAllWindows();
                    break;
                default:
                    SaveFacade.Instance.Save();
                    // After days, too.
                    Restart(300_000);
                    _interface.Load(false);
                    break;
            }
            _interface.Step(0.1f, times: 60);
        }));
        Assert.Equal(1, Stats.GetIntParam(StatParam.ad_views));
        // Who has taken something is offered the next film.
        Assert.Equal(end == "choose", Windows.IsTopActiveWindow("Ads.AdsStart"));
        Assert.Empty(_interface.Faults);
    }

    /// <summary>What the last film has brought flies off before the next one begins. Meanwhile the player can still go.</summary>
    [Fact]
    public void Who_leaves_just_after_asking_for_another_film_is_spared_it()
    {
        Windows.ShowWindow(AdsShow.Create());
        _interface.Wait();
        _interface.Press("Watch");
        Watch();
        _interface.Wait();
        _interface.Press("Watch");
        _interface.Step(0.1f, times: 3);
        _interface.Press("Close");
        _interface.Step(0.1f, times: 60);
        Assert.False(Windows.HasActiveWindows);
        Assert.Empty(_interface.Faults);
    }

    /// <summary>The last game has ended in the film, and this one begins with a scene.</summary>
    [Fact]
    public void The_chest_for_a_film_does_not_open_over_a_scene()
    {
        Chests.ChestsManager.Instance.Init();
        PanelsVisiblityManager.Instance.ShowMainUI();
        _interface.IsTellingStory = true;
        Chests.ChestsManager.Instance.ShowAdsChestReward("garden");
        _interface.Step(0.1f, times: 10);
        Assert.False(Windows.HasActiveWindows);
        _interface.IsTellingStory = false;
        _interface.Step(0.1f, times: 10);
        Assert.True(Windows.IsTopActiveWindow("Chest.ChestReward"));
        Assert.Empty(_interface.Faults);
    }

    /// <summary>The counter beside the chests opens the bank at any time.</summary>
    [Theory]
    [InlineData(3), InlineData(12), InlineData(30)]
    public void Chests_that_are_covered_while_they_open_let_the_player_go_later(int tenthsOfSecond)
    {
        Windows.ShowWindow(AdsReward.Create(AdsVideoManager.AdsBonuses.GetAllRewardsByItems().Values.First().First()));
        _interface.Wait();
        _interface.Press("Gold");
        _interface.Step(0.1f, tenthsOfSecond);
        _interface.CoverWindow(30);
        _interface.Step(0.1f, times: 30);
        _interface.Press("Take");
        _interface.Step(0.1f, times: 60);
        Assert.False(Windows.IsTopActiveWindow("Ads.AdsReward"));
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void Partners_give_way_to_the_next_one_who_has_a_film()
    {
        var (first, third) = (new Partner("A"), new Partner("C"));
        var partners = new MultiOrderedAggregator(new AdSettings(["A", "B", "C"]), [first, third], new MockAggregator(), new Silence());
        Assert.Equal(("Mock", false), (partners.GetAggregatorType(), partners.IsVideoAvailable()));
        partners.Init();
        Assert.Equal("A", partners.GetAggregatorType());
        Assert.True(partners.ShowRewardedVideo());
        first.Load(false);
        Assert.Equal("A", partners.GetAggregatorType());
        first.Reward();
        Assert.Equal("C", partners.GetAggregatorType());
        third.Load(false);
        Assert.Equal("A", partners.GetAggregatorType());

        partners.SwitchTo("C");
        partners.SwitchTo("B");
        Assert.Equal("C", partners.GetAggregatorType());
    }

    private static int CountGifts(Action act)
    {
        var items = AdsVideoManager.AdsBonuses.GetAllRewardsByItems().Keys.ToList();
        var before = items.ConvertAll(static item => PortfolioManager.Instance.ItemsCount(item));
        act();
        return items.Select((item, i) => PortfolioManager.Instance.ItemsCount(item) - before[i]).Count(static more => more > 0);
    }

    private void Begin()
    {
        Films.AdShowCompleteEvent += (_, _) => _answers.Add("seen");
        Films.AdShowFailedEvent += (_, _) => _answers.Add("failed");
    }

    private string Answers()
    {
        // Who hears of it finds the film's window gone.
        Assert.False(Windows.IsWindowSetuped<LanternShow>());
        string answers = string.Join(", ", _answers);
        _answers.Clear();
        return answers;
    }

    private void Watch()
    {
        _interface.Step(0.1f, times: 165);
        _interface.Press("Leave");
        _interface.Step();
    }

    /// <summary>Nothing is saved on the way out.</summary>
    private void Restart(int seconds)
    {
        int shift = SynchronousDateTime.DebugTimeShift;
        _interface.Dispose();
        SynchronousDateTime.DebugTimeShift = shift + seconds;
        _interface = new InterfaceUnderTest();
        Begin();
    }

    private sealed class Silence : Kernova.Logger.ILogger
    {
        public void Verbose(params object?[] args) { }

        public void Debug(params object?[] args) { }

        public void Info(params object?[] args) { }

        public void Warning(params object?[] args) { }

        public void Error(params object?[] args) { }

        public void Exception(Exception? e, params object?[] args) { }

        public string? GetLogFilePath() => null;
    }

    /// <summary>Has one film.</summary>
    private sealed class Partner(string type) : IAdAggregator
    {
        private bool _hasFilm = true;

        public event Action<bool>? AdLoaded;

        public event Action? AdEnded { add { } remove { } }

        public event Action<bool>? AdRewarded;

        public string GetAggregatorType() => type;

        public void Init() { }

        public void Activate() { }

        public void LoadVideo() { }

        public bool ShowRewardedVideo() => _hasFilm;

        public bool IsVideoAvailable() => _hasFilm;

        public void OnApplicationPause(bool paused) { }

        public void SetConsent(bool consent) { }

        public void Load(bool success) => AdLoaded?.Invoke(success);

        public void Reward()
        {
            _hasFilm = false;
            AdRewarded?.Invoke(true);
        }
    }
}
