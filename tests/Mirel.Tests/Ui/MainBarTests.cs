using System.Numerics;
using UI.Setup.MainUI;

namespace Mirel.Tests.Ui;

public sealed class MainBarTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();

    public void Dispose() => _interface.Dispose();

    [Fact]
    public void Buttons_keep_the_order_of_their_group()
    {
        var row = new SceneObject("Row");
        var group = new OrderedContainer(row, ["A", "B", "C"]);
        var first = Attach("B");
        foreach (string name in new[] { "C", "A", "B" })
            Attach(name);
        Assert.Equal("A B B C", Order());
        Assert.Same(first, row.Children[1]);
        Assert.True(group.TryGetAttached("MainUI.C", out var found) && found.MainTransform.Name == "C");

        row.Children[0].Destroy();
        _interface.Step();
        Attach("A");
        Assert.Equal("A B B C", Order());

        SceneObject Attach(string name)
        {
            var made = new SceneObject(name);
            group.Attach(made.Add<BarButton>(), name);
            return made;
        }

        string Order()
        {
            var names = new List<string>();
            foreach (var child in row.Children)
                names.Add(child.Name);
            return string.Join(' ', names);
        }
    }

    [Fact]
    public void The_bar_keeps_away_from_what_covers_the_screen()
    {
        var settings = InterfaceController.Instance.GetActiveWindow("MainUI.SettingsButton")!.Owner.Parent!.Area!;
        _interface.Step();
        float right = settings.WorldRect.Right, top = settings.WorldRect.Top;
        Screen.Resize(960, 640, safeArea: new Rect(0, 0, 900, 600));
        _interface.Step();
        Assert.Equal((52, 40), (MathF.Round(right - settings.WorldRect.Right), MathF.Round(top - settings.WorldRect.Top)));
        Assert.Equal(new Vector2(0, 60), SetCanvasBounds.HorizontalIndents);
    }

    [Theory]
    [InlineData(1280, 720), InlineData(900, 900), InlineData(720, 1280)]
    public void Buttons_keep_clear_of_each_other_however_many_there_are(int width, int height)
    {
        Screen.Resize(width, height);
        var bar = InterfaceController.Instance.GetActiveWindow("MainUI.SettingsButton")!.Owner.Parent!.Parent!;
        foreach (var (group, count, side) in new[] { ("Left", 7, 67), ("Right", 7, 67), ("BottomLeft", 5, 96), ("Bottom", 4, 90) })
        {
            for (int i = 0; i < count; i++)
                new SceneObject($"{group} {i}", bar.Find(group)).Add<Area>().Size = new Vector2(side);
        }
        _interface.Step(times: 3);
        var buttons = bar.GetAllInChildren<Area>().FindAll(static area => area.Owner.Parent!.Get<GrowingGroup>() is not null);
        Assert.True(buttons.Count >= 23);
        Assert.DoesNotContain(buttons, one => buttons.Exists(other => other != one && other.WorldRect.Overlaps(one.WorldRect)));
    }

    [Theory]
    [InlineData(64, 0.1f), InlineData(0, 0.5f)]
    public void A_strip_at_the_lower_edge_moves_up_where_that_is_covered(int covered, float bottom)
    {
        var strip = new SceneObject("Strip").Add<SafeBottomPadding>();
        Screen.Resize(960, 640, safeArea: new Rect(0, covered, 960, 640 - covered));
        _interface.Step();
        Assert.Equal(bottom, strip.Owner.Area!.Anchors.Min.Y, 0.001f);
    }

    [Fact]
    public void Where_an_offer_is_only_looked_at_the_plain_counter_stands_in_its_place()
    {
        var button = (CrystalsOfferUIButton)InterfaceController.Instance.GetUIButton(CrystalsOfferButton.Create())!;
        var charger = new DynamicCharges();
        button.SetValueCharger(charger);
        button.SetPanelState(UIPanelState.Passive);
        charger.SetValueImmediate(77);
        _interface.Step();
        Assert.Equal("77", Shown());
        Assert.False(button.Owner.Find("Timer")!.ActiveInTree);
        button.SetPanelState(UIPanelState.None);
        _interface.Step();
        Assert.Equal("77", Shown());
        Assert.True(button.Owner.Find("Timer")!.ActiveInTree);

        string Shown() => Assert.Single(button.Owner.GetAllInChildren<Text>(), static text => text.Owner.Name == "Count").Value;
    }

    [Fact]
    public void The_settings_button_slides_out_for_a_window_and_in_again()
    {
        var button = InterfaceController.Instance.GetActiveWindow("MainUI.SettingsButton")!;
        var visual = button.Owner.Find("Visual")!;
        _interface.Wait();
        _interface.Wait();
        Assert.Equal((true, 0), (button.Owner.Active, visual.LocalPosition.X));
        _interface.Press("SettingsButton");
        _interface.Step(0.25f);
        Assert.InRange(visual.LocalPosition.X, 54, 56);
        _interface.Wait();
        Assert.False(button.Owner.Active);
        InterfaceController.Instance.BackButtonPressed();
        _interface.Wait();
        _interface.Wait();
        Assert.Equal((true, 0), (button.Owner.Active, visual.LocalPosition.X));
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void A_window_button_comes_with_its_feature_and_opens_its_window()
    {
        var button = (IUIPanel)InterfaceController.Instance.GetActiveWindow("MainUI.ChestsButton")!;
        Assert.False(button.IsShowed);
        SaveFacade.Match3.AddCompletedLevel("6");
        SignalsContext.Dispatch(EventEnum.Match3LevelCompleted, "6");
        Assert.True(button.IsShowed);
        // Such a tap was meant for what lay there before.
        _interface.Press("ChestsButton");
        Assert.True(button.IsShowed);
        _interface.Step(0.1f, times: 5);
        _interface.Press("ChestsButton");
        Assert.Equal("Chest.Chests", _interface.Opened[^1]);
        Assert.False(button.IsShowed);
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void Rules_say_which_panels_show_over_a_window()
    {
        var rules = Newtonsoft.Json.JsonConvert.DeserializeObject<JConfigPanelsVisiblity>("""
            { "windows": [
                { "setup": "Shop", "panels": ["coins|passive,nocoin", "unknown", "lives"] },
                { "setup": "Shop", "panels": ["quests"] } ] }
            """);
        var manager = new SceneObject("Manager").Add<PanelsVisiblityManager>();
        var panels = new[] { "coins", "lives", "quests" }.Select(id => new Panel(id)).ToList();
        panels.ForEach(manager.RegisterPanel);
        manager.Init(rules);

        manager.OnShowWindow("Shop");
        Assert.Equal(["coins Passive, NoCoin", "lives None", "quests hidden"], panels.Select(panel => panel.State));
        manager.OnShowWindow("Other");
        Assert.Equal(["coins hidden", "lives hidden", "quests hidden"], panels.Select(panel => panel.State));
        Assert.False(manager.IsActive);
        manager.OnHideWindow("Other");
        Assert.Equal(["coins None", "lives None", "quests None"], panels.Select(panel => panel.State));
    }

    [Theory]
    [InlineData(15, true)]
    [InlineData(25, false)]
    public void A_touch_beside_a_button_still_finds_it(int distance, bool isHit)
    {
        _interface.Wait();
        _interface.Wait();
        var button = InterfaceController.Instance.GetActiveWindow("MainUI.SettingsButton")!.Owner.Find("Visual")!;
        var rect = button.Area!.WorldRect;
        var point = new System.Numerics.Vector2(rect.X - distance + Screen.Width / 2f, rect.Y + rect.Height / 2 + Screen.Height / 2f);
        Assert.Equal(isHit, Game.Current.Touches.Find(point).Target == button);
    }

    private sealed class BarButton : Component, IBaseUIButton
    {
        public SceneObject MainTransform => Owner;
    }

    private sealed class Panel(string id) : IMainUIPanel
    {
        public string Id => id;

        public string State { get; private set; } = "";

        public void InitPanel() { }

        public void SetActiveInInterface(bool isNeedShow, UIPanelState state) => State = isNeedShow ? $"{id} {state}" : $"{id} hidden";
    }
}
