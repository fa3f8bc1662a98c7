using Kernova.UI;
using UI.Setup.Match3;

namespace Match3.Infrastructure;

/// <summary>Asks by plain alerts.</summary>
public sealed class LevelAlerts : ILevelWindows
{
    /// <summary>Only after a loss is there something to ask.</summary>
    public void ShowStart(M3Level level, BOOSTER_TYPE[] chosen, bool isAfterLoss, Action<BOOSTER_TYPE[]?> onAnswer)
    {
        if (level.IsLost)
            InterfaceController.Instance.ShowWindow(new LevelLost(isAgain => onAnswer(isAgain ? chosen : null)));
        else
            onAnswer(chosen);
    }

    public void ShowWin(M3Level level, Action onClosed) => InterfaceController.Instance.ShowWindow(new LevelWon(level.CoinsReward, onClosed));

    public void ShowLives(string? lostLevel, Action onClosed) => InterfaceController.Instance.ShowWindow(new NoLives(onClosed));

    public void ShowEnd(TokenEndLevelsMessage message) => InterfaceController.Instance.ShowWindow(new LevelsEnded(message));
}
