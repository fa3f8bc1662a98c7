using NewUISystem.Items;

namespace UI;

/// <summary>A chest on the stage. It opens with what the player has won, or just shows what would have been in it.</summary>
public sealed class AdsChestItem : Component
{
    [Authored] private SceneObject _closed;

    /// <summary>Full to the brim.</summary>
    [Authored] private SceneObject _won;
    [Authored] private SceneObject _empty;
    [Authored] private UIRewardItemHolder _rewardHolder;
    [Authored] private Button _button;
    [Authored] private StateAnimator? _anim;

    private Action<AdsChestItem>? _onChosen;

    /// <summary>What flies out of it later; null while it is closed.</summary>
    public RewardImageItem? Reward { get; private set; }

    /// <param name="onChosen">Null for a chest that is only looked at.</param>
    public void Init(Action<AdsChestItem>? onChosen)
    {
        _onChosen = onChosen;
        _button.Interactable = onChosen is not null;
        Show(_closed);
    }

    /// <summary>Bound to a tap in the template.</summary>
    public void Click() => _onChosen?.Invoke(this);

    public void DisableChest() => (_onChosen, _button.Interactable) = (null, false);

    public void OpenWithReward(TokenReward reward)
    {
        DisableChest();
        ShowReward(reward);
        Show(_won);
        _anim.Alive()?.SetTrigger("OpenWithRewards");
    }

    /// <param name="goody">Null when nothing is known of it.</param>
    public void Open(TokenReward? goody)
    {
        Show(_empty);
        if (goody is not null)
            ShowReward(goody);
        _anim.Alive()?.SetTrigger("Open");
    }

    private void Show(SceneObject look)
    {
        foreach (var other in (ReadOnlySpan<SceneObject>)[_closed, _won, _empty])
            other.Active = other == look;
    }

    private void ShowReward(TokenReward reward)
    {
        var view = _rewardHolder.GetOrInstantiate();
        view?.SetImageAndCount(reward, isNeedShowCount: true);
        Reward = view;
    }
}
