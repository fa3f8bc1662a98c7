using Kernova.Ad;
using NewUISystem.Items;
using UI.Setup.Ads;

namespace UI;

/// <summary>Offers a film for what lies in a chest, and after it another one, as long as there are any.</summary>
public sealed class SectionAdsShow : WindowSection<AdsShow>
{
    [Authored] private Text _description;
    [Authored] private UIButtonHolder _playButtonHolder;
    [Authored] private UIButtonHolder _takeButtonHolder;
    [Authored] private AdsChestItem _chest;

    private readonly FilmRequest _film;

    /// <summary>Has been credited, and still lies on the stage.</summary>
    private RewardImageItem? _pendingReward;
    private bool _isFilmSeen;
    private bool _isLeaving;

    public SectionAdsShow() => _film = new FilmRequest(OnCompleteShowAds, OnFailedShowAds, OnFailedShowAds);

    public override void InitWith(AdsShow? setup)
    {
        base.InitWith(setup);
        _film.Listen();
    }

    public override void OnCloseButtonPressed() => GetRewardAndClose();

    protected override void OnCreateSection()
    {
        _chest.Init(onChosen: null);
        AudioManager.PlaySound(SoundEnum.AdsStart);
    }

    protected override void OnDestroySection() => _film.StopListening();

    protected override void SetText()
    {
        SetHeaderText(Localization.String("ads.startwindow.title"));
        var settings = AdsVideoManager.Instance.SettingsToken;
        _description.Value = Localization.String(_isFilmSeen ? settings?.AdsrewardDescription : settings?.AdsStartDescription);
    }

    protected override void SetButtons()
    {
        _playButtonHolder.GetOrInstantiate()?.InitWith(PlayVideoAds, Localization.String(_isFilmSeen ? "ui.ads.button.watchmore" : "ui.ads.button.watch"));
        _takeButtonHolder.GetOrInstantiate()?.InitWith(GetRewardAndClose, Localization.String("ui.ads.button.take"));
        _playButtonHolder.SetActive(!_isFilmSeen || AdsVideoManager.Instance.IsVideoAvailable());
        _takeButtonHolder.SetActive(_isFilmSeen);
        EnableButtons(true);
    }

    private void EnableButtons(bool isEnabled)
    {
        foreach (var holder in (ReadOnlySpan<UIButtonHolder>)[_playButtonHolder, _takeButtonHolder])
        {
            holder.GetOrInstantiate()?.Interactable = isEnabled;
        }
    }

    private void PlayVideoAds()
    {
        if (IsAnimating || _isLeaving)
            return;
        EnableButtons(false);
        new KontagentCustomEvents.TrackAdConversionCommand(_isFilmSeen ? AdAction.click_view_more : AdAction.click_view, AdTarget.interface_v2).Execute();
        MakeFlyingDrop(() =>
        {
            // The player may have gone before it landed.
            if (!_isLeaving && !IsDestroyed)
                _film.Start();
        });
    }

    private void OnCompleteShowAds()
    {
        _isFilmSeen = true;
        new KontagentCustomEvents.TrackAdConversionCommand(AdAction.ad_viewed, AdTarget.interface_v2).Execute();
        if (AdsVideoManager.Instance.DrawBonus() is { } bonus)
        {
            AdsVideoManager.Instance.GiveBonus(bonus, isShownByWindow: true);
            _chest.OpenWithReward(bonus);
            _pendingReward = _chest.Reward;
        }
        SetText();
        SetButtons();
    }

    private void OnFailedShowAds() => EnableButtons(true);

    /// <summary>What the last film has brought flies to its counter before anything else happens.</summary>
    private void MakeFlyingDrop(Action andThen)
    {
        var reward = _pendingReward.Alive();
        _pendingReward = null;
        if (reward is null)
            andThen();
        else
            reward.CollectAnimated(andThen, animationDelay: 0);
    }

    private void GetRewardAndClose()
    {
        if (_isLeaving || IsAnimating)
            return;
        _isLeaving = true;
        EnableButtons(false);
        MakeFlyingDrop(CloseWindowAnimated);
    }
}
