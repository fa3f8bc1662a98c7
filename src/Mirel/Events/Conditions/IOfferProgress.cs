namespace Offers;

public enum OfferStateTypes
{
    /// <summary>Its conditions don't hold yet.</summary>
    Available = 0,

    /// <summary>It may start as soon as the one that runs is over.</summary>
    Pending = 1,

    /// <summary>Started, but its delay isn't over.</summary>
    WaitingStarted = 2,

    /// <summary>It runs.</summary>
    Started = 3,

    /// <summary>Over for good.</summary>
    Ended = 4,

    /// <summary>Over; after a rest it comes again.</summary>
    Idle = 5,
}

/// <summary>How far an offer has come. Times are Unix seconds, 0 for never.</summary>
public interface IOfferProgress
{
    int StartTime { get; }

    int PurchasesCount { get; }

    OfferStateTypes StateType { get; }
}
