using GameCommands.KontagentCustomEvents;
using NewUISystem.Items;
using UI.Setup.Match3;

namespace Match3.Windows;

/// <summary>No move is left: the player buys some, or loses.</summary>
public sealed class SectionMatch3AddMoves : WindowSection<Match3AddMoves>
{
    [Authored] private LevelTargets _targets;
    [Authored] private Text _addMovesCostPro;
    [Authored] private Text _addMovesCountPro;
    [Authored] private string _addMovesCountPrefix = "+";
    [Authored] private SceneObject _additionalRewardsPanel;

    /// <summary>At least one; the others are copies.</summary>
    [Authored] private List<UIRewardItemHolder> _additionalRewardHolders = [];

    [Authored] private GivingUp _givingUp;

    private Match3AddMoves? _setup;
    private Action<bool, bool>? _callback;
    private bool _rewardsArePrepared;
    private bool _addMovesConfirmed;

    public override bool IsSelfAttachable => true;

    public override void InitWith(Match3AddMoves? setup)
    {
        base.InitWith(setup);
        (_setup, _callback, _rewardsArePrepared, _addMovesConfirmed) = (setup, setup?.Callback, false, false);
        _addMovesCostPro.Value = PriceText.Of(setup?.PriceInCrystals ?? 0);
        _addMovesCountPro.Value = $"{_addMovesCountPrefix}{setup?.MovesCount}";
        _targets.ShowProgress();
        _givingUp.Begin();
        AudioManager.PlaySound(M3SoundEnum.NoMovesLeft);
    }

    public override void OnShow()
    {
        base.OnShow();
        if (!_rewardsArePrepared && _setup is { } setup)
            StartRoutine(PrepareRewards(setup.AdditionalRewards));
        UIPiggyBankPanelController.Instance.ShowPig(false);
    }

    /// <summary>Bound to the price. A second press finds the window closed.</summary>
    public void AddMoves()
    {
        if (_setup is not { } setup || _callback is null || IsTooEarly)
            return;
        if (PortfolioManager.Instance.CrystalsCount < setup.PriceInCrystals)
        {
            InterfaceNeighbours.Bank.OpenForMoves();
            return;
        }
        _addMovesConfirmed = true;
        Close();
    }

    public override void OnCloseButtonPressed()
    {
        if (!IsAnimating && _givingUp.IsConfirmed())
            CloseWindowAnimated();
    }

    public override void Close()
    {
        base.Close();
        if (_callback is not { } callback)
            return;
        _callback = null;
        if (!_addMovesConfirmed)
            LevelNeighbours.Boosters.Clear();
        bool hadBonuses = _givingUp.HasBonuses;
        callback(_addMovesConfirmed, hadBonuses);
        if (hadBonuses)
            new TrackM3ConfirmScrollBuffLoseCommand(LevelBonuses.AreAtStake ? UserAction.Reject : UserAction.Agree, ObjectScene.CurrentM3Level?.Name ?? "").Execute();
    }

    private IEnumerator<Wait> PrepareRewards(List<TokenReward> rewards)
    {
        _additionalRewardsPanel.Active = rewards.Count > 0;
        if (rewards.Count == 0)
            yield break;
        DisableAllListItems(_additionalRewardHolders);
        for (int i = 0; i < rewards.Count; i++)
            GetListItem(_additionalRewardHolders, i).Owner.Active = true;
        yield return Wait.EndOfFrame;
        LevelNeighbours.Boosters.Clear();
        for (int i = 0; i < rewards.Count; i++)
        {
            if (_additionalRewardHolders[i].GetOrInstantiate() is not { } item)
                continue;
            item.SetImageAndCount(rewards[i], isNeedShowCount: true);
            for (int count = rewards[i].Value; count > 0; count--)
                LevelNeighbours.Boosters.Prepare(rewards[i], item.Owner.Area!);
        }
        // Not before: another window may have covered this one meanwhile.
        _rewardsArePrepared = true;
    }
}
