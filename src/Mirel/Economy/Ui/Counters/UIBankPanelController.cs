using UI.Drop;
using UI.Setup.MainUI;

namespace UI;

/// <summary>
/// Shows the crystals on the main bar: by the common button, or by one that tells of what the bank gives for a while. All count
/// with one counter. While crystals fly there it shows over anything else.
/// </summary>
public sealed class UIBankPanelController
    : UnlockableMainUIPanelController<UIBankPanelController, CrystalsCommonButton>, IDropTarget, IDropAcceptor
{
    private const float TimeToLook = 1;

    private readonly DynamicCharges _dynamicValueCharge = new();
    private readonly CounterCatchUp _catchUp;
    private readonly Dictionary<Type, UIBankButton> _buttons = [];
    private UIBankButton? _currentButton;
    private bool _showPanelForDrop;
    private int _dropsExpected;
    private float _hideAfter;

    public UIBankPanelController() => _catchUp = new CounterCatchUp(_dynamicValueCharge, static () => PortfolioManager.Instance.CrystalsCount);

    public static void ShowPanelForDrop(float seconds) => Instance.ShowPanelOnTime(seconds);

    public void ShowPanelOnTime(float seconds)
    {
        _hideAfter = MathF.Max(_hideAfter, seconds);
        _showPanelForDrop = true;
        Refresh();
    }

    public void ChargeCrystalsCountToActual() => _dynamicValueCharge.SetTargetValue(PortfolioManager.Instance.CrystalsCount);

    /// <summary>Counts up to what has arrived so far; several flights at once never make it go back, or beyond what the player has.</summary>
    public void ChargeCrystalsCountTo(int crystals)
    {
        int shown = int.Min(int.Max(crystals, _dynamicValueCharge.CurrentTotalValue), PortfolioManager.Instance.CrystalsCount);
        _dynamicValueCharge.SetTargetValue(shown);
    }

    /// <param name="amount">With all that has arrived so far.</param>
    public void HighlightOnCoinsArrived(int amount)
    {
        _currentButton?.HighlightIcon();
        ChargeCrystalsCountTo(amount);
    }

    public Vector2? GetDropPosition() => (_currentButton as IDropTarget)?.GetDropPosition();

    public void DropStarted(string item, int amount)
    {
        if (_currentButton is null || ++_dropsExpected > 1 || IsActiveInInterface || InterfaceController.Instance.IsTimePaused)
            return;
        _showPanelForDrop = true;
        Refresh();
    }

    public void DropFinished(string item, int amount)
    {
        if (_currentButton is null)
            return;
        HighlightOnCoinsArrived(amount);
        _dropsExpected = int.Max(0, _dropsExpected - 1);
        if (_dropsExpected == 0)
            Loom.DelayCall(TryToHidePanelOpenedForDrop, TimeToLook);
    }

    protected override void Init()
    {
        _dynamicValueCharge.SetValueImmediate(PortfolioManager.Instance.CrystalsCount);
        PortfolioManager.Instance.Crystals.OnChanged += OnCrystalsChanged;
        InterfaceNeighbours.Bank.OffersChanged += Refresh;
        base.Init();
    }

    protected override void ChangePanelState(bool needShowPanel)
    {
        SetupCurrentCrystalPanel();
        _currentButton?.Show(needShowPanel || _showPanelForDrop);
        bool isPassive = !InterfaceNeighbours.Bank.IsOpen || (_showPanelForDrop && !needShowPanel);
        _currentButton?.SetPanelState(PanelState | (isPassive ? UIPanelState.Passive : UIPanelState.None));
    }

    protected override void OnFrame()
    {
        _catchUp.Step(_dropsExpected > 0);
        _dynamicValueCharge.IterateCharge(Time.RealDelta);
        if (!_showPanelForDrop || _hideAfter <= 0)
            return;
        _hideAfter -= Time.RealDelta;
        TryToHidePanelOpenedForDrop();
    }

    protected override void OnDestroyed()
    {
        PortfolioManager.Instance.Crystals.OnChanged -= OnCrystalsChanged;
        InterfaceNeighbours.Bank.OffersChanged -= Refresh;
        base.OnDestroyed();
    }

    private void SetupCurrentCrystalPanel()
    {
        var bank = InterfaceNeighbours.Bank;
        var chosen = bank.MultiplierTimeLeft is not null && !bank.ShowsOfferAsButton ? GetButton(CrystalsOfferButton.Create)
            : bank.HasGift ? GetButton(CrystalsFreeButton.Create)
            : GetButton(CrystalsCommonButton.Create);
        if (chosen is null || chosen == _currentButton)
            return;
        _currentButton?.HideInstant();
        _currentButton = chosen;
        chosen.Show(NeedToShowPanel);
    }

    /// <summary>Made when first needed; then it stays.</summary>
    private UIBankButton? GetButton<TSetup>(Func<TSetup> create) where TSetup : AbstractMainButtonElement
    {
        if (_buttons.TryGetValue(typeof(TSetup), out var there))
            return there;
        if (InterfaceController.Instance.ShowUIButton(create(), isShow: true) is not UIBankButton made)
            return null;
        made.SetValueCharger(_dynamicValueCharge);
        return _buttons[typeof(TSetup)] = made;
    }

    private void OnCrystalsChanged(int count, bool immediateUpdate)
    {
        if (immediateUpdate || count < _dynamicValueCharge.CurrentTotalValue)
            _dynamicValueCharge.SetTargetValue(count);
    }

    private void TryToHidePanelOpenedForDrop()
    {
        if (!_showPanelForDrop || _hideAfter > 0 || _dropsExpected > 0)
            return;
        _showPanelForDrop = false;
        Refresh();
    }

    private void Refresh() => ChangePanelState(NeedToShowPanel);
}
