using Kernova.Social;
using Match3.Infrastructure;
using Mirel.Tests.Ui;
using UI.Setup.Match3;
using Viral;

namespace Mirel.Tests.Social;

/// <summary>Lives travel between friends, each friend once a day.</summary>
public sealed class FriendTests : IDisposable
{
    private const string Ask = ViralModel.ASK_LIFE_REQUEST_DATA;
    private const string Gift = ViralModel.SEND_LIFE_REQUEST_DATA;

    private readonly InterfaceUnderTest _interface = new();

    private static InterfaceController Windows => InterfaceUnderTest.Windows;

    private static ViralModel Model => ViralModel.Instance;

    private static string ToAsk => string.Concat(Model.GetFriendsToAsk().Select(static friend => friend.SocialId));

    public void Dispose()
    {
        SynchronousDateTime.DebugTimeShift = 0;
        _interface.Dispose();
    }

    [Fact]
    public void Lives_are_taken_as_far_as_there_is_room_and_each_friend_counts_once()
    {
        var network = new Network("abcdef").Write("a1", Gift).Write("a2", Gift).Write("a3", Ask).Write("b1", Gift).Write("c1", Gift).Write("d1", Gift + " ").Write("e1", Gift);
        Model.Init();
        Assert.Equal("a1 a3 b1 c1 d1 e1", network.Letters);
        int most = ConfigMatch3.Instance.Lives.MaxCount;
        PortfolioManager.Instance.SetLives(most - 3);
        Model.CollectSendedLives();
        Model.CollectSendedLives();
        Assert.Equal((most, "a3 d1 e1"), (PortfolioManager.Instance.LivesAmount, network.Letters));

        network.Reached = "";
        Model.SendLivesByAsks();
        Assert.Single(Model.AskMessages);
        network.Reached = null;
        Model.SendLivesByAsks();
        Assert.Equal((0, "d1 e1"), (Model.AskMessages.Count, network.Letters));
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void A_bad_line_doubles_no_lives()
    {
        var network = new Network("abc") { ForgetsNothing = true }.Write("a1", Gift).Write("b1", Ask);
        Model.Init();
        int most = ConfigMatch3.Instance.Lives.MaxCount;
        PortfolioManager.Instance.SetLives(most - 3);
        for (int i = 0; i < 2; i++)
        {
            Model.CollectSendedLives();
            Model.OpenSession(SocialType.FB);
        }
        Assert.Equal((most - 2, 0), (PortfolioManager.Instance.LivesAmount, Model.SendMessages.Count));

        var late = network.Late = new();
        Model.SendLivesByAsks();
        Model.SendLivesByAsks();
        Assert.Equal(["b"], network.Sent);
        network.Late = null;
        late.Dequeue()();
        Model.OpenSession(SocialType.FB);
        Assert.Empty(Model.AskMessages);

        network.ForgetsNothing = false;
        Model.OpenSession(SocialType.FB);
        Model.OpenSession(SocialType.FB);
        Assert.Equal("", network.Letters);
        Assert.Null(SaveFacade.MiscInfo.SocialSettledRequests);
    }

    [Fact]
    public void Nobody_sees_the_friends_of_whoever_was_logged_in_before()
    {
        var network = new Network("abc");
        var late = network.Late = new();
        Model.Init();
        SocialFacade.CloseSession(SocialType.FB, null);
        _interface.Step(0.5f, times: 4);
        (network.Late, network.Friends, network.IsLoggedIn) = (null, "xy", true);
        late.Dequeue()();
        Assert.Equal("", ToAsk);
        Model.OpenSession(SocialType.FB);
        Assert.Equal("xy", ToAsk);
    }

    [Fact]
    public void Whoever_waits_for_lives_hears_of_those_that_friends_send_meanwhile()
    {
        var network = new Network("abc");
        Model.Init();
        PortfolioManager.Instance.SetLives(0);
        PortfolioManager.Instance.LifeRestoreTime = SynchronousDateTime.UtcNowTimeStamp + 1000;
        network.Write("a1", Gift);
        _interface.Step(1, times: 40);
        Assert.Single(Model.SendMessages);

        // Nobody has to ask for what is there already.
        new PlayerNetworks().AskForLives();
        Assert.True(Windows.IsWindowSetuped<LivesInbox>());
        Model.CollectSendedLives();
        new PlayerNetworks().AskForLives();
        Assert.True(Windows.IsWindowSetuped<LivesAskFriendsList>());
    }

    [Fact]
    public void Whoever_was_asked_can_be_asked_again_after_midnight()
    {
        // From the beginning of a second on: the steps below all fit into it.
        SynchronousDateTime.Synchronize(DateTimeOffset.FromUnixTimeSeconds(SynchronousDateTime.UtcNowTimeStamp).UtcDateTime);
        var network = new Network("abcd") { Reached = "ab" };
        Model.Init();
        int midnight = new LocalDay(TimeZoneInfo.Local, Hour: 0).NextStart(SynchronousDateTime.UtcNowTimeStamp);
        Model.AskLives(Model.GetFriendsToAsk().GetRange(0, 3));
        Assert.Equal("cd", ToAsk);

        // In the very second of midnight the game goes on, and the timer with it.
        SynchronousDateTime.DebugTimeShift += midnight - SynchronousDateTime.UtcNowTimeStamp;
        _interface.Step(times: 2);
        Assert.Equal("cd", ToAsk);
        SynchronousDateTime.DebugTimeShift += 1;
        _interface.Step(times: 2);
        Assert.Equal("abcd", ToAsk);
        Assert.Empty(SaveFacade.MiscInfo.SocialAskLivesTimers);
        Assert.Equal(["ab"], network.Sent);
    }

    [Fact]
    public void A_late_picture_never_lands_on_somebody_else()
    {
        var network = new Network("abc");
        Model.Init();
        Windows.ShowWindow(LivesAskFriendsList.Create(Model.GetFriendsToAsk()));
        _interface.Wait();
        Model.AskLives(Model.GetFriendsToAsk().GetRange(0, 1));
        _interface.Wait();
        var late = new Sprite(Texture.White);
        network.Pictures.Find(static picture => picture.Url.EndsWith('a')).Show!(late);
        var faces = Game.Current.Scenes.FindAll<Image>().FindAll(static image => image.Owner.Name == "Picture" && image.Owner.Path.Contains("Row", StringComparison.Ordinal));
        Assert.NotEmpty(faces);
        Assert.DoesNotContain(faces, image => image.Sprite == late);
        network.Pictures.FindLast(static picture => picture.Url.EndsWith('b')).Show!(late);
        Assert.Single(faces, image => image.Sprite == late);
    }

    /// <summary>Friends are known only after the network has answered, and are back at midnight, also while somebody waits for it.</summary>
    [Fact]
    public void An_empty_list_says_why()
    {
        var network = new Network("ab") { Late = new() };
        Model.Init();
        Windows.ShowWindow(LivesAskFriendsList.Create(Model.GetFriendsToAsk()));
        _interface.Wait();
        Assert.Contains("connection", Reason(), StringComparison.Ordinal);
        while (network.Late.TryDequeue(out var answer))
            answer();
        Assert.Null(Reason());
        network.Late = null;
        Model.AskLives(Model.GetFriendsToAsk());
        Assert.Contains("tomorrow", Reason(), StringComparison.Ordinal);
        SynchronousDateTime.DebugTimeShift += 86_400;
        _interface.Step(1, times: 2);
        Assert.Null(Reason());

        static string? Reason() => Game.Current.Scenes.FindAll<Text>().Find(static text => text.Owner is { Name: "NobodyText", ActiveInTree: true })?.Value;
    }

    [Fact]
    public void Friends_are_chosen_one_by_one_or_all_at_once()
    {
        var network = new Network("abcde");
        Model.Init();
        Windows.ShowWindow(LivesSendFriendsList.Create(Model.GetFriendsToSend()));
        _interface.Wait();
        var all = Toggles("All")[0];
        all.IsOn = true;
        Assert.All(Toggles("First").Concat(Toggles("Second")), static friend => Assert.True(friend.IsOn));
        Toggles("First")[0].IsOn = false;
        Assert.False(all.IsOn);
        _interface.Press("Act");
        Assert.Equal(["bcde"], network.Sent);
        _interface.Wait();
        _interface.Press("Act");
        Assert.Single(network.Sent);
        Toggles("First")[0].IsOn = true;
        Assert.True(all.IsOn);
        _interface.Press("Act");
        Assert.Equal(["bcde", "a"], network.Sent);
        Assert.Empty(_interface.Faults);
    }

    private static List<Toggle> Toggles(string name) => Game.Current.Scenes.FindAll<Toggle>().FindAll(toggle => toggle.Owner.Name == name);
}
