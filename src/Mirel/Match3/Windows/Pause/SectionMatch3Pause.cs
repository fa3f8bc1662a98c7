using Mirel.Debuggers;
using UI.Setup.Match3;

namespace Match3.Windows;

/// <summary>Asks whether the player gives a level up, and tells what that costs. In a level that can't be given up it only shows what is left to do.</summary>
public sealed class SectionMatch3Pause : WindowSection<Match3Pause>
{
    [Authored] private LevelTargets _targets;

    /// <summary>What giving up costs, and the button for it.</summary>
    [Authored] private SceneObject _loss;

    /// <summary>For the targets, where there is nothing else.</summary>
    [Authored] private Vector2 _middle;

    [Authored] private Text _loseLifeText;
    [Authored] private string _loseLifeLocalizationKey = "match3.leave.text";
    [Authored] private string _endlessLifeLocalizationKey = "match3.leave.endless";
    [Authored] private GivingUp _givingUp;

    /// <summary>For developers.</summary>
    [Authored] private CheatElement _cheatElement;

    public override bool IsSelfAttachable => true;

    public override void InitWith(Match3Pause? setup)
    {
        base.InitWith(setup);
        _loseLifeText.Value = Localization.String(AbilitiesManager.Instance.IsEndlessLives ? _endlessLifeLocalizationKey : _loseLifeLocalizationKey);
        _targets.ShowProgress();
        _loss.Active = !ConfigMatch3Tutorial.IsUnlooseLevel(ObjectScene.CurrentM3Level);
        if (!_loss.Active)
            _targets.Owner.Area!.AnchoredPosition = _middle;
        _givingUp.Begin();
        _cheatElement.Init();
    }

    /// <summary>Bound to the button that gives up.</summary>
    public void RestartMatch3Game()
    {
        if (IsAnimating || ObjectScene.CurrentM3Level is not { } level || !_givingUp.IsConfirmed())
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
