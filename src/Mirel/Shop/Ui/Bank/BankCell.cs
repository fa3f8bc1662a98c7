/*
 * Shows one lot of the bank and starts its purchase. SetToken keeps the lot and calls SetCell,
 * which hides the cell when there is nothing to sell and otherwise fills the value, title, items
 * and button from the lot. A daily offer can change the value and the title, and a subclass
 * decides through GetVOWithDailyOffer how its numbers are read. A press on the button runs
 * BuyItem, which notes the lot for the reports and then hands it to BankPurchase.
 */
using Kernova.IAP;
using KontagentCustomEvents;
using NewUISystem.Items;
using Offers;
using UI.Drop;

namespace UI;

/// <summary>A lot as it can be bought now.</summary>
public class BankCell : RootObject
{
    [Authored] private Text _header;
    [Authored] private Text _valueTextNew;
    [Authored] private Image _iconImg;
    [Authored] private UIButtonHolder _buyButton;

    /// <summary>The crystals without the offer, crossed out.</summary>
    [Authored] private Text _preOfferValueText;

    /// <summary>Tells how much the offer adds.</summary>
    [Authored] private SceneObject _stampImg;

    [Authored] private Text _percentText;

    /// <summary>What comes with the crystals, as far as there is room.</summary>
    [Authored] private List<RewardImageItem> _items = [];

    [Authored] private Sprite _buySkin;

    /// <summary>For what costs nothing.</summary>
    [Authored] private Sprite _freeSkin;

    public TokenBankItem? Token { get; private set; }

    public void SetToken(TokenBankItem? token)
    {
        Token = token;
        SetCell();
    }

    /// <summary>What the store doesn't know isn't shown.</summary>
    public virtual void SetCell()
    {
        // The store is asked at each fill, so SetCell has to run again before a change in what the
        // store knows can show. Without a lot it isn't asked.
        Owner.Active = Token is not null && IAPFacade.HasProduct(Token.GetProductId());
        if (Token is not { } lot || !Owner.Active)
            return;
        var daily = FindDailyOffer(lot);
        // With a daily offer the crystals that follow later are passed on their own, so that
        // ShowValue can write them after a plus.
        ShowValue(lot, daily is null ? lot.GetVO() : GetVOWithDailyOffer(lot, daily), daily?.GetDailyBonusTotalReward() ?? 0);
        // Says why there is a second number.
        string? title = daily?.Bonus.Header ?? lot.Title;
        _header.Value = title.IsFilled() ? Localization.String(title) : "";
        FillItems(lot);
        ShowButton(lot);
    }

    public void BuyItem()
    {
        if (Token is not { } lot)
            return;
        // This is static and shared by all cells, so it has to be set from this cell's icon before
        // the purchase starts.
        FlyingItem.RewardCoinsStartUIPos = _iconImg.Owner.Position.AsVector2();
        NoteForReports(lot);
        BankPurchase.Start(lot);
    }

    /// <summary>While crystals come with it day by day.</summary>
    protected virtual TokenBankItem.TokenBankItemVO GetVOWithDailyOffer(TokenBankItem lot, BankOfferItem offer) => lot.GetVOWithOutOffers();

    protected static BankOfferItem? FindDailyOffer(TokenBankItem lot) =>
        OffersModel.Instance.BankOffers.GetFirstOfferForBankToken(lot, OfferEffect.daily_delivery_DEPRECATED);

    private static void NoteForReports(TokenBankItem lot)
    {
        var visit = BankTrackingCacheManager.CachedData;
        (visit["real_value"], visit["buy_value"], visit["pack_id"]) =
            (JConfigInAppPurchases.Instance.GetReferencePriceForInapp(lot.GetProductId()), lot.GetVO().Value, lot.GetProductId());
        new TrackInvoiceBankCommand(TrackInvoiceBankCommand.ActionType.Accrual).Execute();
        if (BankPurchase.IsGift(lot))
            (visit.Origin, visit.Source, visit.RealValue) = ("prize", "free_pack", 0);
    }

    /// <param name="later">Crystals that follow day by day.</param>
    private void ShowValue(TokenBankItem lot, TokenBankItem.TokenBankItemVO shown, int later)
    {
        // With 500 now and 300 later the text reads 500+300 after the sprite; with 0 later it is
        // just 500.
        _valueTextNew.Value = $"<sprite=0> {PriceText.Of(shown.Value)}{(later > 0 ? "+" + PriceText.Of(later) : "")}";
        _preOfferValueText.Value = PriceText.Of(lot.GetPureValue());
        _percentText.Value = $"+{shown.OfferPercent}%";
        (_preOfferValueText.Owner.Active, _stampImg.Active) = (shown.OfferPercent > 0, shown.OfferPercent > 0);
        if (shown.Icon.IsFilled())
            ImageLoader.Instance.SetSpriteToImage(_iconImg, new TokenLibObject(shown.Icon, ""));
    }

    private void FillItems(TokenBankItem lot)
    {
        for (int i = 0; i < _items.Count; i++)
        {
            // With three places and two items the third place is switched off; with five items the
            // last two are left out.
            _items[i].SetActive(i < lot.Items.Count);
            if (i < lot.Items.Count)
                _items[i].SetImageAndCount(lot.Items[i], isNeedShowCount: true);
        }
    }

    private void ShowButton(TokenBankItem lot)
    {
        if (_buyButton.GetOrInstantiate() is not { } button)
            return;
        bool isGift = BankPurchase.IsGift(lot);
        // A gift has no price to show, so its button carries a word instead.
        button.InitWith(BuyItem, isGift ? Localization.String("shop.take") : BankPurchase.GetPriceText(lot));
        button.SetSkin(isGift ? _freeSkin : _buySkin);
    }
}
