namespace Offers;

/// <inheritdoc cref="IOfferProgress"/>
public sealed class OfferSavedData : TokenBase, IOfferProgress
{
    [JsonProperty("s_time")]
    public int StartTime { get; set; }

    [JsonProperty("f_time")]
    public int FinishTime { get; set; }

    [JsonProperty("p_cnt")]
    public int PurchasesCount { get; set; }

    /// <summary>When the player last saw its window.</summary>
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

    [JsonProperty("clock")]
    public OwnClock Clock { get; set; } = new();

    /// <inheritdoc cref="ILastingEntry.PassTime"/>
    public void PassTime(int saved)
    {
        int setBack = Clock.Pass(saved);
        (StartTime, FinishTime, WindowTime) = (Move(StartTime), Move(FinishTime), Move(WindowTime));

        // 0 is never.
        int Move(int time) => time == 0 ? 0 : time - setBack;
    }
}

/// <summary>An offer as the save sees it.</summary>
public interface ISavedOffer
{
    string Id { get; }

    OfferSavedData GetDataForSave();

    void UpdateFromSaveData(OfferSavedData data);
}
