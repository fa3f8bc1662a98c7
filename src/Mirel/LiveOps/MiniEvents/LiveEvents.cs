using Kernova.UI;
using Mirel.Debuggers;
using Mirel.Economy;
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
        foreach (var type in Enum.GetValues<TokenMiniEventWindow.WindowType>())
        {
            TestWindows.Add("Live events", $"Tree, {type}", () => Find(MiniEvents.EventType.ProgressStair, type) is { } window ? BeanTreeInfo.Create(window) : null);
            TestWindows.Add("Live events", $"Scroll, {type}", () => Find(MiniEvents.EventType.BuffAccumulator, type) is { } window ? MagicScrollInfo.Create(window) : null);
        }
    }

    private static TokenMiniEventWindow? Find(MiniEvents.EventType type, TokenMiniEventWindow.WindowType window) =>
        BalanceManager.Instance.GetMiniEventsForSegment(null)?.Events.Find(evt => evt.EventType == type)?.GetWindow(window);
}
