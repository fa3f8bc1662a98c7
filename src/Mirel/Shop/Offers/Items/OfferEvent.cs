namespace Offers;

public enum OfferEventCode
{
    /// <summary>The offer runs.</summary>
    Started = 0,

    /// <summary>It is over, for whatever reason.</summary>
    Completed = 1,

    /// <summary>Its time is over; <see cref="Completed"/> follows.</summary>
    TimedOut = 2,

    /// <summary>What a past offer gives every day has changed.</summary>
    DailyProviderUpdate = 3,
}

public sealed class OfferEvent(OfferEventCode code, IOffer? offer) : GameEvent(NameOf(code), offer)
{
    public OfferEventCode EvtCode { get; } = code;

    public IOffer? Offer => (IOffer?)Data;

    public OfferEffect Effect => Offer?.Effect ?? default;

    public static string NameOf(OfferEventCode code) => Enum.GetName(code)!;

    public bool IsHasEffect(OfferEffect effect) => Offer?.Effect == effect;
}
