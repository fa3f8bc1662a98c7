using Offers;
using UI.Setup.MainUI;

namespace UI;

/// <summary>Puts a button on the main bar for each kind of offer that runs. They leave by themselves.</summary>
public sealed class UIOffersController : MBSingleton<UIOffersController>, IMainUIPanel
{
    private bool _isActiveInInterface;

    public string Id => nameof(UIOffersController);

    private static OffersModel Model => OffersModel.Instance;

    public void InitPanel()
    {
        Model.AddListener(OfferEventCode.Started, OnOfferChanged);
        Model.AddListener(OfferEventCode.Completed, OnOfferChanged);
        Model.AddListener(OfferEventCode.DailyProviderUpdate, OnOfferChanged);
        CheckButtonsState();
    }

    public void SetActiveInInterface(bool isNeedShow, UIPanelState state)
    {
        _isActiveInInterface = isNeedShow;
        CheckButtonsState();
    }

    protected override void OnDestroyed()
    {
        Model.RemoveListener(OfferEventCode.Started, OnOfferChanged);
        Model.RemoveListener(OfferEventCode.Completed, OnOfferChanged);
        Model.RemoveListener(OfferEventCode.DailyProviderUpdate, OnOfferChanged);
    }

    private void OnOfferChanged(OfferEvent evt) => CheckButtonsState();

    private void CheckButtonsState()
    {
        Show(DailyBonusWithTimerButton.Create());
        if (Mirel.Shop.BankConfig.Instance.ShowOfferAsButton)
            Show(BankOfferButton.Create());
        Show(ResourcePackWithTimerButton.Create());
        Show(AbilityOfferButton.Create());
    }

    private void Show(AbstractMainButtonElement? setup)
    {
        if (setup is not null && InterfaceController.Instance.ShowUIButton(setup, isShow: true) is IUIPanel button)
            button.Show(_isActiveInInterface);
    }
}
