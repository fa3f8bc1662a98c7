using Match3.Infrastructure;

namespace Match3.Windows;

/// <summary>What the player gathers over several levels, and loses with one: the level of the magic scroll, and the coins in the piggy bank.</summary>
public sealed class LevelBonuses : ILevelBonuses
{
    public bool CollectCoinsAtGametime => PiggyBank.IsFeatureStarted;

    public static bool AreAtStake => IsScrollAtStake || PiggyBank.IsPigEnabled;

    public static bool IsScrollAtStake => LevelNeighbours.MagicScroll.Progress > 0;

    private static UIPiggyBankPanelController PiggyBank => UIPiggyBankPanelController.Instance;

    public void Reset()
    {
        if (IsScrollAtStake)
            LevelNeighbours.MagicScroll.ResetProgress();
        if (PiggyBank.IsPigEnabled)
            PiggyBank.ResetCoins();
    }
}
