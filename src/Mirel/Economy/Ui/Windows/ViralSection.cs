using UI.Setup;

namespace UI;

/// <summary>What the parts of a window with priced things ask of it.</summary>
public interface IViralSectionController
{
    bool IsNeedUseDynamicPrices { get; }

    void UpdateSection();

    void SetRequestSent(bool isSent);

    BundledPricesDictionary GetBundledPrices();

    TokenDynamicPricesDictionary? GetDynamicPrices();

    bool ItemHasDynamicPrice(string item);

    void Close();
}

/// <summary>A window that knows what things cost for this player, and whether friends have been asked for some.</summary>
public abstract class ViralSection<TSetup> : WindowSection<TSetup>, IViralSectionController where TSetup : AbstractWindow
{
    private TokenPrices? _tokenPrices;

    public string WindowName { get; set; } = "";

    public bool RequestSent { get; set; }

    public bool IsNeedUseDynamicPrices => Prices?.IsDynamicPrices == true;

    /// <summary>The same from the first question to the closing, even when the player comes to belong to others meanwhile.</summary>
    private TokenPrices? Prices => _tokenPrices ??= BalanceManager.Instance.LoadPricesForCurrentSegment();

    public void SetRequestSent(bool isSent) => RequestSent = isSent;

    public BundledPricesDictionary GetBundledPrices() => BalanceManager.Instance.GetBundledPricesDictionary(Prices?.Bundles);

    public TokenDynamicPricesDictionary? GetDynamicPrices() => Prices?.DynamicPrices;

    public bool ItemHasDynamicPrice(string item) => GetDynamicPrices()?.ContainsKey(item) == true;

    public override void Close()
    {
        _tokenPrices = null;
        base.Close();
    }

    protected override void OnEnabled()
    {
        RequestSent = false;
        base.OnEnabled();
    }
}
