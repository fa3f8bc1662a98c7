using NewUISystem.Items;

namespace UI;

/// <summary>One gift of the row. Today's lies under a cover.</summary>
public sealed class DailyBonusForRetentionRewardItem : Component
{
    private const float FlightDelay = 0.2f;

    /// <summary>Seconds for which a further tap does nothing.</summary>
    [Authored] private float _tearOffStickerTime = 1.5f;

    [Authored] private ItemRewardPrefabsCollection _gifts;
    [Authored] private SceneObject _rewardContainer;
    [Authored] private Text? _prizeHeader;
    [Authored] private StateAnimator? _mainAnimator;
    [Authored] private Image? _card;
    [Authored] private List<Look> _looks = [];

    /// <summary>Shows on a day that the player has missed.</summary>
    [Authored] private SceneObject? _missed;
    [Authored] private UIPurchaseButtonHolder? _restoreButtonHolder;

    private State _currentState;
    private bool _isWaitingForAnimation;
    private bool _isRewardReceived;
    private RewardImageItem? _prizeItem;

    /// <summary>What the player has got is what the card shows.</summary>
    private bool _liesOnCard;

    /// <summary>The cover is off, and the next tap counts.</summary>
    public event Action? OnUncovered;

    /// <summary>The gift is about to be credited.</summary>
    public event Action? OnReceiveStart;

    /// <summary>It has arrived.</summary>
    public event Action? OnReceived;

    public enum State
    {
        Upcoming = 0,
        Present = 1,
        TearOffSticker = 2,
        RewardFlying = 4,
        AlreadyReceived = 5,
    }

    public TokenDailyBonusForRetentionDay? Config { get; private set; }

    public bool IsClaimReady => Config is { IsClaimReady: true };

    public bool IsCovered => _currentState == State.Present;

    public bool IsUncovering => _isWaitingForAnimation;

    public bool IsReceiving => _currentState == State.RewardFlying;

    public void Init(TokenDailyBonusForRetentionDay day)
    {
        // After the last day the first one comes again.
        bool isTaken = day.IsClaimed && !day.IsTomorrow;
        string kind = day.IsClaimReady ? "today" : isTaken ? "claimed" : day.IsTomorrow ? "tomorrow" : KindOfLater(day);
        string caption = day.IsToday ? "mobile.dailybonus.today.label" : day.IsTomorrow ? "mobile.dailybonus.tomorrow.label" : day.Title;
        Fill(day, kind, caption);
        PlayAnimation(day.IsClaimReady ? State.Present : isTaken ? State.AlreadyReceived : State.Upcoming);
    }

    /// <summary>While the player decides whether to win a day back.</summary>
    /// <param name="fromMissed">How many days after that one it comes.</param>
    public void InitMissed(TokenDailyBonusForRetentionDay day, int fromMissed, Action winBack)
    {
        string kind = fromMissed < 0 ? "claimed" : fromMissed == 0 ? "missed" : KindOfLater(day);
        Fill(day, kind, caption: fromMissed == 0 ? "" : day.Title);
        PlayAnimation(fromMissed < 0 ? State.AlreadyReceived : State.Upcoming);
        if (fromMissed != 0 || _restoreButtonHolder.Alive()?.GetOrInstantiate() is not { } button)
            return;
        button.InitWith(winBack, "");
        button.SetIconAndCount(day.RestorePrice, withDescription: false, iconIndex: 0);
    }

    /// <summary>The first tap takes the cover off, the next one takes the gift.</summary>
    public void ProcessNextState()
    {
        if (_isWaitingForAnimation)
            return;
        if (_currentState == State.Present)
        {
            PlayAnimation(State.TearOffSticker);
        }
        else if (_currentState == State.TearOffSticker)
        {
            // Claiming tells everybody, also those who would close the window.
            OnReceiveStart?.Invoke();
            var rewards = DailyBonusForRetentionManager.Instance.Claim(Config!);
            _liesOnCard = rewards is [{ } gift] && _prizeItem.Alive() is { } prize && (gift.Item, gift.Value) == (prize.ResourceItem, prize.ResourceCount);
            PlayAnimation(State.RewardFlying);
            if (!_liesOnCard && rewards.Count > 0)
                ShowAll(rewards);
        }
    }

