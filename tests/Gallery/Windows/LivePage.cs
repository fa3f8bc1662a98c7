using Events;
using Kernova.Localizations;
using Kernova.UI;
using Mirel.App;
using Mirel.Economy;
using Mirel.LiveOps;
using Mirel.Persistence;
using UI;
using UI.Setup.Info;

namespace Gallery;

/// <summary>
/// Live events in the windows of a level: "live --event teapot --steps 5 --open Win" wins the sixth level. "--event" takes bean_tree,
/// magic_scroll and teapot, also several, and "--left 50" ends them in 50 minutes; "--open" takes Win, Start, Moves, Tree and Scroll, and the
/// last two also with the name of another window, as in "Tree:Start"; "--taps 200,300" taps in these frames. The button "Set progress" lets an
/// open tree grow to the steps, whatever is saved, and "Fall back" an open scroll lose its spells. With the folder of a game,
/// "--data FOLDER", that game goes on with these events.
/// </summary>
internal sealed class LivePage : Component
{
    private static readonly Dictionary<string, Action> Kinds = new()
    {
        ["Win"] = static () =>
        {
            SignalsContext.Dispatch(EventEnum.Match3LevelCompleted, "15");
            SignalsContext.Dispatch(EventEnum.Accumulate, "win_level", 1);
            FeastPage.Kinds["Win"]();
        },
        ["Loss"] = static () => SignalsContext.Dispatch(EventEnum.Accumulate, "win_level", -1),
        ["Start"] = FeastPage.Kinds["Start"],
        ["Moves"] = FeastPage.Kinds["More moves"],
        ["Tree"] = static () => UIBeanTreeController.Instance.ShowInfo(),
        ["Scroll"] = static () => UIMagicScrollController.Instance.ShowInfo(),
        ["Set progress"] = static () =>
        {
            foreach (var view in Game.Current.Scenes.FindAll<minievents.AbstractProgressView>())
            {
                view.DebugProgress = Steps;
                view.SetDebugProgress();
            }
        },
        ["Fall back"] = static () => Game.Current.Scenes.FindAll<minievents.MagicScrollBehaviourComponent>()
            .Find(static scroll => scroll.Owner.ActiveInTree)?.ForceDowngrade(static () => Console.WriteLine("The scroll is back at its beginning")),
    };

    private static int Steps => int.Parse(PlayPage.Option("--steps") ?? "0");

    private readonly HashSet<long> _taps = [.. (PlayPage.Option("--taps") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(long.Parse)];

    public static void Fill(Game game)
    {
        PageFolder.Use("live");
        var course = new Course();
        InterfaceNeighbours.Course = course;
        GameServices.Start();
        Localization.Instance.SetLanguage(PlayPage.Option("--language") ?? "English");
        Begin(PlayPage.Option("--event") ?? "bean_tree,magic_scroll", Steps);
        Assets.Get<SceneObject>("gallery/world")!.Copy().Add<LivePage>();
        GameInterface.Start();
        WindowButtons.Show(Kinds);
        FeastPage.Prepare();
        course.Begin();
    }

    protected override void OnStart()
    {
        switch (PlayPage.Option("--open")?.Split(':'))
        {
            case [var name]:
                Kinds.Named(name)();
                break;
            case [var name, var window]:
                var type = Enum.Parse<TokenMiniEventWindow.WindowType>(window);
                InterfaceController.Instance.ShowWindow(name == "Tree"
                    ? BeanTreeInfo.Create(UIBeanTreeController.Instance.ActiveEvent!.GetWindow(type)!)
                    : MagicScrollInfo.Create(UIMagicScrollController.Instance.ActiveEvent!.GetWindow(type)!));
                break;
        }
    }

    protected override void OnFrame()
    {
        if (_taps.Contains(Time.Frame - Pictures.Beginning))
            InterfaceController.Instance.BackButtonPressed();
    }

    /// <summary>As if they had begun in the game before.</summary>
    private static void Begin(string names, int steps)
    {
        foreach (string level in new[] { "6", "10" })
            SaveFacade.Match3.AddCompletedLevel(level);
        foreach (var evt in BalanceManager.Instance.GetMiniEventsForSegment(null)!.Events.Where(evt => names.Split(',').Contains(evt.Name)))
        {
            SaveFacade.MiniEvents.WriteStartedEvent(evt, "default");
            if (PlayPage.Option("--left") is { } minutes)
                SaveFacade.MiniEvents.GetCachedEvent(evt.Name)!.StartTime -= evt.Duration - int.Parse(minutes) * 60;
            for (int i = 0; i < steps; i++)
                SaveFacade.MiniEvents.IncrementProgress(evt.Name);
        }
        SaveFacade.Instance.Save();
    }

    private sealed class Course : IGameCourse
    {
        public event Action? Ready;

        public void Begin() => Ready?.Invoke();
    }
}
