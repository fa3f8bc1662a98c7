using Match3.ECS.Listeners;

namespace Match3.Windows;

/// <summary>What the player gathers over several levels, and loses with one: the level of the magic scroll, and the coins in the piggy bank.</summary>
public sealed class LevelBonuses : ILevelBonuses, ICoinCollectedListener
{
    public static bool AreAtStake => IsScrollAtStake || PiggyBank.IsPigEnabled;

    public static bool IsScrollAtStake => LevelNeighbours.MagicScroll.Progress > 0;

    public bool CollectCoinsAtGametime => PiggyBank.IsFeatureStarted;

    private static UIPiggyBankPanelController PiggyBank => UIPiggyBankPanelController.Instance;

    public void Begin(ListenersHolder board)
    {
        if (!PiggyBank.IsFeatureStarted)
            return;
        PiggyBank.Initialize();
        PiggyBank.ChangeVisibility(false);
        board.Subscribe<ICoinCollectedListener>(this);
    }

    public void OnCoinCollected(int coinAmount, IntVector2 position)
    {
        var pixel = Camera.Main!.WorldToScreen(ViewFacade.PositionToWorld(position));
        PiggyBank.AddCoins(coinAmount, InterfaceController.Instance.InterfaceCamera!.ScreenToWorld(pixel).AsVector2(), showPig: true);
    }

    public void OnGameComplete()
    {
        PiggyBank.ShowPig(false);
        PiggyBank.ResetCoins();
    }

    public void Reset()
    {
        if (IsScrollAtStake)
            LevelNeighbours.MagicScroll.ResetProgress();
        if (!PiggyBank.IsPigEnabled)
            return;
        PiggyBank.ResetCoins();
        PiggyBank.ChangeVisibility(false);
    }

    public void End()
    {
        if (!PiggyBank.IsFeatureStarted)
            return;
        PiggyBank.ResetCoins();
        PiggyBank.ChangeVisibility(false);
    }
}
