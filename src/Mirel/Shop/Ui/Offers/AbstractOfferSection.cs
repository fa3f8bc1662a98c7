using Kernova.IAP;
using Offers;
using UI.Setup.Receive;

namespace UI;

/// <summary>Sells what an offer is about. It closes when the offer is over.</summary>
public abstract class AbstractOfferSection<T> : WindowSection<T> where T : AbstractOfferSetup
{
    [Authored] private UIButtonHolder _buyButtonHolder;
    [Authored] private UITimerPanel _timerPanel;
    [Authored] private Text _description;

    [Authored] private Image _offerBackground;

    /// <summary>Who offers it.</summary>
    [Authored] private PersonFigure _person;

    /// <summary>Where and how large people stand who have no place of their own.</summary>
    private (Vector2 Place, Vector3 Scale)? _usualStance;

    protected AbstractBaseOfferItem? Offer { get; private set; }

    protected UIAbstractButton? BuyButton => _buyButtonHolder.GetOrInstantiate();

    protected abstract string? Header { get; }

    protected abstract string? DescriptionKey { get; }

    protected abstract TokenPriceCurrency Price { get; }

    protected abstract TokenLibPerson? Person { get; }

    protected abstract TokenBackground? Picture { get; }

    public override void InitWith(T? setup)
    {
        Offer = setup?.OfferItem;
        base.InitWith(setup);
    }

    public override void OnShow()
    {
        base.OnShow();
        Offer?.AddListener(OfferEventCode.Completed, CompleteOffer);
        // It may have ended while another window lay over this one.
        if (Offer is IOffer { StateType: OfferStateTypes.Ended or OfferStateTypes.Idle })
            CloseWindowAnimated();
    }

    public override void OnHide()
    {
        Offer?.RemoveListener(OfferEventCode.Completed, CompleteOffer);
        base.OnHide();
    }

    protected override void SetVariables()
    {
        _timerPanel.Owner.Active = Offer?.Duration is not null;
        ShowPerson(Person);
        _offerBackground.Owner.Active = Picture is not null;
        if (Picture is not { } picture)
            return;
        ImageLoader.Instance.SetSpriteToImage(_offerBackground, new TokenLibObject(picture.Image, ""));
        var area = _offerBackground.Owner.Area!;
        (area.Size, area.AnchoredPosition) = (area.Size with { Y = picture.Height }, new(picture.Position.X, picture.Position.Y));
    }

    protected override void SetText()
    {
        SetHeaderText(Header.IsFilled() ? Localization.String(Header) : "");
        _description.Value = DescriptionKey.IsFilled() ? Localization.String(DescriptionKey) : "";
    }

    protected override void SetButtons() => _buyButtonHolder.GetOrInstantiate()?.InitWith(
        Buy, Price.IsInApp ? IAPFacade.GetProductLocalizedPrice(Price.Item) : Localization.String("free.offer.ability.button"));

    protected virtual void Buy() => IAPFacade.BuyProduct(Price.Item);

    protected override void OnFrame()
    {
        if (Offer?.GetTimeToCompleteText() is { Length: > 0 } left)
            _timerPanel.SetText(left);
    }

    private void ShowPerson(TokenLibPerson? person)
    {
        _person.Show(person?.Id ?? "");
        var figure = _person.Owner.Parent!;
        var (place, scale) = _usualStance ??= (figure.Area!.AnchoredPosition, figure.LocalScale);
        figure.Area!.AnchoredPosition = place + new Vector2(person?.Offset.X ?? 0, person?.Offset.Y ?? 0);
        figure.LocalScale = person is { Scale: > 0 } ? scale * person.Scale : scale;
    }

    private void CompleteOffer(OfferEvent evt) => CloseWindowAnimated();
}
