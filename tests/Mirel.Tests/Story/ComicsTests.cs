using Kernova.Commands;
using Kernova.Connection;
using Mirel.Tests.Ui;

namespace Mirel.Tests.Story;

public sealed class ComicsTests : IDisposable
{
    private const string Description = """{ "width": 960, "height": 640, "frames": { "10": {}, "2": { "image": "../secret.png" }, "1": { "image": "one.png", "strings_key": "mobile.ok" } } }""";

    private static readonly byte[] Pixel = Convert.FromBase64String("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==");

    private readonly InterfaceUnderTest _interface = new();
    private readonly RawServer _server = new();

    public void Dispose()
    {
        _server.Dispose();
        _interface.Dispose();
    }

    /// <summary>A description that could not be fetched is asked for again; what is there is not.</summary>
    [Fact]
    public void Comics_come_from_the_server_once()
    {
        _server.On("connection", "cdn_avaliable");
        ConnectionFacade.Settings.CheckFileRepoURL = _server.Address;
        Run(new CheckInternetCommand());

        Assert.False(Run(new DownloadAndRunComics("far", _server.Address)).Success);
        _server.On("comics/far/comics.json", Description);
        _server.On("comics/far/one.png", (_, stream) => stream.WriteAsync(RawServer.Page(Pixel)).AsTask());
        var comics = new DownloadAndRunComics("far", _server.Address);
        Run(comics, static () => InterfaceUnderTest.Windows.HasActiveWindows);
        Assert.Equal("OK", ShownText());
        Next();
        Next();
        Assert.False(comics.Complete);
        Next();
        Assert.True(comics.Success);

        int asked = _server.Requests.Count;
        var again = new DownloadAndRunComics("far", _server.Address);
        Run(again, static () => InterfaceUnderTest.Windows.HasActiveWindows);
        InterfaceUnderTest.Windows.BackButtonPressed();
        Assert.True(again.Success);
        Assert.Equal(asked, _server.Requests.Count);
        Assert.DoesNotContain(_server.Requests, static request => request.Contains("secret"));
        Assert.False(Run(new DownloadAndRunComics("../far", _server.Address)).Success);
    }

    /// <summary>The story waits for it.</summary>
    [Fact]
    public void A_slow_server_is_given_ten_seconds_for_each_file()
    {
        _server.On("connection", "cdn_avaliable");
        ConnectionFacade.Settings.CheckFileRepoURL = _server.Address;
        Run(new CheckInternetCommand());
        var slow = new DownloadAndRunComics("slow", _server.Address);
        _server.On("comics/slow/comics.json", static (_, _) => Task.Delay(Timeout.Infinite));
        slow.Execute();
        _interface.Step(1, times: 9);
        Assert.False(slow.Complete);
        Run(slow, () =>
        {
            _interface.Step(0.1f);
            return false;
        });
        Assert.False(slow.Success);

        // A picture that doesn't come is left out.
        _server.On("comics/slow/comics.json", Description);
        _server.On("comics/slow/one.png", static (_, _) => Task.Delay(Timeout.Infinite));
        var late = new DownloadAndRunComics("slow", _server.Address);
        Run(late, () =>
        {
            _interface.Step(0.1f);
            return InterfaceUnderTest.Windows.HasActiveWindows;
        });
        Assert.Equal("OK", ShownText());
    }

    /// <summary>Three pages, a tap each; whoever taps on or presses Escape as well ends it once.</summary>
    [Theory]
    [InlineData("Tap Tap Tap")]
    [InlineData("Tap Tap Tap Tap Skip")]
    [InlineData("Skip Skip Tap")]
    public void The_intro_ends_once(string taps)
    {
        int ends = 0;
        var comics = new ShowComicsCommand("intro_mirels");
        comics.AddCompleteHandler(_ => ends++);
        comics.Execute();
        Finish();
        foreach (string tap in taps.Split(' '))
        {
            Assert.Equal(0, ends);
            Game.Current.Scenes.Find<ComicsController>()!.Owner.GetAllInChildren<Button>().Find(button => button.Owner.Name == tap)!.Press();
        }
        Finish();
        Assert.Equal(1, ends);
        Assert.Null(Game.Current.Scenes.Get("intro_mirels"));
        Assert.Empty(_interface.Faults);
    }

    /// <summary>The last picture of the story is an act of its own.</summary>
    [Fact]
    public void Skipping_leads_to_the_next_act()
    {
        var comics = new ShowComicsCommand("ending_home");
        comics.Execute();
        Finish();
        var skip = Game.Current.Scenes.Find<TemporaryComicsController>()!.Owner.GetAllInChildren<Button>().Find(static button => button.Owner.Name == "Skip")!;
        skip.Press();
        Finish();
        Assert.False(comics.Complete);
        Assert.True(skip.Owner.Parent!.Find("Page10")!.Active);
        skip.Press();
        Finish();
        Assert.True(comics.Complete);
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void The_back_key_means_the_comics_alone()
    {
        InterfaceUnderTest.Windows.ShowMainUI(isShow: true, force: true);
        var comics = new ShowComicsCommand("ending_home");
        comics.Execute();
        Finish();
        InterfaceUnderTest.Windows.BackButtonPressed();
        Finish();
        Assert.False(InterfaceUnderTest.Windows.IsMainUIActive || InterfaceUnderTest.Windows.HasActiveWindows);
        Input.Press(Key.Escape);
        Finish();
        Assert.True(comics.Complete);
        Assert.True(InterfaceUnderTest.Windows.IsMainUIActive);
        InterfaceUnderTest.Windows.BackButtonPressed();
        Assert.True(InterfaceUnderTest.Windows.IsTopActiveWindow("Choice.ConfirmExit"));
    }

    [Fact]
    public void Each_page_is_heard_when_it_opens()
    {
        AudioManager.Instance.SoundEnabled = true;
        var comics = new ShowComicsCommand("ending_knock");
        comics.Execute();
        var heard = new HashSet<Voice>();
        while (!comics.Complete)
        {
            for (int i = 0; i < 20; i++)
            {
                _interface.Step(0.05f, times: 1);
                heard.UnionWith(Game.Current.Audio.Voices);
            }
            Game.Current.Scenes.Find<TemporaryComicsController>()?.Owner.GetAllInChildren<Button>().Find(static button => button.Owner.Name == "Tap")!.Press();
        }
        Assert.Equal(
            "knock_1 knock_2 knock_3 energy_win storm_returns",
            string.Join(' ', heard.Where(static voice => !voice.Loops).Select(static voice => Path.GetFileName(voice.Sound.Name)).Where(static name => name != "click")));
    }

    private void Finish() => _interface.Step(0.05f, times: 20);

    private static string ShownText() =>
        InterfaceUnderTest.Windows.InterfaceCamera!.Owner.Parent!.GetAllInChildren<ComicsFrameElement>().Single().Owner.GetInChildren<Text>()!.Value;

    private void Next()
    {
        _interface.Press("Next");
        _interface.Step(0.05f, times: 20);
    }

    private T Run<T>(T command, Func<bool>? isDone = null) where T : ICommand
    {
        command.Execute();
        while (!command.Complete && isDone?.Invoke() != true)
        {
            _interface.Step();
            Thread.Sleep(1);
        }
        return command;
    }
}
