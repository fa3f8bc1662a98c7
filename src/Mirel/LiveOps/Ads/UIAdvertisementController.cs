using Kernova.Ad;
using UI.Setup.Ads;
using UI.Setup.MainUI;

namespace UI;

/// <summary>Shows the button of the films while there is one to see.</summary>
public sealed class UIAdvertisementController : UnlockableMainUIPanelController<UIAdvertisementController, AdvertisementButton>
{
    /// <summary>Things of a place send it: there the player chooses among chests.</summary>
    private const string OpenCall = "open_films";

    private AdvertisementUIButton? _adsButton;

    /// <summary>There is a film to offer, or none any more.</summary>
    public static event Action<bool>? AdUiVisibilityChangedEvent;

    public bool IsAdUiVisible
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            AdUiVisibilityChangedEvent?.Invoke(value);
        }
    }

    private static bool IsWanted => AdsVideoManager.Instance.IsVideoAvailable() && AdsVideoManager.Instance.SettingsToken?.AdsUi?.IsNeedButton == true;

    protected override void Init()
    {
        base.Init();
        AdsVideoManager.Instance.VideoAvailabilityChangedEvent += OnVideoAvailabilityHandler;
        SignalsContext.GetCallSignalByKey(OpenCall).AddListener(OpenChests);
    }

    protected override void ChangePanelState(bool needShowPanel) => ShowAdsPanel(needShowPanel && IsWanted);

    protected override void OnDestroyed()
    {
        AdsVideoManager.Instance.VideoAvailabilityChangedEvent -= OnVideoAvailabilityHandler;
        SignalsContext.GetCallSignalByKey(OpenCall).RemoveListener(OpenChests);
        base.OnDestroyed();
    }

    private static void OpenChests()
    {
        if (AdsVideoManager.Instance.IsVideoAvailable() && AdsVideoManager.AdsBonuses.CanFillChests(SectionAdsReward.ChestsCount))
            InterfaceController.Instance.ShowWindow(AdsStart.Create(isFirstOpen: true));
    }

    private void OnVideoAvailabilityHandler(bool isAvailable)
    {
        IsAdUiVisible = AdsVideoManager.Instance.IsVideoAvailable();
        ChangePanelState(NeedToShowPanel);
    }

    private void ShowAdsPanel(bool needShow)
    {
        if (!_adsButton.IsAlive())
        {
            if (!needShow || !InterfaceController.Instance.IsPlaceForAdvertisementButtonReserved())
                return;
            _adsButton = InterfaceController.Instance.ShowUIButton(AdvertisementButton.Create(), isShow: true) as AdvertisementUIButton;
        }
        if (_adsButton.Alive() is not { } button)
            return;
        button.Show(needShow);
        button.SetNews(AdsVideoManager.IsRowNew);
    }
}

public sealed class AdvertisementUIButton : RoundUIButton<AdvertisementButton>
{
    protected override void Init() => new KontagentCustomEvents.TrackAdConversionCommand(AdAction.ad_loaded, AdTarget.interface_v2).Execute();

    protected override void OnButtonClickWhenReady()
    {
        new KontagentCustomEvents.TrackAdConversionCommand(AdAction.click_on_icon, AdTarget.interface_v2).Execute();
        AdsVideoManager.NoteRow();
        SetNews(false);
        InterfaceController.Instance.ShowWindow(AdsShow.Create());
    }
}
