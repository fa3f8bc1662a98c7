using System.Globalization;
using UI.Setup.Match3;

namespace Match3.Windows;

/// <summary>Offers one booster for the last life: to take along, or to buy first.</summary>
public sealed class SectionMatch3BoostersSuggestion : WindowSection<BoostersSuggestion>
{
    [Authored] private Text _title;
    [Authored] private Image _boosterIcon;
    [Authored] private Text _boostersCountText;

    /// <summary>The two looks of the one button.</summary>
    [Authored] private SceneObject _buttonWhenHasAvailableBoosters;

    [Authored] private SceneObject _buttonWhenNeedToBuyBoosters;
    [Authored] private Text _boosterPriceText;

    private BoostersSuggestion? _setup;

    /// <summary>The same one as long as the window is open.</summary>
    private BOOSTER_TYPE _boosterType;

    private TokenPriceForPack? _price;
    private BOOSTER_TYPE _answer;

    public override bool IsSelfAttachable => true;

    private string ItemPath => Boosters.GetBoosterConfigPath(_boosterType);

    private bool IsOwned => Boosters.GetBoosterAmount(_boosterType) > 0;

    public override void InitWith(BoostersSuggestion? setup)
    {
        base.InitWith(setup);
        (_setup, _answer) = (setup, BOOSTER_TYPE.NONE);
        _boosterType = Choose(setup?.Level?.BoostersPriority ?? []);
    }

    public override void OnShow()
    {
        ShowOffer();
        base.OnShow();
    }

    /// <summary>Bound to the button in both looks.</summary>
    public void OnButtonClick()
    {
        if (IsTooEarly)
            return;
        if (IsOwned)
        {
            _answer = _boosterType;
            CloseWindowAnimated();
        }
        else if (_price is { } price)
        {
            if (PortfolioManager.Instance.PurchaseForCrystals(ItemPath, price.Count, price.Value, showRewardWindow: false) is null)
                InterfaceController.Instance.ShowNotEnoughCrystalsWindow(null, price.Value);
            ShowOffer();
        }
    }

    public override void Close()
    {
        base.Close();
        var setup = _setup;
        _setup = null;
        setup?.OnUserClosed(_answer);
    }

    /// <summary>What the level asks for comes first, and what the player owns before what is to be bought.</summary>
    private static BOOSTER_TYPE Choose(List<BOOSTER_TYPE> priority)
    {
        var wanted = priority.FindAll(Boosters.IsUnlocked);
        if (wanted.Count > 0)
            return wanted.Find(IsInStock) is var owned and not BOOSTER_TYPE.NONE ? owned : wanted[0];
        BOOSTER_TYPE[] available = [.. Boosters.GetAvailableBoosters()], inStock = Array.FindAll(available, IsInStock);
        var candidates = inStock.Length > 0 ? inStock : available;
        return candidates.Length > 0 ? candidates[Random.Shared.Next(candidates.Length)] : BOOSTER_TYPE.BEGIN_2FROGS_BREAKER;

        static bool IsInStock(BOOSTER_TYPE booster) => Boosters.GetBoosterAmount(booster) > 0;
    }

    private void ShowOffer()
    {
        var resource = JConfigResource.Find(ItemPath);
        _title.Value = Localization.String(resource?.Title ?? "");
        ImageLoader.Instance.SetSpriteToImageIfPresent(_boosterIcon, resource?.Lib?.Icon);
        _price = IsOwned ? null : FindPrice();
        _buttonWhenHasAvailableBoosters.Active = IsOwned;
        _buttonWhenNeedToBuyBoosters.Active = !IsOwned;
        _boosterPriceText.Value = _price is null ? "" : PriceText.Of(_price.Value);
        _boostersCountText.Value = IsOwned
            ? Boosters.GetBoosterAmount(_boosterType).ToString(CultureInfo.InvariantCulture)
            : _price is null ? "" : $"x{_price.Count}";
    }

    /// <summary>Of the smallest pack. Without one the button buys nothing.</summary>
    private TokenPriceForPack? FindPrice()
    {
        var price = BalanceManager.Instance.ParseBundledPrices().GetValueOrDefault(ItemPath)?.Where(static pack => pack.IsCrystal)
            .MinBy(static pack => pack.Count);
        if (price is null)
            Log.Error(this, "Can't get price for", ItemPath);
        return price;
    }
}
