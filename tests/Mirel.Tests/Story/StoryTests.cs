using Kernova.Configs;
using Mirel.Tests.Ui;
using Newtonsoft.Json;
using Scripts.Scripting;
using UI.Setup.Choice;
using UI.Setup.Info;
using UI.Setup.Message;

namespace Mirel.Tests.Story;

/// <summary>However something ends that the story tells, the next follows and whoever waits is told once.</summary>
public sealed class StoryTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();
    private readonly List<string> _ends = [];

    private static UIQueue Queue => InterfaceUnderTest.Windows.UIQueue;

    private static AnswerData[] Answers { get; } = [new("first", "mobile.yes"), new("second", "mobile.ok")];

    public StoryTests() => AudioManager.Instance.MusicEnabled = true;

    public void Dispose() => _interface.Dispose();

    [Fact]
    public void Lines_share_a_window_and_their_callback()
    {
        Tell("talk", Line(), Line(speaker: 1), Line(answers: Answers));
        Tell("other", Line());
        Finish();
        Read();
        Read();
        Assert.Empty(_ends);
        _interface.Press("Answers/Answer");
        Finish();
        Assert.Equal(["talk second"], _ends);
        Read();
        Assert.Equal(["talk second", "other "], _ends);
        Assert.Single(_interface.Opened, static key => key == "Quests.CutsceneDialog");
        AssertOver();
    }

    [Fact]
    public void A_scene_without_a_script_brings_its_gift_after_its_last_line()
    {
        int coins = PortfolioManager.Instance.Coins.Count;
        UIQueueCutscene.AddCutscene(Queue, ConfigManager.GetConfig<JConfigCutScene>(JConfigCutScene.CONFIG_PATH + "daily_done"), () => End("scene")(""));
        Finish();
        // A tap shows the rest of a long line, or the next one.
        for (int tap = 0; tap < 4 && _ends.Count == 0; tap++)
        {
            Assert.Equal(coins, PortfolioManager.Instance.Coins.Count);
            Read();
        }
        Assert.Equal((coins + 5, "scene "), (PortfolioManager.Instance.Coins.Count, Assert.Single(_ends)));
        AssertOver();
    }

    [Theory]
    [InlineData("""{ "config": {} }""", true)]
    [InlineData("""{ "config": { "available": { "start": [{ "event": "Match3LevelCompleted", "item": "70" }] } } }""", false)]
    public void A_scene_without_a_script_has_its_season(string record, bool isAvailable) =>
        Assert.Equal(isAvailable, JsonConvert.DeserializeObject<JConfigCutScene>(record)!.IsAvailable);

    [Fact]
    public void The_pictures_of_a_line_can_be_fetched_before_it_is_said()
    {
        var line = JsonConvert.DeserializeObject<TalkWindowMirelsInstruction>("""{ "Metadata": { "slide": "lamp", "bg": "valley" } }""")!;
        line.PreloadResources();
        Finish();
        Assert.Empty(_interface.Faults);
    }

    /// <summary>A question rises to make room for its answers, and the picture of what can be chosen with it.</summary>
    [Fact]
    public void A_question_never_covers_its_picture()
    {
        Queue.Add(
            new CutsceneDialogData("mobile.ok", 0, [new PersonData("ilvie", null), new PersonData("alfred", null)], slide: "lamp", answers: Answers), static _ => { });
        Finish();
        var scene = InterfaceUnderTest.Windows.InterfaceCamera!.Owner.Parent!;
        var picture = scene.GetInChildren<DialogSlide>()!.Owner.Area!.WorldRect;
        var question = scene.GetInChildren<DialogEmotionEffect>()!.Owner.Area!.WorldRect;
        Assert.True(picture.Y >= question.Top, $"{picture} {question}");
    }

    /// <summary>Whatever comes in between, early or late.</summary>
    [Theory]
    [InlineData(Interruption.None)]
    [InlineData(Interruption.Skip)]
    [InlineData(Interruption.Escape)]
    [InlineData(Interruption.Loading)]
    [InlineData(Interruption.AnotherWindow)]
    [InlineData(Interruption.AnotherWindowAfterATap)]
    [InlineData(Interruption.QuickClicks)]
    [InlineData(Interruption.CloseAll)]
    public void Each_end_is_told_once(Interruption interruption)
    {
        var effect = new CutsceneDialogEffectData("remove_mask theatre", new PersonData("odette", null), null);
        foreach (AbstractUIInstructionData item in (AbstractUIInstructionData[])
            [Line(), Line(answers: Answers), new CutsceneBubbleData("mobile.ok", null, null), new ComixChapterData("mobile.ok", speed: 4), effect])
        {
            foreach (int steps in (int[])[0, 1, 5, 12, 30])
            {
                string when = $"{item} after {steps} steps";
                _ends.Clear();
                Tell("a", item, Line());
                Tell("b", new CutsceneBubbleData("mobile.ok", null, null));
                Tell("c", Line());
                _interface.Step(0.05f, steps);
                Interrupt(interruption);
                for (int i = 0; i < 12 && !Queue.IsIdle; i++)
                {
                    Finish();
                    Tap();
                }
                Finish();
                Assert.True(_ends.Select(static end => end.Split(' ')[0]) is var ends && ends.SequenceEqual(["a", "b", "c"]), $"{when}: {string.Join(", ", ends)}");
                Assert.True(!InterfaceUnderTest.Windows.HasActiveWindows, when + " a window stays");
            }
        }
        AssertOver();
    }

    /// <summary>With the short frames of a real screen.</summary>
    [Fact]
    public void The_back_key_leads_to_the_next_line_while_the_panel_still_comes_in()
    {
        Tell("talk", Line(), Line(speaker: 1));
        _interface.Step(times: 3);
        InterfaceUnderTest.Windows.BackButtonPressed();
        _interface.Step(1 / 60f, times: 90);
        Read();
        Assert.Equal(["talk "], _ends);
        AssertOver();
    }

    /// <summary>The answers take a moment to sink.</summary>
    [Theory]
    [InlineData(Interruption.Skip)]
    [InlineData(Interruption.Escape)]
    [InlineData(Interruption.Loading)]
    public void An_answer_counts_whatever_follows_it_at_once(Interruption interruption)
    {
        Tell("talk", Line(answers: Answers));
        Finish();
        _interface.Press("Answers/Answer");
        Interrupt(interruption);
        Finish();
        Assert.Equal(["talk second"], _ends);
        AssertOver();
    }

    [Fact]
    public void A_skip_takes_what_is_added_on_the_way()
    {
        Queue.Add(Line(), _ =>
        {
            _ends.Add("first");
            Tell("added", Line(answers: Answers));
        });
        Finish();
        _interface.Press("Skip");
        Assert.Equal(["first", "added "], _ends);
        Finish();
        AssertOver();
    }

    [Fact]
    public void What_comes_while_the_window_leaves_is_shown_once()
    {
        Tell("first", Line());
        Finish();
        _interface.Press("Screen");
        _interface.Step();
        Tell("second", Line());
        Finish();
        Assert.Equal(["first "], _ends);
        Read();
        Assert.Equal(["first ", "second "], _ends);
        AssertOver();
    }

    [Fact]
    public void What_has_no_window_ends_at_once()
    {
        Tell("strange", new Strange());
        Assert.Equal(["strange "], _ends);
        Assert.True(Queue.IsIdle);
        _interface.Faults.Clear();
    }

    [Theory]
    [InlineData("question", "no")]
    [InlineData("choice", "first")]
    [InlineData("pictures", "")]
    [InlineData("page", "")]
    [InlineData("effect", "")]
    public void A_loading_ends_other_windows_too(string kind, string answer)
    {
        InterfaceUnderTest.Windows.ShowWindow(kind switch
        {
            "question" => SimpleChoice.CreateYesNO("mobile.ok", "mobile.ok", End(kind)),
            "choice" => CustomChoice.Create("ilvie.title", "mobile.ok", null, [.. Answers], End(kind)),
            "pictures" => FullscreenPicture.Create(["lodger"], () => End(kind)("")),
            "page" => Comix00.Create("Far away", () => End(kind)("")),
            _ => FullscreenSpineEffect.Create("stars_home", () => End(kind)("")),
        });
        Finish();
        _interface.Load(true);
        Finish();
        _interface.Load(false);
        Finish();
        Assert.Equal([kind + " " + answer], _ends);
        AssertOver();
    }

    public enum Interruption
    {
        None,
        Skip,
        Escape,
        Loading,
        AnotherWindow,
        AnotherWindowAfterATap,
        QuickClicks,
        CloseAll,
    }

    private static CutsceneDialogData Line(int speaker = 0, AnswerData[]? answers = null) =>
        new("mobile.ok", speaker, [new PersonData("ilvie", null), new PersonData("alfred", null)], answers: answers);

    private Action<string?> End(string name) => answer => _ends.Add($"{name} {answer}");

    private void Tell(string name, params AbstractUIInstructionData[] items)
    {
        var end = End(name);
        foreach (var item in items)
            Queue.Add(item, end);
    }

    /// <summary>Long enough for everything that moves by itself.</summary>
    private void Finish() => _interface.Step(0.05f, times: 30);

    private void Read()
    {
        _interface.Press("Screen");
        Finish();
    }

    /// <summary>Where the player would: an answer, or anywhere.</summary>
    private void Tap()
    {
        var top = InterfaceUnderTest.Windows.InterfaceCamera!.Owner.Parent!;
        var buttons = top.GetAllInChildren<Button>();
        (buttons.FindLast(static button => button.Owner.Path.Contains("/Answers/", StringComparison.Ordinal))
            ?? buttons.FindLast(static button => button.Owner.Name is "Screen" or "Tap"))?.Press();
    }

    private void Interrupt(Interruption interruption)
    {
        switch (interruption)
        {
            case Interruption.Skip when InterfaceUnderTest.Windows.InterfaceCamera!.Owner.Parent!.GetAllInChildren<Button>().Exists(static button => button.Owner.Name == "Skip"):
                _interface.Press("Skip");
                break;
            case Interruption.Escape:
                InterfaceUnderTest.Windows.BackButtonPressed();
                _interface.Step();
                InterfaceUnderTest.Windows.BackButtonPressed();
                break;
            case Interruption.Loading:
                _interface.Load(true);
                Finish();
                _interface.Load(false);
                break;
            case Interruption.AnotherWindow or Interruption.AnotherWindowAfterATap:
                if (interruption == Interruption.AnotherWindowAfterATap)
                    Tap();
                InterfaceUnderTest.Windows.ShowWindow(CoinsInfo.Create(null));
                Finish();
                InterfaceUnderTest.Windows.CloseWindow<CoinsInfo>();
                break;
            case Interruption.QuickClicks:
                for (int i = 0; i < 8; i++)
                {
                    Tap();
                    Tap();
                    _interface.Step();
                }
                break;
            case Interruption.CloseAll:
                InterfaceUnderTest.Windows.CloseAllWindows();
                break;
        }
    }

    private void AssertOver()
    {
        Assert.True(Queue.IsIdle);
        Assert.False(InterfaceUnderTest.Windows.HasActiveWindows);
        Assert.Empty(_interface.Faults);
        Assert.True(AudioManager.Instance.MusicEnabled, "the music stays off");
    }

    private sealed class Strange() : AbstractUIInstructionData(isSkipable: true)
    {
        public override string GetAnalyticsId() => "strange";
    }
}
