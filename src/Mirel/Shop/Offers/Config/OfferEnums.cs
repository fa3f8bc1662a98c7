namespace Offers;

/// <summary>The kind of an offer. Of each kind one ordinary offer runs at a time.</summary>
public enum OfferTypes
{
    bank = 0,
    sale = 1,
    buff = 2,
    ability = 3,
}

/// <summary>What an offer does.</summary>
public enum OfferEffect
{
    /// <summary>Lots of the bank can be had for nothing.</summary>
    gift = 0,

    /// <summary>Lots of the bank have more crystals.</summary>
    multiplicator = 1,

    /// <summary>A pack of things is for sale.</summary>
    sell = 2,

    /// <summary>Whoever bought the lot gets crystals every day for some days.</summary>
    daily_delivery_DEPRECATED = 3,

    /// <summary>Crafts and repairs take less time.</summary>
    timer_reduce = 4,

    /// <summary>An ability is for sale.</summary>
    ability = 5,
}

/// <summary>The window in which a bank offer shows.</summary>
public enum BankWindowType
{
    standart = 0,
    offer = 1,
}
