using Offers;
using UI.Setup.Receive;

namespace UI;

/// <summary>An ability for money, or for nothing.</summary>
public sealed class SectionOfferAbility : AbstractOfferSection<AbilityOffer>
{
    [Authored] private AbilityIcon _icon;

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
            SaveFacade.Instance.KeepTogether(() =>
            {
                AbilitiesManager.Instance.StartNewAbilityOrProlongExisting(token.Ability, token.AbilityDuration);
                if (Offer is IOffer { StateType: OfferStateTypes.Started } offer)
                    offer.Finish();
            });
        }
    }
}
