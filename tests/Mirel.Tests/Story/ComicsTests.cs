using Mirel.Story;
using Mirel.Tests.Ui;

namespace Mirel.Tests.Story;

public sealed class ComicsTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();

    public void Dispose() => _interface.Dispose();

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
}
