using Mirel.Config;
using Mirel.Economy;
using Mirel.Shop;
using NewUISystem.Items;
using Offers;
using UI.Setup.Receive;

namespace UI;

/// <summary>A pack of things for money.</summary>
public sealed class SectionOfferResourcepack : AbstractOfferSection<ResourcePackOffer>
{
    [Authored] private List<RewardImageItem> _resourcePackItems = [];

    protected override string? Header => Pack.Header;

    protected override string? DescriptionKey => Pack.Description;

    protected override TokenPriceCurrency Price => Pack.GetPrice();

    protected override TokenLibPerson? Person => Pack.Person;

    protected override TokenBackground? Picture => Pack.Background;

    private JConfigResourcePack Pack => (Offer as SaleOfferItem)?.Pack ?? JConfigResourcePack.NULL;

    protected override void SetVariables()
    {
        base.SetVariables();
        DisableAllListItems(_resourcePackItems);
        for (int i = 0; i < int.Min(Pack.Items.Count, _resourcePackItems.Count); i++)
            _resourcePackItems[i].SetImageAndCount(Pack.Items[i], isNeedShowCount: true);
    }
}

/// <summary>An ability for money, or for nothing.</summary>
public sealed class SectionOfferAbility : AbstractOfferSection<AbilityOffer>
{
    [Authored] private AbilityIcon _icon = null!;

    private bool _isTaken;

    protected override string? Header => Ability.Header;

    protected override string? DescriptionKey => Ability.Description;

    protected override TokenPriceCurrency Price => Ability.GetPrice();

    protected override TokenLibPerson? Person => Ability.Person;

    protected override TokenBackground? Picture => Ability.Background;

    private JConfigAbility Ability => (Offer as AbilityOfferItem)?.Ability() ?? JConfigAbility.NULL;

    public override void InitWith(AbilityOffer? setup)
    {
        _isTaken = false;
        base.InitWith(setup);
    }

    protected override void SetVariables()
    {
        base.SetVariables();
        _icon.SetIcon(Ability.AbilityToken);
    }

    /// <summary>A free one can be taken once.</summary>
    protected override void Buy()
    {
        if (Price.IsInApp)
        {
            base.Buy();
        }
        else if (!_isTaken && Ability.AbilityToken is { } token)
        {
            _isTaken = true;
            AbilitiesManager.Instance.StartNewAbilityOrProlongExisting(token.Ability, token.AbilityDuration);
        }
    }
}

/// <summary>The few lots that an offer makes larger, in a window of their own.</summary>
public sealed class SectionOffer : AbstractBankSection<BankWithBonus>
{
    [Authored] private UITimerPanel _timer = null!;

    /// <summary>Tells how much the offer adds.</summary>
    [Authored] private Text _bonus = null!;

    /// <summary>The last one always shows the last lot.</summary>
    [Authored] private List<BankCell> _itemObjects = [];

    private bool _hasOffer;

    public override bool IsSelfAttachable => true;

    private static BankOfferItem? MoreCrystals => OffersModel.Instance.BankOffers.GetFirstOfferWithEffect(OfferEffect.multiplicator);

    public override void InitWith(BankWithBonus? setup)
    {
        base.InitWith(setup);
        _hasOffer = MoreCrystals is not null;
    }

    public override void OnShow()
    {
        base.OnShow();
        // It may have ended while another window lay over this one.
        if (_hasOffer && MoreCrystals is null)
            CloseWindowAnimated();
    }

    public override void UpdateSection()
    {
        BankConfig.Bank.UpdateSortedTokens();
        // There is no room for the things of a set.
        var lots = BankConfig.Bank.SortedTokens.FindAll(static lot => !lot.HasItems);
        for (int i = 0; i < _itemObjects.Count; i++)
            _itemObjects[i].SetToken(i == _itemObjects.Count - 1 ? lots.LastOrDefault() : lots.ElementAtOrDefault(i));
    }

    protected override void SetVariables() => UpdateSection();

    protected override void SetText()
    {
        SetHeaderText(Localization.String(MoreCrystals?.OfferToken.TitleId ?? "shop.bank.title"));
        int percent = _itemObjects[0].Token?.GetVO().OfferPercent ?? 0;
        _bonus.Value = percent > 0 ? Localization.String("shop.bank.bonus", "percent", $"{percent}") : "";
    }

    protected override void OnOfferChanged(OfferEvent evt)
    {
        if (evt.EvtCode == OfferEventCode.Completed && evt.IsHasEffect(OfferEffect.multiplicator))
            CloseWindowAnimated();
    }

    protected override void OnFrame()
    {
        if (MoreCrystals?.GetTimeToCompleteText() is { } left)
            _timer.SetText(left);
    }
}
