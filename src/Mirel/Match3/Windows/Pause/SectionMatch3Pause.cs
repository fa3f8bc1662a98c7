using Mirel.App;
using Mirel.Debuggers;
using Mirel.Economy;
using UI.Setup.Match3;

namespace Match3.Windows;

/// <summary>Asks whether the player gives a level up, and tells what that costs.</summary>
public sealed class SectionMatch3Pause : WindowSection<Match3Pause>
{
    [Authored] private LevelTargets _targets = null!;
    [Authored] private Text _loseLifeText = null!;
    [Authored] private string _loseLifeLocalizationKey = "match3.leave.text";
    [Authored] private string _endlessLifeLocalizationKey = "match3.leave.endless";
    [Authored] private GivingUp _givingUp = null!;

    /// <summary>For developers.</summary>
    [Authored] private CheatElement _cheatElement = null!;

    public override bool IsSelfAttachable => true;

    public override void InitWith(Match3Pause? setup)
    {
        base.InitWith(setup);
        _loseLifeText.Value = Localization.String(AbilitiesManager.Instance.IsEndlessLives ? _endlessLifeLocalizationKey : _loseLifeLocalizationKey);
        _targets.ShowProgress();
        _givingUp.Begin();
        _cheatElement.Init();
    }

    /// <summary>Bound to the button that gives up.</summary>
    public void RestartMatch3Game()
    {
        if (IsAnimating || ObjectScene.CurrentM3Level is not { } level)
            return;
        // Nothing is lost where the player can't lose.
        if (ConfigMatch3Tutorial.IsUnlooseLevel(level))
        {
            CloseWindowAnimated();
            return;
        }
        if (!_givingUp.IsConfirmed())
            return;
        Close();
        level.LoseMatch3();
    }

    /// <summary>For developers.</summary>
    public void DebugWinLevel() => EndLevel(static level => level.WinMatch3());

    /// <summary>For developers.</summary>
    public void DebugLoseLevel() => EndLevel(static level => level.LoseMatch3());

    public override void Close()
    {
        _cheatElement.Unsubscribe();
        base.Close();
        _givingUp.End();
    }
    private void EndLevel(Action<M3Level> end)
    {
        if (IsAnimating || ObjectScene.CurrentM3Level is not { } level)
            return;
        UIBorder.CompleteGameFromUI();
        Close();
        end(level);
    }
}
