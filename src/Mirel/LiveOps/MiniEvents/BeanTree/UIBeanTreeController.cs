using KontagentCustomEvents;
using UI.Setup.Chest;
using UI.Setup.Info;
using UI.Setup.MainUI;

namespace UI;

/// <summary>
/// Events with steps, and gifts on the way. A bean tree grows with each step; an event with a count of steps fills a teapot.
/// A gift that is reached is never lost: what no window has shown is given when its event starts, ends or falls back.
/// </summary>
public sealed class UIBeanTreeController : UIAbstractMiniEventsController<UIBeanTreeController, BeanTreeButton>
{
    /// <summary>The tree has no more leaves.</summary>
    private const int TreeStages = 9;

    private const int NoMileStone = int.MaxValue;

    public bool IsTeapot => ActiveEvent is { Structure.Count: > 0 };

    public override int MaxProgress => ActiveEvent is { Structure.Count: > 0 and var count } ? count : TreeStages;

    public List<TokenMiniEventGift> Gifts => ActiveEvent?.Gifts ?? [];

    /// <summary>Milestones of the gifts that the player has.</summary>
    public List<int>? TakenGifts => Saved.ReceivedRewards(ActiveEventName);

    public TokenMiniEventGift? NextGift => Gifts.Where(gift => !IsTaken(gift)).MinBy(static gift => gift.MileStone);

    /// <summary>Beyond reach when no gift is left.</summary>
    public int NextMileStone => NextGift?.MileStone ?? NoMileStone;

    public bool HasPendingRewards => Progress >= NextMileStone;

    protected override MiniEvents.EventType EventType => MiniEvents.EventType.ProgressStair;

    protected override string ViewTemplate => IsTeapot ? "live/teapot" : "live/bean-tree";

    protected override bool NeedView => ActiveEvent is { } evt && !MiniEvents.Instance.IsAllGiftsTaken(evt);

    public bool IsTaken(TokenMiniEventGift gift) => TakenGifts?.Contains(gift.MileStone) == true;

    /// <summary>The same whenever it is asked for.</summary>
    public List<TokenReward> GetRewards(TokenMiniEventGift gift) =>
        Saved.GetOrDrawGift(ActiveEventName ?? "", gift.MileStone, () => PortfolioManager.GetSortedDropItemsByChance([.. gift.Reward ?? []]));

    /// <summary>Once for each gift. The last one ends the event.</summary>
    public void GiveReward(int mileStone, bool needRewardWindow)
    {
        if (ActiveEvent is not { } evt)
        {
            BugTrack.NotifyError(BugData.Get(this).Add("Bean tree has no Active event to give rewards!"));
            return;
        }
        if (evt.Gifts.Find(gift => gift.MileStone == mileStone) is not { } gift || IsTaken(gift))
            return;
        var rewards = GetRewards(gift);
        // The last gift ends the event.
        bool isTeapot = IsTeapot;
        SaveFacade.Instance.KeepTogether(() =>
        {
            PortfolioManager.Instance.AddItemsWithoutDrop(rewards, "minievent", ItemTypeEnum.GRIND);
            MiniEvents.Instance.ProcessReceivedReward(evt, mileStone);
        });
        new TrackInventoryReceiveMinieventGift(rewards, evt.Name, mileStone).Execute();
        if (needRewardWindow && rewards.Count > 0)
            Show(isTeapot
                ? new ChestReward(rewards, gift.OpenIcon, gift.OpenIcon, callback: null) { TitleKey = "minievents.teapot.gift" }
                : new ChestReward(rewards, gift.Icon, gift.OpenIcon, callback: null));
    }

    protected override void GivePendingRewards()
    {
        int progress = Saved.Progress(ActiveEventName);
        var owed = Gifts.Where(gift => gift.MileStone <= progress && !IsTaken(gift)).OrderBy(static gift => gift.MileStone).ToList();
        foreach (var gift in owed)
            GiveReward(gift.MileStone, needRewardWindow: false);
        // Nothing flies to the counter.
        if (owed.Count > 0)
            UIBankPanelController.Instance.ChargeCrystalsCountToActual();
    }

    protected override AbstractMiniEventInfo GetWindowSetup(TokenMiniEventWindow token) => BeanTreeInfo.Create(token);

    protected override BeanTreeButton CreateButtonSetup() => BeanTreeButton.Create();

    protected override bool IsSucceed(TokenMiniEvent evt) => MiniEvents.Instance.IsAllGiftsTaken(evt);

    /// <summary>Of two gifts at once the second is shown later.</summary>
    private static void Show(ChestReward gift)
    {
        if (InterfaceController.Instance.IsWindowSetuped<ChestReward>())
            UIAutoShowWindowsController.Instance.TellWhenFree(gift);
        else
            InterfaceController.Instance.ShowWindow(gift);
    }
}

public sealed class BeanTreeUIButton : AbstractMiniEventsButton
{
    [Authored] private Image _icon;
    [Authored] private Sprite _tree;
    [Authored] private Sprite _teapot;

    public override void Show()
    {
        _icon.Sprite = UIBeanTreeController.Instance.IsTeapot ? _teapot : _tree;
        base.Show();
    }

    protected override void OnButtonClickWhenReady() => UIBeanTreeController.Instance.ShowInfo();
}
