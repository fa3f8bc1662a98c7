using UI;

namespace Match3.Windows;

/// <summary>What a level has brought, side by side, until it flies to its counters. The player has it already.</summary>
public sealed class WonRewards : Component
{
    [Authored] private WonResourcePanel _simpleWonCoinsPanel;
    [Authored] private WonResourcePanel _simpleWonEnergyPanel;

    /// <summary>Takes the place of the crystals once the player has a piggy bank.</summary>
    [Authored] private PanelPiggyBank _piggyBankPanel;

    /// <summary>Beside the pig.</summary>
    [Authored] private WonResourcePanel _piggyEnergyPanel;

    /// <summary>Hears "Show" and "FadeOut".</summary>
    [Authored] private StateAnimator _wonAnimator;

    /// <summary>Keeps the rewards in their places while they leave.</summary>
    [Authored] private LayoutGroup _wonLine;

    private IWonResourcePanel? _wonCoinsPanel;
    private IWonResourcePanel? _wonEnergyPanel;

    /// <summary>The crystals are in a pig. It is not among the others: somebody holds it.</summary>
    public bool IsPiggyBankUsed { get; private set; }

    /// <param name="coins">In crystals.</param>
    public void Init(int coins, int energy)
    {
        IsPiggyBankUsed = UIPiggyBankPanelController.Instance.IsFeatureStarted && coins > 0;
        _wonCoinsPanel = coins <= 0 ? null : IsPiggyBankUsed ? _piggyBankPanel : _simpleWonCoinsPanel;
        _wonEnergyPanel = !EnergyFeature.IsActive || energy <= 0 ? null : IsPiggyBankUsed ? _piggyEnergyPanel : _simpleWonEnergyPanel;
        _simpleWonCoinsPanel.SetActive(false);
        _simpleWonEnergyPanel.SetActive(false);
        _piggyEnergyPanel.SetActive(false);
        _piggyBankPanel.SetActive(false);
        _wonCoinsPanel?.Initialize(coins);
        _wonEnergyPanel?.Initialize(energy);
        _wonAnimator.Reset();
        _wonLine.Enabled = true;
        Owner.Active = false;
    }

    public void Appear()
    {
        if (_wonCoinsPanel is null && _wonEnergyPanel is null)
            return;
        Owner.Active = true;
        _wonAnimator.SetTrigger("Show");
        _wonEnergyPanel?.SetPanelVisibleAnimated(true);
        if (!IsPiggyBankUsed)
            _wonCoinsPanel?.SetPanelVisibleAnimated(true);
    }

    public void ShowPig()
    {
        _piggyBankPanel.SetActive(true);
        _piggyBankPanel.SetPanelVisibleAnimated(true);
    }

    public void FadeOut()
    {
        _wonAnimator.SetTrigger("FadeOut");
        _wonLine.Enabled = false;
    }

    /// <summary>Ends when the crystals have landed.</summary>
    public IEnumerator<Wait> FlyToCounters()
    {
        if (_wonEnergyPanel is not null)
            Game.Current.Routines.Start(_wonEnergyPanel.SubtractResource());
        if (_wonCoinsPanel is not null)
            yield return Game.Current.Routines.Start(_wonCoinsPanel.SubtractResource());
    }
}
