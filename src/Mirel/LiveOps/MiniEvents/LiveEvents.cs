using Mirel.Debuggers;
using UI;
using UI.Setup.Info;

namespace Mirel.LiveOps;

/// <summary>The events that come and go, with their buttons and windows.</summary>
public static class LiveEvents
{
    public static void RegisterPanels(PanelsVisiblityManager panels)
    {
        panels.RegisterPanel(UIBeanTreeController.Instance);
        panels.RegisterPanel(UIMagicScrollController.Instance);
    }

    public static void RegisterSteps()
    {
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.BeanTree, UIBeanTreeController.Instance.TryShowWindows);
        UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.MagicScroll, UIMagicScrollController.Instance.TryShowWindows);
        AddTestWindows();
    }

    private static void AddTestWindows()
    {
        const string Group = "Live events";
        foreach (var type in Enum.GetValues<TokenMiniEventWindow.WindowType>())
        {
            TestWindows.Add(Group, $"Tree, {type}", () => BeanTreeInfo.Create(Find(MiniEvents.EventType.ProgressStair, type)!));
            // A scroll never fails.
            if (type != TokenMiniEventWindow.WindowType.Fail)
                TestWindows.Add(Group, $"Scroll, {type}", () => MagicScrollInfo.Create(Find(MiniEvents.EventType.BuffAccumulator, type)!));
        }
    }

    private static TokenMiniEventWindow? Find(MiniEvents.EventType type, TokenMiniEventWindow.WindowType window) =>
        (MiniEvents.Instance.ActiveEvent(type) ?? BalanceManager.Instance.GetMiniEventsForSegment(null)?.Events.Find(evt => evt.EventType == type))?.GetWindow(window);
}
