using UI.Drop;

namespace NewUISystem.Items;

/// <summary>Something that the player has won: icon and count. It appears by itself, and later flies to its counter.</summary>
public sealed class RewardImageItem : Component, IRewardView, IAppearingItem
{
    private const string ItemReady = "ready";
    private const string ItemAppearedIdle = "appeared_idle";

    /// <summary>Plays the appearance; its clip calls <see cref="Appeared"/> at the end.</summary>
    [Authored] private StateAnimator? _resourceAnimator;

    /// <summary>Template of what its icons draw behind them.</summary>
    [Authored] private SceneObject? _trail;

    [Authored] private Image? _light;
    [Authored] private Image? _backGround;
    [Authored] private Image? _icon;

    /// <summary>A picture behind the icon, for items that have one.</summary>
    [Authored] private Image? _backIcon;

    [Authored] private UIDecoratedCountHolder? _countHolder;
    [Authored] private UIDecoratedCountHolder? _timerHolder;
    [Authored] private Text? _textCount;

    /// <summary>5000 shows as "5k".</summary>
    [Authored] private bool _countShortening;

    [Authored] private int _countShorteningDivider = 1000;
    [Authored] private string _countShorteningSymbol = "k";

    private int _shownAmount;
    private string _animationParam = ItemReady;
    private bool _isAnimating;
    private Action? _appearCallback;

    [Authored]
    public bool IsShowCountWhenSingle { get; set; } = true;

    /// <summary>Crystals come without it: nobody counts them one by one.</summary>
    [Authored]
    public string CountPrefix { get; set; } = "";

    public string ResourceItem { get; private set; } = "";

    public int ResourceCount { get; private set; }

    /// <summary>An item without a record stays hidden.</summary>
    public void SetImageAndCount(TokenItemWithCount reward, bool isNeedShowCount)
    {
        (ResourceItem, ResourceCount) = (reward.Item ?? "", reward.Value);
        if (JConfigResource.Find(ResourceItem) is not { } resource)
        {
            SetActive(false);
            return;
        }
        SetParamForAnimation(resource.ResourceType);
        ShowPictures(resource.Lib?.Icon, resource.Lib?.BackIcon);
        if (isNeedShowCount)
            SetCountAndActive(reward.Value, asTimer: ResourceItem == PortfolioManager.RESOURCES_ENDLESS_LIVES);
        SetActive(true);
    }

    public void SetImage(TokenItemWithCount reward) => SetImageAndCount(reward, isNeedShowCount: false);

    public void SetImageAndCount(TokenLibObject? icon, TokenLibObject? backIcon, int value, bool asTimer)
    {
        ShowPictures(icon, backIcon);
        SetCountAndActive(value, asTimer);
        SetActive(true);
    }

    /// <param name="icon">Id of the picture.</param>
    public void SetImageAndCount(string icon, int value, bool asTimer) => SetImageAndCount(new TokenLibObject(icon, ""), null, value, asTimer);

    /// <param name="asTimer">The value is a time in seconds.</param>
    public void SetCountAndActive(int value, bool asTimer)
    {
        _shownAmount = value;
        bool isVisible = IsShowCountWhenSingle || value > 1;
        string text = Shorten(value), prefix = ResourceItem == PortfolioManager.RESOURCES_CRYSTAL ? "" : CountPrefix;
        var (holder, other) = asTimer ? (_timerHolder, _countHolder) : (_countHolder, _timerHolder);
        other.Alive()?.Hide();
        if (holder.Alive() is { } shown && shown.GetOrInstantiate() is { } count)
        {
            shown.Show(isVisible, onlyElement: false);
            if (asTimer)
            {
                count.SetTime(value);
            }
            else
            {
                if (CountPrefix.Length > 0)
                    count.SetPrefix(prefix);
                count.SetCount(text);
            }
        }
        _textCount.Alive()?.Value = isVisible && !(asTimer && _timerHolder.IsAlive()) ? prefix + text : "";
    }

    public void SetActive(bool active) => Owner.Active = active;

    public void SetGlow(bool isOn)
    {
        foreach (var image in (ReadOnlySpan<Image?>)[_light, _backGround])
            image.Alive()?.Enabled = isOn;
        SetParamForAnimation(isOn ? ItemReady : ItemAppearedIdle);
    }

    /// <summary>Rare things can come in another way than common ones.</summary>
    public void SetParamForAnimation(ResourceType type) => SetParamForAnimation(AnimationsModel.Instance.GetAnimParamByToolType(type));

    public void SetParamForAnimation(string param) => _animationParam = param;

    public void Animate(Action? callBack)
    {
        _appearCallback = callBack;
        SetActive(true);
        _isAnimating = _resourceAnimator.IsAlive();
        if (_isAnimating)
            PlayAppearance();
        else
            Appeared();
    }

    /// <summary>Called by the clip of the appearance.</summary>
    public void Appeared()
    {
        _isAnimating = false;
        Once.Tell(ref _appearCallback);
    }

    /// <summary>Flies to its counter, which shows the new amount when it lands. The callback comes in any case, even when the view is gone before.</summary>
    /// <param name="animationDelay">In seconds.</param>
    public void CollectAnimated(Action? callback, float animationDelay)
    {
        _resourceAnimator.Alive()?.Enabled = false;
        string item = ResourceItem;
        var acceptor = Drops.GetDropTarget(item) as IDropAcceptor;
        acceptor?.DropStarted(item, _shownAmount);
        Loom.DelayCall(
            () =>
            {
                if (IsDestroyed)
                    Land();
                else
                    DropHelper.DropReward(item, ResourceCount, isAlreadyReceived: true, Owner, _icon.Alive()?.Sprite, Land, _trail.Alive());
            },
            animationDelay);

        void Land()
        {
            acceptor?.DropFinished(item, PortfolioManager.Instance.ItemsCount(item));
            callback?.Invoke();
        }
    }

    protected override void OnCreated()
    {
        _resourceAnimator.Alive()?.Clock = Clock.Real;
    }

    /// <summary>An animator that was started anew in between goes on.</summary>
    protected override void OnFrame()
    {
        if (_isAnimating)
            PlayAppearance();
    }

    private void PlayAppearance() => _resourceAnimator.Alive()?.Set(_animationParam, true);

    private void ShowPictures(TokenLibObject? icon, TokenLibObject? backIcon)
    {
        if (icon is not null)
            ImageLoader.Instance.SetSpriteToImage(_icon.Alive(), icon, overrideRotation: true);
        if (_backIcon.Alive() is not { } back)
            return;
        back.Owner.Active = backIcon is not null;
        if (backIcon is not null)
            ImageLoader.Instance.SetSpriteToImage(back, backIcon, static (error, image) => image?.Owner.Active = error.Length == 0);
    }

    private string Shorten(int value) => _countShortening && value >= _countShorteningDivider && value % _countShorteningDivider == 0
        ? PriceText.Of(value / _countShorteningDivider) + _countShorteningSymbol
        : PriceText.Of(value);
}
