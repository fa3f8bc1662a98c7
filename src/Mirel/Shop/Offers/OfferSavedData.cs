using Events;
using Newtonsoft.Json;

namespace Mirel.Shop;

public enum OfferStateTypes
{
    Available = 0,
    Pending = 1,
    WaitingStarted = 2,
    Started = 3,
    Ended = 4,
    Idle = 5,
}

/// <summary>How far an offer has come. Times are Unix seconds, 0 for never.</summary>
public interface IOfferState
{
    int StartTime { get; }

    int PurchasesCount { get; }

    OfferStateTypes StateType { get; }
}

/// <inheritdoc cref="IOfferState"/>
public sealed class OfferSavedData : TokenBase, IOfferState
{
    [JsonProperty("s_time")]
    public int StartTime { get; set; }

    [JsonProperty("f_time")]
    public int FinishTime { get; set; }

    [JsonProperty("p_cnt")]
    public int PurchasesCount { get; set; }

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
