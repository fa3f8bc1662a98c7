using UI.Drop;
using UI.Setup.Message;

namespace UI;

/// <summary>A new level and what it brings. The player has it already; when the window closes, it flies to its counters.</summary>
public sealed class SectionLevelUp : WindowSection<Levelup>
{
    [Authored] private Text? _levelValue;
    [Authored] private UIButtonHolder _acceptButtonHolder;
    [Authored] private Text? _rewardListTitle;

    /// <summary>At least one; it grows by copies of the first.</summary>
    [Authored] private List<LevelUpWindowRewardItem> _rewardList = [];

    private UIAbstractButton? _acceptButton;
    private List<TokenReward> _rewards = [];

    public override void InitWith(Levelup? setup)
    {
        if (setup is not null)
        {
            _acceptButton = _acceptButtonHolder.GetOrInstantiate();
            _acceptButton.Alive()?.InitWith(CloseWindowAnimated, "");
            _levelValue.Alive()?.Value = setup.LevelName;
            SetRewards(setup);
        }
        base.InitWith(setup);
    }

    public override void CloseWindowAnimated()
    {
        if (!IsDestroyed && !IsAnimating && !IsClosing)
            LetRewardsFly();
        base.CloseWindowAnimated();
    }

    public override void OnShow()
    {
        base.OnShow();
        AudioManager.PlaySound(SoundEnum.LevelUp);
    }

    protected override void SetText()
    {
        base.SetText();
        SetHeaderText(Localization.String("mobile.levelup.header"));
        _rewardListTitle.Alive()?.Value = Localization.String("reward");
        _acceptButton.Alive()?.SetText(Localization.String("mobile.buttons.collectreward"));
    }

    protected override void OnDestroySection()
    {
        base.OnDestroySection();
        _acceptButton.Alive()?.ClearListeners();
    }

    private void SetRewards(Levelup setup)
    {
        DisableAllListItems(_rewardList);
        _rewards = PortfolioManager.Unite(
            PortfolioManager.LevelConfig?.Levels.Take((setup.FirstLevel - 1)..setup.Level).SelectMany(static level => level.Reward) ?? []);
        for (int i = 0; i < _rewards.Count; i++)
        {
            var item = GetListItem(_rewardList, i);
            item.Init(_rewards[i]);
            item.Owner.Active = true;
        }
    }

    private void LetRewardsFly()
    {
        for (int i = 0; i < _rewards.Count; i++)
            DropHelper.DropReward(_rewards[i], _rewardList[i].Owner);
        _rewards = [];
    }
}

public sealed class LevelUpWindowRewardItem : RootObject
{
    [Authored] private Image? _icon;
    [Authored] private Text? _amount;

    /// <summary>Where there is no text for it.</summary>
    [Authored] private UIDecoratedCountHolder? _countHolder;

    public void Init(TokenReward reward)
    {
        if (_icon.Alive() is { } icon)
            ImageLoader.Instance.SetSpriteToImageIfPresent(icon, JConfigResource.Find(reward.Item)?.Lib?.Icon);
        string count = PriceText.Of(reward.Value);
        if (_amount.Alive() is { } label)
            label.Value = count;
        else
            _countHolder.Alive()?.GetOrInstantiate()?.SetCount(count);
    }
}
