using Offers;
using UI.Setup.MainUI;

namespace UI;

/// <summary>Leads to the bank by its coin as well as by its clock. It comes forward when nothing covers the main bar any more.</summary>
public sealed class ItemOfferUIButton : UIMainButton<ItemOfferButton>
{
    [Authored] private SceneObject _mainButtonObject;
    [Authored] private Button _coinButton;
    [Authored] private Button? _timerButton;
    [Authored] private Text _timerText;
    [Authored] private StateAnimator? _offerAnimator;

    /// <summary>It counts, and can't be tapped.</summary>
    public void OnPassiveMode(bool isPassive)
    {
        _coinButton.Enabled = !isPassive;
        _timerButton.Alive()?.Enabled = !isPassive;
    }

    public void OnPanelCoinShow(bool isVisible) => _mainButtonObject.Active = isVisible;

    protected override void Init() => StartRoutine(StartOfferAnimation());

    protected override void OnButtonClickWhenReady() => InterfaceNeighbours.Bank.OpenVoluntarily();

    protected override void OnFrame()
    {
        base.OnFrame();
        if (OffersModel.Instance.BankOffers.GetFirstOfferWithEffect(OfferEffect.multiplicator) is { } offer)
            _timerText.Value = offer.GetTimeToCompleteText();
    }

    private IEnumerator<Wait> StartOfferAnimation()
    {
        do
        {
            yield return Wait.EndOfFrame;
        }
        while (InterfaceController.Instance is not { IsMainUIActive: true, HasActiveWindows: false });
        _offerAnimator.Alive()?.SetTrigger("Show");
    }
}