    public IEnumerator<Wait> ProcessAllStatesToEnd()
    {
        while (!_isRewardReceived)
        {
            ProcessNextState();
            yield return Wait.NextFrame;
        }
    }

    public void PlayAnimation(State state)
    {
        (_isWaitingForAnimation, _isRewardReceived) = (false, false);
        _currentState = state;
        switch (state)
        {
            case State.Upcoming:
                SetTrigger("UpcomingIdle");
                break;
            case State.Present:
                SetTrigger("PresentIdle");
                break;
            case State.TearOffSticker:
                SetTrigger("TearOffSticker");
                AudioManager.GetInstance()?.PlaySound("paper");
                _isWaitingForAnimation = true;
                Loom.DelayCall(() =>
                {
                    _isWaitingForAnimation = false;
                    OnUncovered?.Invoke();
                }, _tearOffStickerTime);
                break;
            case State.RewardFlying when _liesOnCard && _prizeItem.Alive() is { } prize:
                prize.CollectAnimated(Receive, FlightDelay);
                break;
            case State.RewardFlying:
                Receive();
                break;
            case State.AlreadyReceived:
                SetTrigger("AlreadyReceived");
                break;
        }
    }

    private static string KindOfLater(TokenDailyBonusForRetentionDay day) => day == DailyBonusForRetentionManager.Instance.LastDay ? "last" : "later";

    /// <summary>Of all groups of the day together.</summary>
    private static int GetRewardValue(TokenDailyBonusForRetentionDay day) => day.RewardList.Sum(static group => group.Value);

    /// <summary>A day can bring several things, or one that was drawn by lot: they fly from a window of their own.</summary>
    private static void ShowAll(List<TokenReward> rewards) =>
        InterfaceController.Instance.ShowWindow(Setup.Message.RewardItemList.Create(rewards, static () => { }));

    private void SetTrigger(string name) => _mainAnimator.Alive()?.SetTrigger(name);

    private void Receive()
    {
        if (_isRewardReceived)
            return;
        _isRewardReceived = true;
        OnReceived?.Invoke();
    }

    private void Fill(TokenDailyBonusForRetentionDay day, string kind, string caption)
    {
        Config = day;
        if (_looks.Find(look => look.Kind == kind) is { } look)
        {
            Owner.Area!.Size = look.Size;
            _rewardContainer.LocalScale = new Vector3(look.GiftScale, look.GiftScale, 1);
            _card.Alive()?.Sprite = look.Card;
            if (_prizeHeader.Alive() is { } header)
                (header.Color, header.Size) = (look.Color, look.FontSize);
        }
        _prizeHeader.Alive()?.Value = caption.Length > 0 ? Localization.String(caption) : "";
        if (_missed.Alive() is { } missed)
            missed.Active = kind == "missed";
        ShowGift(day);
    }

    private void ShowGift(TokenDailyBonusForRetentionDay day)
    {
        // A copied card has brought the gift of the other.
        for (int i = _rewardContainer.Children.Count - 1; i >= 0; i--)
            _rewardContainer.Children[i].Destroy();
        _prizeItem = null;
        if (day.RewardList.Find(static group => group.Item.IsFilled())?.Item is not { } item)
            return;
        if (_gifts.GetPrefabForItem(item)?.Copy(_rewardContainer).GetInChildren<RewardImageItem>(inactive: true) is not { } prize)
            return;
        _prizeItem = prize;
        prize.IsShowCountWhenSingle = false;
        int count = GetRewardValue(day);
        prize.SetImageAndCount(new TokenReward(item, count), isNeedShowCount: !day.RewardIcon.IsFilled());
        if (day.RewardIcon.IsFilled())
            prize.SetImageAndCount(
                day.RewardIcon, day.RewardList.Count == 1 ? count : day.RewardValue, asTimer: item == PortfolioManager.RESOURCES_ENDLESS_LIVES);
    }

    /// <summary>How a gift looks at its place in the row.</summary>
    public sealed class Look
    {
        public string Kind = "";
        public Sprite? Card;
        public Vector2 Size;
        public Color Color = Color.White;
        public float FontSize;
        public float GiftScale = 1;
    }
}
