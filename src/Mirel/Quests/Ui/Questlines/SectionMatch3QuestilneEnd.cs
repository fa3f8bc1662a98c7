using KontagentCustomEvents;
using NewUISystem.Items;
using UI;
using UI.Setup.Match3;

namespace Mirel.Quests.Ui;

/// <summary>
/// A main questline is complete. It pays once, as the player takes the reward or the window closes: the page makes room for a card,
/// out of which comes a gift box with everything that then flies to its counters.
/// </summary>
public sealed class SectionMatch3QuestilneEnd : AbstractWindowWithReward<QuestlineEnd>
{
    /// <summary>In seconds.</summary>
    private const float SwapTime = 0.25f, TimeToLook = 0.7f;

    [Authored] private QuestlinePicture _picture;
    [Authored] private Text _description;
    [Authored] private UIButtonHolder _buttonHolder;
    [Authored] private SceneObject _rewards;
    [Authored] private ItemRewardPrefabsCollection _rewardPrefabs;
    [Authored] private SceneObject _page;
    [Authored] private QuestRewardItem _card;

    /// <summary>Of what flies out of the card.</summary>
    [Authored] private SceneObject _sky;

    private JConfigGlobalQuestLine? _questline;
    private Action? _endAction;
    private bool _isOpeningCard;

    public override void InitWith(QuestlineEnd? setup)
    {
        if (setup is not null)
        {
            (_questline, _endAction) = (setup.QuestLine, setup.EndAction);
            SetupRewards(setup.QuestLine.RewardList);
        }
        base.InitWith(setup);
    }

    /// <summary>Under another window the card stands still: the player has everything, and finds this one gone.</summary>
    public override void OnHide()
    {
        base.OnHide();
        if (!_isOpeningCard)
            return;
        PutCardAway();
        Loom.CallInNextFrame(() =>
        {
            if (!IsDestroyed)
                Close();
        });
    }

    /// <summary>Whoever leaves while the card opens has everything, too.</summary>
    public override void Close()
    {
        if (_isOpeningCard)
            PutCardAway();
        ApplyReward();
        base.Close();
    }

    public override void Destroy()
    {
        base.Destroy();
        Once.Tell(ref _endAction);
    }

    protected override void SetVariables()
    {
        if (_questline is not { } questline)
            return;
        _picture.Show(questline);
        SetHeaderText(Localization.String(questline.Title ?? ""));
        _description.Value = Localization.String(questline.Congratulation ?? "");
    }

    protected override void SetButtons() => _buttonHolder.GetOrInstantiate()?.InitWith(Collect, Localization.String("mobile.buttons.collectreward"));

    private void SetupRewards(List<TokenReward> rewards)
    {
        foreach (var reward in rewards)
        {
            if (_rewardPrefabs.GetPrefabForItem(reward.Item ?? "")?.Copy(_rewards).Get<RewardImageItem>() is not { } view)
                continue;
            view.SetImageAndCount(reward, isNeedShowCount: true);
            view.Animate(null);
            RewardsList.Add(view);
        }
    }

    private void Collect()
    {
        if (_isOpeningCard || IsCollecting || IsAnimating)
            return;
        if (_questline is not { RewardList: { Count: > 0 } rewards })
        {
            Close();
            return;
        }
        ApplyReward();
        _isOpeningCard = true;
        RewardsList.Clear();
        Tween.Scale(_page, 0, SwapTime).Ease(Ease.InBack).InRealTime().Then(() => _page.Active = false);
        _card.Init();
        _card.Owner.LocalScale = Vector3.Zero;
        Tween.Scale(_card.Owner, 1, SwapTime).Ease(Ease.OutBack).After(SwapTime).InRealTime();
        _card.ShowReward(rewards, (_, view, _) => RewardsList.Add(view.Get<RewardImageItem>()!), () => Loom.DelayCall(LetRewardsFly, TimeToLook), _sky);
    }

    private void PutCardAway()
    {
        _isOpeningCard = false;
        _card.BreakAnimation();
        RewardsList.ForEach(static view => view.Owner.Destroy());
        RewardsList.Clear();
    }

    private void LetRewardsFly()
    {
        if (IsDestroyed || !_isOpeningCard)
            return;
        _isOpeningCard = false;
        Tween.Scale(_card.Owner, 0, SwapTime).Ease(Ease.InBack).InRealTime();
        Close();
    }

    /// <summary>No save has the reward without the end, or the other way round.</summary>
    private void ApplyReward()
    {
        if (_questline is not { Self: { } name } questline || SaveFacade.UserInfo.IsHouseEnded(name))
            return;
        SaveFacade.Instance.KeepTogether(() =>
        {
            SaveFacade.UserInfo.EndHouse(name);
            PortfolioManager.Instance.AddItemsWithoutDrop(questline.RewardList, "Questline RewardList for " + name, ItemTypeEnum.GRIND);
        });
        new TrackInventoryReceivePrizeListCommand<TokenReward>(questline.RewardList, PrizeSourceType.Quest_Line, name).Execute();
    }
}
