namespace Match3.Windows;

/// <summary>
/// The way to give a level up. When more than the level is at stake, the first press only warns; the second one loses it.
/// </summary>
public sealed class GivingUp : Component
{
    [Authored] private IlvieThinkingAboutLosingBonuses _ilvieLostBonusBubble;

    private CloseState _closeState;
    private double _warnedSince;

    private enum CloseState
    {
        ShowBubble = 0,
        DoClose = 1,
        ClosingInProcess = 2,
    }

    /// <summary>More than the level was at stake.</summary>
    public bool HasBonuses { get; private set; }

    public void Begin()
    {
        HasBonuses = LevelBonuses.AreAtStake;
        _closeState = CloseState.ShowBubble;
    }

    /// <summary>The player has pressed.</summary>
    /// <returns>True once: all is given up then.</returns>
    public bool IsConfirmed()
    {
        switch (_closeState)
        {
            // Coins may have arrived since the window opened.
            case CloseState.ShowBubble when LevelBonuses.AreAtStake:
                HasBonuses = true;
                (_closeState, _warnedSince) = (CloseState.DoClose, Time.RealNow);
                _ilvieLostBonusBubble.ShowBubble();
                return false;
            // The second half of a double click answers no warning.
            case CloseState.DoClose when Game.Current.Touches.AreOlderThan(_warnedSince):
                return false;
            case CloseState.ShowBubble or CloseState.DoClose:
                _closeState = CloseState.ClosingInProcess;
                _ilvieLostBonusBubble.CloseAnimated();
                LevelNeighbours.Boosters.Clear();
                LevelNeighbours.Bonuses.Reset();
                return true;
            default:
                return false;
        }
    }

    /// <summary>The window comes back from behind another one, such as the bank, without the warning: the next press warns again.</summary>
    protected override void OnEnabled()
    {
        if (_closeState == CloseState.DoClose)
            _closeState = CloseState.ShowBubble;
    }
}
