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

/// <inheritdoc cref="IOfferProgress"/>
public sealed class OfferSavedData : TokenBase, IOfferProgress
{
    [JsonProperty("s_time")]
    public int StartTime { get; set; }

    [JsonProperty("f_time")]
    public int FinishTime { get; set; }

    [JsonProperty("p_cnt")]
    public int PurchasesCount { get; set; }

    /// <summary>When its window last came up by itself.</summary>
    [JsonProperty("w_time")]
    public int WindowTime { get; set; }

    [JsonProperty("state")]
    public OfferStateTypes StateType { get; set; }

    /// <summary>Conditions still to be met before it starts.</summary>
    [JsonProperty("a_evt")]
    public List<TokenEvent>? ActivationEvents { get; set; }

    /// <summary>Conditions still to be met before it ends.</summary>
    [JsonProperty("c_evt")]
    public List<TokenEvent>? CompletionEvents { get; set; }
}

/// <summary>An offer as the save sees it.</summary>
public interface ISavedOffer
{
    string Id { get; }

    OfferSavedData GetDataForSave();

    void UpdateFromSaveData(OfferSavedData data);
}
