using UI.Drop;
using UI.Setup.MainUI;

namespace Kernova.UI;

/// <summary>Shows how much the player has of a currency. What is lost shows at once; what is won, when it has flown here.</summary>
public abstract class AbstractCurrencyUIButton<TSetup> : UIMainButton<TSetup>, IDropTarget, IDropAcceptor where TSetup : CurrencyButton
{
    /// <summary>The icon swells less than the digits.</summary>
    private const float IconPart = 0.66f;

    [Authored] private Text? _countText;
    [Authored] private Image? _iconImage;

    private readonly DynamicCharges _own = new();
    private CurrencyWallet? _currency;

    /// <summary>What it shows.</summary>
    protected DynamicCharges? Counter { get; private set; }

    public override void InitWith(TSetup? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        _currency?.OnChanged -= UpdateCount;
        _currency = setup.Currency;
        _currency.OnChanged += UpdateCount;
        Follow(Counter ?? _own);
        UpdateImmediate(_currency.Count);
    }

    public Vector2? GetDropPosition() => RestingPlaceOf(_iconImage.Alive()?.Owner ?? _countText.Alive()?.Owner);

    public virtual void DropStarted(string item, int amount) { }

    public virtual void DropFinished(string item, int amount) => UpdateAnimated(amount);

    public void UpdateImmediate(int newCount) => Counter?.SetValueImmediate(newCount);

    /// <summary>Counts up. It never shows more than the player has.</summary>
    public void UpdateAnimated(int newCount)
    {
        if (Counter is { } counter && newCount >= counter.CurrentTotalValue && newCount <= _currency?.Count)
            counter.SetTargetValue(newCount, newCount - counter.CurrentValue);
    }

    /// <summary>Shows this counter from now on.</summary>
    protected void Follow(DynamicCharges counter)
    {
        Leave();
        Counter = counter;
        counter.OnValueChanged += ShowCount;
        counter.OnScaleChanged += ShowScale;
        ShowCount(counter.CurrentValue);
        ShowScale(counter.CurrentScale);
    }

    protected override void OnFrame() => _own.IterateCharge(Time.RealDelta);

    protected override void OnDestroyed()
    {
        _currency?.OnChanged -= UpdateCount;
        Leave();
    }

    /// <summary>A counter that belongs to somebody else is kept by its owner.</summary>
    private void UpdateCount(int newCount, bool immediateUpdate)
    {
        if (Counter == _own && (immediateUpdate || newCount < _own.CurrentTotalValue))
            UpdateImmediate(newCount);
    }

    private void Leave()
    {
        if (Counter is not { } counter)
            return;
        counter.OnValueChanged -= ShowCount;
        counter.OnScaleChanged -= ShowScale;
    }

    private void ShowCount(int count)
    {
        _countText.Alive()?.Value = PriceText.Of(count);
    }

    private void ShowScale(float scale)
    {
        _countText.Alive()?.Owner.LocalScale = new Vector3(scale);
        _iconImage.Alive()?.Owner.LocalScale = new Vector3(1 + (scale - 1) * IconPart);
    }
}
