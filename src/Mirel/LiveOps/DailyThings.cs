using Kernova.UI;
using UI;

namespace Mirel.LiveOps;

/// <summary>What waits for the player every day, each with its button on the main bar.</summary>
public static class DailyThings
{
    public static void RegisterPanels(PanelsVisiblityManager panels)
    {
        panels.RegisterPanel(DailyBonusForRetentionManager.Instance);
        panels.RegisterPanel(UIWheelOfFortuneController.Instance);
        panels.RegisterPanel(UIAdvertisementController.Instance);
        panels.RegisterPanel(UINewsController.Instance);
    }

    /// <summary>Each shows alone: closing it gives the next one its turn.</summary>
    public static void RegisterSteps()
    {
        var windows = UIAutoShowWindowsController.Instance;
        windows.SetStep(AutoShowStep.News, static () =>
        {
            UINewsController.Instance.ShowPopupNews();
            return InterfaceController.Instance.HasActiveWindows;
        });
        windows.SetStep(AutoShowStep.DailyBonus, static () =>
        {
            DailyBonusForRetentionManager.Instance.CheckDailyBonus();
            return InterfaceController.Instance.HasActiveWindows;
        });
        Neighbours.Course.Ready += AdsVideoManager.Instance.RewardForCrashedVideo;
        DailyBonusForRetentionManager.Instance.OnUpdate += windows.ProcessAutoShowingWindows;
    }
}
