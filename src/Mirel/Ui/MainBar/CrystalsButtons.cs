using UI.Setup.MainUI;

namespace Kernova.UI;

/// <summary>A counter that leads to the bank.</summary>
public interface UIBankButton : IUIPanel
{
    void SetPanelState(UIPanelState state);

    void HighlightIcon();

    /// <summary>Its owner lets it count; several buttons can show the same.</summary>
    void SetValueCharger(DynamicCharges charger);

    void HideInstant();
}

/// <summary>The player's crystals. A tap opens the bank, unless a window has made the button passive.</summary>
public abstract class CrystalsAbstractUIButton<TSetup> : AbstractCurrencyUIButton<TSetup>, UIBankButton where TSetup : CurrencyButton
{
    private const int Sparkles = 2;

    [Authored] private Particles? _lightOnIcon;
    [Authored] private Button? _bankButton;

    /// <summary>Gone while the button is passive.</summary>
    [Authored] private SceneObject? _buttonImage;

    public void SetValueCharger(DynamicCharges charger) => Follow(charger);

    public void SetPanelState(UIPanelState state)
    {
        SetCoin(!state.HasFlag(UIPanelState.NoCoin));
        SetPassive(state.HasFlag(UIPanelState.Passive));
    }

    public virtual void SetCoin(bool isShowCoin) { }

    public virtual void SetPassive(bool isPassive)
    {
        _bankButton.Alive()?.Enabled = !isPassive;
        _buttonImage.Alive()?.Active = !isPassive;
    }

    public void HighlightIcon() => _lightOnIcon.Alive()?.Emit(Sparkles);

    protected override void OnButtonClickWhenReady() => InterfaceNeighbours.Bank.OpenVoluntarily();
}

public sealed class CrystalsCommonUIButton : CrystalsAbstractUIButton<CrystalsCommonButton>;

/// <summary>There is a gift in the bank. Its sign moves as long as nobody has looked, and nothing covers it.</summary>
public sealed class CrystalsFreeUIButton : CrystalsAbstractUIButton<CrystalsFreeButton>
{
    [Authored] private StateAnimator? _giftOfferAnimator;

    protected override void Init()
    {
        base.Init();
        Loom.QueueOnMainThread(SetPulse(true));
    }

    protected override void OnButtonClickWhenReady()
    {
        base.OnButtonClickWhenReady();
        Loom.QueueOnMainThread(SetPulse(false));
    }

    private IEnumerator<Wait> SetPulse(bool isOn)
    {
        while (!IsDestroyed)
        {
            yield return Wait.EndOfFrame;
            if (InterfaceController.Instance is not { IsMainUIActive: true, HasActiveWindows: false })
                continue;
            _giftOfferAnimator.Alive()?.Set("Pulse", isOn);
            yield break;
        }
    }
}

/// <summary>The bank gives more for a while. Passive, a common button stands in its place.</summary>
public sealed class CrystalsOfferUIButton : CrystalsAbstractUIButton<CrystalsOfferButton>
{
    [Authored] private SceneObject _offerPanel;
    [Authored] private Text _timerText;
    [Authored] private UIGraphicElementHolder _standardPanelHolder;

    private CrystalsCommonUIButton? _standartCrystalsButton;

    public override void SetPassive(bool isPassive)
    {
        base.SetPassive(isPassive);
        ShowOffer(!isPassive);
    }

    public override void SetCoin(bool isShowCoin) => ShowOffer(isShowCoin);

    protected override void OnFrame()
    {
        base.OnFrame();
        if (InterfaceNeighbours.Bank.MultiplierTimeLeft is { } left)
            _timerText.Value = $"<sprite=0> {left}";
    }

    private void ShowOffer(bool isShown)
    {
        _offerPanel.Active = isShown;
        _standardPanelHolder.Show(!isShown, onlyElement: false);
        if (isShown || _standartCrystalsButton.IsAlive())
            return;
        _standartCrystalsButton = _standardPanelHolder.GetOrInstantiate()?.Get<CrystalsCommonUIButton>();
        _standartCrystalsButton.Alive()?.SetPassive(true);
        if (Counter is { } counter)
            _standartCrystalsButton.Alive()?.SetValueCharger(counter);
    }
}
