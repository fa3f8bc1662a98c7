using Chests;

namespace UI;

/// <summary>All chests side by side.</summary>
public sealed class SectionChestsList : WindowSection<Setup.Chest.Chests>
{
    /// <summary>The first is the template of the others.</summary>
    [Authored] private List<SectionChestListEntry> _entries = [];

    protected override void SetText() => SetHeaderText(Localization.String("ui.chest.list_window.title"));

    protected override void SetVariables()
    {
        DisableAllListItems(_entries);
        var chests = ChestsManager.Instance.GetChests();
        while (_entries.Count < chests.Count)
            _entries.Add(_entries[0].Copy(_entries[0].Owner.Parent));
        for (int i = 0; i < chests.Count; i++)
            _entries[i].Init(chests[i]);
    }
}

/// <summary>A chest that can be taken, waits, or is for sale.</summary>
public sealed class SectionChestListEntry : Component
{
    [Authored] private Text _title;
    [Authored] private Image _background;
    [Authored] private Image _icon;
    [Authored] private Area _stand;
    [Authored] private Vector2 _usualPlace;

    /// <summary>Lower: there is neither a time nor a sign below a free chest.</summary>
    [Authored] private Vector2 _freePlace;

    [Authored] private Button _backgroundButton;
    [Authored] private UIButtonHolder _getButton;
    [Authored] private UIButtonHolder _adsButton;
    [Authored] private SceneObject _infoButton;
    [Authored] private SceneObject _exclamation;
    [Authored] private UITimerPanel _timer;
    [Authored] private Color _darkChestColor = new(0.3f, 0.3f, 0.3f);
    [Authored] private Sprite _buySkin;

    /// <summary>Of a free chest that can be had now.</summary>
    [Authored] private ClipPlayer _chestAnimation;

    private ChestInfo? _chest;
    private int _shownSeconds;

    public void Init(ChestInfo chest)
    {
        Forget();
        (_chest, _shownSeconds) = (chest, -1);
        Owner.Active = true;
        chest.OnUpdate += Refresh;
        AdsVideoManager.Instance.VideoAvailabilityChangedEvent += OnFilmsChanged;
        _title.Value = Localization.String(chest.Config.Title ?? "");
        if (chest.Config.Background?.Image is { } background)
            ImageLoader.Instance.SetSpriteToImage(_background, background);
        if (chest.Config.Background?.ImagePressed is { } pressed)
            ImageLoader.Instance.LoadSpriteAt(_backgroundButton.Owner, pressed, ShowPressed);
        if (chest.Config.Icon is { } icon)
            ImageLoader.Instance.SetSpriteToImage(_icon, icon);
        _backgroundButton.Click.Clear();
        _backgroundButton.Click.Add(chest.IsFree ? TakeFree : chest.ShowDetailedInfoWindow);
        _infoButton.Active = !chest.IsFree;
        ShowFilmButton(chest);
        ShowGetButton(chest);
        Refresh();
    }

    protected override void OnFrame()
    {
        if (_chest is { IsFree: true, IsFreeAvailableNow: false } chest && chest.TimeLeftToFreeChest != _shownSeconds)
        {
            _shownSeconds = chest.TimeLeftToFreeChest;
            _timer.SetText(StringFormatter.GetFormattedTime(_shownSeconds, StringFormatter.TimeFormat.VeryCompactLocalizedTimeTwoDays));
        }
    }

    protected override void OnDestroyed() => Forget();

    private void ShowPressed(string error, IDisposableSprite? sprite)
    {
        if (sprite is null)
            Log.Error(this, error);
        sprite?.SetToPressed(_backgroundButton);
        sprite?.SetToHighlighted(_backgroundButton);
    }

    private void ShowFilmButton(ChestInfo chest)
    {
        var button = _adsButton.GetOrInstantiate();
        button?.InitWith(chest.TryRequestAdsReward, Localization.String("ui.chest.list_window.ads_promt"));
        if (JConfigChests.Instance.Icons?.AdvertIcon is { } icon && button is ButtonWithTextAndIcon { Icon: { } image })
            ImageLoader.Instance.SetSpriteToImage(image, icon);
    }

    private void ShowGetButton(ChestInfo chest)
    {
        if (_getButton.GetOrInstantiate() is not { } button)
            return;
        if (chest.Config.Price is { } price)
        {
            button.InitWith(() => chest.TryPurchaseChest("chest_window"), price.IsCrystal ? $"<sprite=0> {Mirel.Economy.PriceText.Of(price.Value)}" : price.GetLocalizedPriceString());
            button.SetSkin(_buySkin);
        }
        else
        {
            button.InitWith(TakeFree, Localization.String(JConfigChests.Instance.GetFreeChest ?? ""));
        }
    }

    private void TakeFree()
    {
        if (_chest is { IsFreeAvailableNow: true } chest)
            chest.TryReceiveFreeChest();
    }

    private void OnFilmsChanged(bool isAvailable) => Refresh();

    private void Refresh()
    {
        if (_chest is not { } chest || IsDestroyed)
            return;
        bool isWaiting = !chest.IsAvailable;
        _getButton.GetOrInstantiate()?.Interactable = !isWaiting;
        _backgroundButton.Interactable = !isWaiting;
        Animate(chest.IsFreeAvailableNow);
        _adsButton.SetActive(chest.IsAdsAvailableNow && !chest.IsFreeAvailableNow && AdsVideoManager.Instance.IsVideoAvailable());
        (_exclamation.Active, _timer.Owner.Active) = (chest.IsFreeAvailableNow, isWaiting);
        _stand.AnchoredPosition = chest.IsFreeAvailableNow ? _freePlace : _usualPlace;
        _icon.Color = isWaiting ? _darkChestColor : Color.White;
    }

    private void Animate(bool isInviting)
    {
        if (!isInviting)
        {
            _chestAnimation.Stop();
            _chestAnimation.Sample(0);
        }
        else if (!_chestAnimation.IsPlaying)
        {
            _chestAnimation.Play();
        }
    }

    private void Forget()
    {
        AdsVideoManager.Instance.VideoAvailabilityChangedEvent -= OnFilmsChanged;
        _chest?.OnUpdate -= Refresh;
    }
}
