/*
 * Checks single widgets, screen fades and the row and column layouts by what a player would see.
 * The test framework builds the class anew for each test, so every test works on its own
 * InterfaceUnderTest and disposes it at the end. Most tests copy a template or add a component,
 * set it up, move time on with Step, then compare texts, colours, sizes or sprites. Where no Step
 * stands between a call and its assertion, the effect has to be immediate. The layout test needs
 * neither templates nor time and places plain boxes.
 */
using System.Numerics;
using Kernova.Localizations;
using ui.layout;
using UI.Setup.MainUI;
using Variants;

namespace Mirel.Tests.Ui;

public sealed class WidgetTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();

    public void Dispose() => _interface.Dispose();

    [Theory]
    [InlineData("ui/text-button"), InlineData("ui/icon-button"), InlineData("ui/price-button")]
    public void A_button_that_cannot_be_used_pales_and_gets_its_colours_back(string template)
    {
        // Windows set buttons up before anything in them runs.
        var owner = Assets.Get<SceneObject>(template)!.Copy();
        owner.Active = false;
        var button = owner.Get<UIAbstractButton>()!;
        int clicks = 0;
        button.InitWith(() => clicks++, "Go");
        // The owner is still inactive, so the search has to include inactive objects. The caption
        // is recognised by the "Go" handed to InitWith.
        var caption = owner.GetAllInChildren<Text>(inactive: true).Find(static text => text.Value == "Go")!;
        var color = caption.Color;
        button.Interactable = false;
        // Set twice on purpose. If the second call took the paled colour for the real one, alpha
        // would drop below 0.6 or the caption would not return to its first colour.
        button.Interactable = false;
        Assert.Equal(color.WithAlpha(0.6f), caption.Color);
        button.Interactable = true;
        Assert.Equal(color, caption.Color);
        button.Button!.Press();
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_holder_makes_one_widget_and_leaves_nothing_behind_that_cannot_serve()
    {
        var window = new SceneObject("Window", InterfaceUnderTest.Windows.WindowCanvas!.Owner);
        var holder = Make<UIPurchaseButtonHolder>(window, "ui/price-button");
        holder.SetPrice(new TokenPriceCurrency("resources/real", 250, TokenPriceCurrency.PriceType.resource));
        Assert.Same(holder.GetOrInstantiate(), holder.GetOrInstantiate());
        // Only the end of the caption is compared, so something may stand before the price as long
        // as a space parts them.
        Assert.Contains(holder.Owner.GetAllInChildren<Text>(inactive: true), static text => text.Value.EndsWith(" 250", StringComparison.Ordinal));
        // The count template does not fit a purchase button. The holder must drop the old widget,
        // keep no child, and report exactly one fault, which Assert.Single both checks and
        // returns.
        holder.ReplaceElement(Assets.Get<SceneObject>("ui/count"));
        Assert.Equal(0, holder.Owner.Children.Count);
        Assert.Contains("not found in prefab", Assert.Single(_interface.Faults));
    }

    [Fact]
    public void Variants_switch_together_and_blend()
    {
        var page = Assets.Get<SceneObject>("gallery/widgets")!.Copy();
        var guide = page.Find("Guide")!.Area!;
        var variants = page.Find("Variants")!.Get<LayoutVariantsManager>()!;
        variants.SetVariant(1);
        // Position and sprite are compared as one pair, since one switch has to change both.
        Assert.Equal((new Vector2(-40, 0), "ui/button-blue"), (guide.AnchoredPosition, guide.Get<Image>()!.Sprite!.Name));
        variants.SetVariant(variants.VariantsCount);
        variants.SetVariableVariant(0, 1, 0.5f);
        // A position can stand halfway at 0.5 but a sprite cannot, so a whole picture is expected
        // beside the blended x of 5.
        Assert.Equal((new Vector2(5, 0), "ui/button-green"), (guide.AnchoredPosition, guide.Get<Image>()!.Sprite!.Name));
    }

    [Fact]
    public void A_text_writes_itself_and_tells_once_when_it_is_done()
    {
        var text = new SceneObject("Tale", InterfaceUnderTest.Windows.InterfaceCamera!.Owner.Parent).Add<UIDynamicText>();
        int done = 0;
        text.SetDynamic("Hi <b>you</b>!", () => done++);
        _interface.Step(0.03f);
        // Without its tags the text has 7 characters, "Hi you!". After one step of 0.03 it must
        // have begun but be far from done.
        Assert.InRange(text.ShownCharacters, 1, 3);
        text.CompleteImmediate();
        _interface.Step(0.03f, times: 5);
        // A finished text reports int.MaxValue, not its length. The five further steps would bring
        // out a second call of the callback.
        Assert.Equal((int.MaxValue, 1), (text.ShownCharacters, done));
        text.SetDynamic("Again", () => done++);
        // Plain text replaces the one still being written, whose callback must then be dropped:
        // done stays at 1.
        text.SetText("Over");
        _interface.Step(0.1f, times: 5);
        Assert.Equal(1, done);
    }

    [Fact]
    public void Every_fade_ends_and_tells_it()
    {
        var told = new List<string>();
        ScreenFader.SetVisibility(true, 0, () => told.Add("dark"));
        _interface.Step(0.02f, times: 5);
        // Five steps of 0.02 make 0.1, and the first fade has not told its end by then.
        Assert.Empty(told);
        // Starting another fade ends the first, whose callback runs inside this very call, as no
        // step comes before the assertion.
        ScreenFader.SetVisibility(false, 1, () => told.Add("light"));
        Assert.Equal(["dark"], told);
        _interface.Step(0.1f, times: 12);
        // The screen is already light after 1.2 of stepping, so there is nothing to wait for and
        // the callback comes at once.
        ScreenFader.SetVisibility(false, 1, () => told.Add("still light"));
        Assert.Equal(["dark", "light", "still light"], told);
    }

    /// <summary>Else it would keep every touch from the game.</summary>
    [Fact]
    public void A_fade_that_is_taken_back_at_once_leaves_nothing_over_the_screen()
    {
        ScreenFader.SetVisibility(true, 1);
        ScreenFader.SetVisibility(false, 1);
        _interface.Step(0.1f, times: 2);
        // The fader may be gone or merely inactive. Comparing with true accepts both, as a missing
        // one gives null.
        Assert.NotEqual(true, Game.Current.Scenes.Find<ScreenFader>()?.Owner.Active);
    }

    [Fact]
    public void Crystals_are_counted_when_they_arrive_and_losses_show_at_once()
    {
        var wallet = PortfolioManager.Instance.Crystals;
        int had = wallet.Count;
        var button = Assets.Get<SceneObject>("UI/MainUI.CrystalsCommonButton")!.Copy(Game.Current.Scenes.Find("TopLeft")).Get<CrystalsCommonUIButton>()!;
        button.Init(CrystalsCommonButton.Create());
        button.Show();
        var label = button.Owner.Find("Count")!.Get<Text>()!;
        wallet.AddPrize(1200, waitForDrop: true);
        _interface.Step(0.1f, times: 20);
        // Twenty steps have passed since the prize was added, yet the label keeps the old number
        // until the drop is reported.
        Assert.Equal(Written(had), label.Value);
        button.DropFinished("resources/real", wallet.Count + 1);
        button.DropFinished("resources/real", wallet.Count);
        _interface.Step(0.1f, times: 2);
        // Shortly after the drop the label has left the old number, and twelve steps later it
        // stands at the new one, so it counts up over time.
        Assert.NotEqual(Written(had), label.Value);
        _interface.Step(0.1f, times: 12);
        Assert.Equal(Written(had + 1200), label.Value);
        wallet.SetToZero();
        // No step precedes this, so a loss must be written without counting down.
        Assert.Equal("0", label.Value);

        // Groups digits with a space whatever the machine's culture: 1200 becomes "1 200".
        static string Written(int count) => count.ToString("N0", new System.Globalization.NumberFormatInfo { NumberGroupSeparator = " " });
    }

    [Fact]
    public void A_countdown_warns_and_stays_at_nothing()
    {
        var panel = Assets.Get<SceneObject>("ui/timer")!.Copy(InterfaceUnderTest.Windows.InterfaceCamera!.Owner.Parent).Get<UITimerPanel>()!;
        var label = panel.Owner.Find("Text")!.Get<Text>()!;
        int now = SynchronousDateTime.UtcNowTimeStamp;
        CountdownTimer.Init(panel, now + 3 * 3600, 0, StringFormatter.TimeFormat.Default);
        _interface.Step(times: 2);
        var plate = panel.Owner.Find("Plate")!.Get<Image>()!;
        // Must be read before the timer is set to a past time below, because the warning is
        // recognised by a different sprite.
        var calm = plate.Sprite;
        Assert.False(CountdownTimer.Init(panel, now + 3 * 3600, 2, StringFormatter.TimeFormat.Default).isWarningTimeLeft);
        // The end lies ten seconds back. The label has to stop at zero and not run into negative
        // time.
        CountdownTimer.Init(panel, now - 10, 5, StringFormatter.TimeFormat.Default);
        _interface.Step(times: 2);
        Assert.Equal("00:00", label.Value);
        Assert.NotEqual(calm, plate.Sprite);
    }

    [Fact]
    public void A_compact_countdown_hides_and_comes_back_to_warn()
    {
        var panel = Assets.Get<SceneObject>("ui/timer")!.Copy(InterfaceUnderTest.Windows.InterfaceCamera!.Owner.Parent).Get<UITimerPanel>()!;
        var plate = panel.Owner.Find("Plate")!.Get<CanvasGroup>()!;
        int now = SynchronousDateTime.UtcNowTimeStamp;
        CountdownTimer.InitCompact(panel, now + 3 * 3600, 0, StringFormatter.TimeFormat.Default);
        // 290 steps of 0.1 make 29 seconds, with the plate still fully visible. The next 20 make
        // 31, so it hides in between.
        _interface.Step(0.1f, times: 290);
        Assert.Equal(1, plate.Alpha);
        _interface.Step(0.1f, times: 20);
        Assert.Equal(0, plate.Alpha);
        // The ordinary Init on the same panel must bring back a plate that the compact countdown
        // has hidden.
        CountdownTimer.Init(panel, now + 3600, 0, StringFormatter.TimeFormat.Default);
        _interface.Step(0.1f, times: 5);
        Assert.Equal(1, plate.Alpha);
    }

    [Fact]
    public void Pictures_keep_their_shape_and_guests_their_pose()
    {
        var page = Assets.Get<SceneObject>("gallery/widgets")!.Copy().Find("Third")!;
        page.Active = true;
        _interface.Step(times: 5);
        Assert.Equal((96, 64), (page.Find("Wide")!.Area!.Size.X, page.Find("Square")!.Area!.Size.X));
        page.Find("Pictures")!.Area!.Size = new Vector2(400, 80);
        _interface.Step(times: 5);
        var german = Assets.Get<Sprite>("flags/de")!;
        // Wide was 96 where Square was 64, a ratio of 1.5, so a height of 80 gives 120. Ribbon
        // follows the proportions of its flag.
        Assert.Equal((120, 80 * german.Size.X / german.Size.Y), (page.Find("Wide")!.Area!.Size.X, page.Find("Ribbon")!.Area!.Size.X));

        var guest = page.Find("Waving")!;
        guest.Get<AnimatorWithCachedStateComponent>()!.ActivateTrigger("wave", immediately: true);
        _interface.Step(times: 2);
        // Switching the guest off and on must not throw its animation back to the first state.
        guest.Active = false;
        _interface.Step(times: 2);
        guest.Active = true;
        _interface.Step(times: 2);
        Assert.Equal("waving", guest.Get<StateAnimator>()!.State);
    }

    [Fact]
    public void A_stored_effect_that_comes_back_early_flows_for_its_whole_time()
    {
        // Inactive until both components are added and the time is set, so the emitter does not
        // start without its 2 seconds.
        var effect = new SceneObject("Effect") { Active = false };
        var particles = effect.Add<Particles>();
        Members.Of(typeof(ParticlesAutoEmitter)).Find("time")!.Set(effect.Add<ParticlesAutoEmitter>(), 2f);
        effect.Active = true;
        _interface.Step(0.1f, times: 15);
        // Switched off after 1.5 of 2 seconds. The time must start afresh: 1.5 later it still
        // emits, although 3 have passed in all, and at 2.2 it has stopped.
        effect.Active = false;
        effect.Active = true;
        _interface.Step(0.1f, times: 15);
        Assert.True(particles.Emits);
        _interface.Step(0.1f, times: 7);
        Assert.False(particles.Emits);
    }

    [Fact]
    public void Rows_and_columns_place_what_is_no_widget()
    {
        var (small, large) = (new Box(10, 20), new Box(30, 40));
        var row = new RowLayout(4, 4, 5, HAlign.RIGHT, VAlign.BOTTOM);
        var container = new Container(row, userWidth: 100, userHeight: 100);
        container.Add(large, 0);
        // Index 0 puts small before large.
        container.Add(small, 0);
        container.Arrange();
        // Width is 4 + 10 + 5 + 30 + 4 = 53, and height is 4 + 40 + 4 = 48, from the tallest box.
        Assert.Equal((53, 48), (row.width, row.height));
        // Counted back from 100: large starts at 100 - 4 - 30 = 66 and small at 66 - 5 - 10 = 51.
        // Vertically they start at 100 - 4 - 20 = 76 and 100 - 4 - 40 = 56.
        Assert.Equal((51, 76, 66, 56), (small.posX, small.posY, large.posX, large.posY));
        container.Add(small, 7);
        container.layout = new ColumnLayout(4, 4, 5, HAlign.CENTER, VAlign.TOP);
        // No Arrange is called, so setting the layout has to place the boxes. Centred, small
        // starts at (100 - 10) / 2 = 45 and large at 35. Small then covers 76 to 96 and large 31
        // to 71, 5 apart.
        Assert.Equal((45, 76, 35, 31), (small.posX, small.posY, large.posX, large.posY));
        // Small was added twice, the second time with an index past the end, but is held once. Two
        // boxes remain, so index 2 finds nothing.
        Assert.Null(container.RemoveAt(2));
    }

    /// <summary>
    /// Has a fixed size and no scene object, so a layout can work on it only through the positions
    /// it writes.
    /// </summary>
    private sealed class Box(float boxWidth, float boxHeight) : ILayoutObject
    {
        public SceneObject? transform => null;

        public float posX { get; set; }

        public float posY { get; set; }

        public float width => boxWidth;

        public float height => boxHeight;
    }

    /// <summary>
    /// Builds a holder as a template would contain it. The prefab member is looked up by name, so
    /// renaming it breaks this at run time and not when compiling.
    /// </summary>
    private static T Make<T>(SceneObject parent, string template) where T : UIPrefabHolderBase, new()
    {
        var owner = new SceneObject("Holder", parent);
        owner.Add<Area>();
        var holder = owner.Add<T>();
        Members.Of(typeof(T)).Find("prefab")!.Set(holder, Assets.Get<SceneObject>(template));
        return holder;
    }
}
