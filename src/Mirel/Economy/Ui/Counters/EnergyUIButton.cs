using UI.Setup.Info;
using UI.Setup.MainUI;

namespace UI;

/// <summary>The player's energy. What is spent shows at once; what is won, when it has flown here.</summary>
public sealed class EnergyUIButton : UIMainButton<EnergyButton>
{
    private const int Sparkles = 2;

    private readonly DynamicCharges _dynamicValueCharge = new();
    private readonly CounterCatchUp _catchUp;

    [Authored] private Button? _infoButton;
    [Authored] private Text? _energyCount;

    /// <summary>Where energy lands.</summary>
    [Authored] private SceneObject? _dropTarget;

    [Authored] private Particles? _lightOnIcon;

    public EnergyUIButton() => _catchUp = new CounterCatchUp(_dynamicValueCharge, static () => Count);

    /// <summary>More will land here soon.</summary>
    public bool IsAwaiting { get; set; }

    private static int Count => PortfolioManager.Instance.ItemsCount(PortfolioManager.RESOURCES_ENERGY);

    public Vector2? GetDropPosition() => RestingPlaceOf(_dropTarget);

    public void UpdateAmountAnimated() => _dynamicValueCharge.SetTargetValue(Count);

    public void HighlightIcon() => _lightOnIcon.Alive()?.Emit(Sparkles);

    public void SetButtonEnabled(bool enabled)
    {
        _infoButton.Alive()?.Enabled = enabled;
    }

    protected override void Init()
    {
        Unsubscribe();
        SaveFacade.Inventory.SubscribeOnChange(PortfolioManager.RESOURCES_ENERGY, OnEnergyChanged);
        _dynamicValueCharge.OnValueChanged += ShowCount;
        _dynamicValueCharge.OnScaleChanged += ShowScale;
        _dynamicValueCharge.SetValueImmediate(Count);
        ShowCount(_dynamicValueCharge.CurrentValue);
        ShowScale(_dynamicValueCharge.CurrentScale);
    }

    protected override void OnButtonClickWhenReady()
    {
        // The counter shows over windows, over this one as well.
        if (!InterfaceController.Instance.IsWindowSetuped<EnergyGameLoopInfo>())
            InterfaceController.Instance.ShowWindow(EnergyGameLoopInfo.Create(null));
    }

    protected override void OnFrame()
    {
        _catchUp.Step(IsAwaiting);
        _dynamicValueCharge.IterateCharge(Time.RealDelta);
    }

    protected override void OnDestroyed() => Unsubscribe();

    private void Unsubscribe()
    {
        SaveFacade.Inventory.UnsubscribeOnChange(PortfolioManager.RESOURCES_ENERGY, OnEnergyChanged);
        _dynamicValueCharge.OnValueChanged -= ShowCount;
        _dynamicValueCharge.OnScaleChanged -= ShowScale;
    }

    private void OnEnergyChanged(int difference)
    {
        if (difference < 0)
            UpdateAmountAnimated();
    }

    private void ShowCount(int count)
    {
        _energyCount.Alive()?.Value = PriceText.Of(count);
    }

    private void ShowScale(float scale)
    {
        _energyCount.Alive()?.Owner.LocalScale = new Vector3(scale);
    }
}
