using KontagentCustomEvents;
using UI.Setup.Ads;

namespace UI;

/// <summary>Offers a film. After it the player chooses one of the chests that stand here.</summary>
public sealed class SectionAdsStart : WindowSection<AdsStart>
{
    [Authored] private Text _descriptionText;
    [Authored] private UIButtonHolder _playButtonHolder;

    private readonly FilmRequest _film;
    private bool _isFirstOpen = true;

    public SectionAdsStart() => _film = new FilmRequest(OnCompleteShowAds, CloseWindowAnimated, SetButtons);

    public override void InitWith(AdsStart? setup)
    {
        base.InitWith(setup);
        _isFirstOpen = setup?.IsFirstOpen ?? true;
        _film.Listen();
    }

    protected override void OnCreateSection() => AudioManager.PlaySound(SoundEnum.AdsStart);

    protected override void OnDestroySection() => _film.StopListening();

    protected override void SetText()
    {
        SetHeaderText(Localization.String("ads.startwindow.title"));
        var settings = AdsVideoManager.Instance.SettingsToken;
        _descriptionText.Value = Localization.String(_isFirstOpen ? settings?.AdsStartDescription : settings?.AdsContinueDescription);
    }

    protected override void SetButtons()
    {
        if (_playButtonHolder.GetOrInstantiate() is not { } play)
            return;
        play.InitWith(PlayVideoAds, Localization.String("ui.ads.button.watch"));
        play.Interactable = true;
    }

    private void PlayVideoAds()
    {
        if (IsAnimating)
            return;
        _playButtonHolder.GetOrInstantiate()!.Interactable = false;
        new TrackAdFairyConversionCommand(AdFairyAction.CLICK_ON_VIDEO).Execute();
        _film.Start();
    }

    private void OnCompleteShowAds()
    {
        new TrackAdFairyConversionCommand(AdFairyAction.VIEW_VIDEO).Execute();
        _film.StopListening();
        if (AdsVideoManager.Instance.DrawBonus() is { } bonus)
        {
            AdsVideoManager.Instance.OweBonus(bonus);
            InterfaceController.Instance.ShowWindow(AdsReward.Create(bonus));
        }
        Close();
    }
}
