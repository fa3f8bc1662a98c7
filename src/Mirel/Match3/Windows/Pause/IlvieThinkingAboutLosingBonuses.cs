namespace Match3.Windows;

/// <summary>Ilvie looks over a window. When the player is about to give something up, she thinks of it, and it fades before her eyes.</summary>
public sealed class IlvieThinkingAboutLosingBonuses : Component
{
    private const float BubbleShowDelay = 0.5f;
    private const float LosingBonusShowDelay = 0.7f;
    private const float TimeBetweenLooks = 0.5f;

    [Authored] private string _onlyScrollTextKey = "m3.bonus.lose.scroll";
    [Authored] private string _onlyPigTextKey = "m3.bonus.lose.pig";
    [Authored] private string _scrollAndPigTextKey = "m3.bonus.lose.both";
    [Authored] private SceneObject _bubble;

    /// <summary>Hears whether to "Show".</summary>
    [Authored] private StateAnimator _hideShowBubbleAnimator;

    /// <summary>One for each level of the scroll.</summary>
    [Authored] private List<Sprite> _scrollBuffsSprites = [];

    [Authored] private Match3LosingBonus _scrollBonus;
    [Authored] private Match3LosingBonus _pigBonus;
    [Authored] private Text _bubbleText;
    [Authored] private Text _pigCoinsCountText;

    /// <summary>Hears whether she "IsShowed".</summary>
    [Authored] private StateAnimator _ilvieHideAnimator;

    public void ShowBubble()
    {
        var pig = UIPiggyBankPanelController.Instance;
        bool hasScroll = LevelBonuses.IsScrollAtStake, hasPig = pig.IsPigEnabled;
        _bubble.Active = true;
        _hideShowBubbleAnimator.Reset();
        _hideShowBubbleAnimator.Set("Show", true);
        _bubbleText.Value = Localization.String(hasScroll && hasPig ? _scrollAndPigTextKey : hasPig ? _onlyPigTextKey : _onlyScrollTextKey);
        _scrollBonus.Owner.Active = hasScroll;
        if (hasScroll && _scrollBuffsSprites.ElementAtOrDefault(LevelNeighbours.MagicScroll.Progress - 1) is { } sprite)
            _scrollBonus.Icon = sprite;
        _pigBonus.Owner.Active = hasPig;
        _pigCoinsCountText.Value = PriceText.Of(pig.CoinsAmount);
        StartRoutine(LoseOneByOne());
    }

    public void CloseAnimated()
    {
        _hideShowBubbleAnimator.Set("Show", false);
        _ilvieHideAnimator.Set("IsShowed", false);
    }

    protected override void OnEnabled()
    {
        _bubble.Active = false;
        _ilvieHideAnimator.Set("IsShowed", true);
    }

    private IEnumerator<Wait> LoseOneByOne()
    {
        yield return Wait.RealSeconds(BubbleShowDelay);
        foreach (var bonus in new[] { _scrollBonus, _pigBonus }.Where(static bonus => bonus.Owner.Active))
        {
            bonus.AnimatePossibleLoss();
            yield return Wait.RealSeconds(LosingBonusShowDelay);
        }
        if (!_scrollBonus.Owner.Active)
            yield break;
        while (LevelBonuses.IsScrollAtStake)
            yield return Wait.RealSeconds(TimeBetweenLooks);
        // Its time has run out meanwhile.
        if (LevelBonuses.AreAtStake)
            ShowBubble();
        else
            _hideShowBubbleAnimator.Set("Show", false);
    }
}

/// <summary>Something that the player may lose.</summary>
public sealed class Match3LosingBonus : Component
{
    [Authored] private Image _icon;
    [Authored] private StateAnimator _animator;

    public Sprite Icon { set => _icon.Sprite = value; }

    public void AnimatePossibleLoss() => _animator.SetTrigger("SetInactive");
}
