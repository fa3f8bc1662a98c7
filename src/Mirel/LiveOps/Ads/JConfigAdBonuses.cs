namespace Mirel.LiveOps;

/// <summary>What films bring: groups of rewards, drawn by chance, or fixed for certain films.</summary>
public sealed class JConfigAdBonuses() : JConfigPure(null, false)
{
    public const string CONFIG_NAME = "rules/ads/bonuses";

    [JsonProperty("groups")]
    public TokenAdGroups Groups { get; set => field = value ?? []; } = [];

    /// <summary>Weights of the groups.</summary>
    [JsonProperty("chances")]
    public TokenAdChancesForSegment Chances { get; set => field = value ?? []; } = [];

    [JsonProperty("scenarios")]
    public List<TokenAdBonusScenario> BonusesScenarios { get; set => field = value ?? []; } = [];

    /// <param name="complexShow">Number of the row of films, from 0.</param>
    /// <param name="currentShow">Number of the film in its row, from 1.</param>
    /// <returns>Null when the config has nothing for it.</returns>
    public TokenReward? GetDropBonusItemByShowNumbers(int complexShow, int currentShow) =>
        CheckScenarios(complexShow, currentShow, out string? planned) && Groups.ContainsKey(planned!)
            ? GetRewardFromGroup(planned)
            : GetRewardFromGroup(GetBonusGroupByChances());

    public bool CheckScenarios(int complexShow, int currentShow, out string? bonusGroupId)
    {
        bonusGroupId = BonusesScenarios.Select(scenario => scenario.GetBonusGroupId(complexShow, currentShow))
            .FirstOrDefault(static group => group is not null);
        return bonusGroupId is not null;
    }

    public string? GetBonusGroupByChances()
    {
        var chances = GetSortedChanceList();
        return Luck.Draw(chances, static group => group.Value) is >= 0 and var drawn ? chances[drawn].Key : null;
    }

    public TokenReward? GetRewardFromGroup(string? group) => group is not null && Groups.TryGetValue(group, out var rewards) ? PickFrom(rewards) : null;

    /// <summary>Those that hold for this player.</summary>
    public TokenAdChances GetCurrentChances()
    {
        string segment = JConfigUserSegment.ChooseSegment(ESegmentPurpose.Adverts).Segment ?? TokenDictionaryBase.FALLBACK;
        var chances = Chances.Count > 0 ? Chances.ExtractPattern(segment, TokenDictionaryBase.FALLBACK, CONFIG_NAME) : null;
        Log.Verbose(GetType(), ": Selected generators for ", segment, ":\n", chances);
        return chances ?? [];
    }

    /// <summary>The smallest first.</summary>
    public List<KeyValuePair<string, float>> GetSortedChanceList() => [.. GetCurrentChances().OrderBy(static chance => chance.Value)];

    /// <summary>All that this player can get, by item.</summary>
    public Dictionary<string, List<TokenReward>> GetAllRewardsByItems()
    {
        var chances = GetCurrentChances();
        return Groups.Where(group => chances.ContainsKey(group.Key)).SelectMany(static group => group.Value).Distinct()
            .GroupBy(static reward => reward.Item ?? "").ToDictionary(static same => same.Key, static same => same.ToList());
    }

    /// <summary>What lies in the chests that the player has not chosen: as many different things as there are.</summary>
    public List<TokenReward> GetGoodiesForRemainingChests(int size, TokenReward? excludeReward)
    {
        var rewards = GetAllRewardsByItems();
        var goodies = new List<TokenReward>();
        while (goodies.Count < size && rewards.Count > 0)
        {
            foreach (string item in rewards.Keys.ToList().Shuffle())
            {
                var picked = PickFrom(rewards[item])!;
                rewards[item].Remove(picked);
                if (rewards[item].Count == 0)
                    rewards.Remove(item);
                if (!picked.Equals(excludeReward))
                    goodies.Add(picked);
                if (goodies.Count == size)
                    break;
            }
        }
        if (goodies.Count < size)
            Log.Error(this, "Not enough rewards for Chests! ", goodies.Count, "/", size);
        return goodies;
    }

    /// <summary>Whichever of them the player wins, there is something else for each other one.</summary>
    public bool CanFillChests(int count) => GetAllRewardsByItems().Sum(static rewards => rewards.Value.Count) >= count;

    private static TokenReward? PickFrom(List<TokenReward> rewards) => rewards.Count > 0 ? rewards[Luck.Source.Next(rewards.Count)] : null;
}

/// <summary>A campaign's message with a gift of crystals.</summary>
public sealed class TokenAdvCampaign : TokenBase
{
    /// <summary>Key of the text, as are the next two.</summary>
    [JsonProperty("title")]
    public string? Title { get; set; }

    [JsonProperty("text")]
    public string? Text { get; set; }

    [JsonProperty("btn")]
    public string? Btn { get; set; }

    [JsonProperty("save")]
    public string? Save { get; set; }

    [JsonProperty("real")]
    public int Reward { get; set; }
}

public sealed class TokenAdGroups : TokenDictionaryBase<List<TokenReward>>;

/// <summary>By segment.</summary>
public sealed class TokenAdChancesForSegment : TokenDictionaryBase<TokenAdChances>;

/// <summary>By group.</summary>
public sealed class TokenAdChances : TokenDictionaryBase<float>;

public enum BonusScenariosType
{
    /// <summary>One row of films.</summary>
    Single = 0,

    /// <summary>Every third, say.</summary>
    Each = 1,
}

/// <summary>Fixed groups for certain films.</summary>
public sealed class TokenAdBonusScenario : TokenBase
{
    [JsonProperty("complex_show_number")]
    public int ComplexShowNumber { get; set; }

    [JsonProperty("type")]
    public BonusScenariosType Type { get; set; }

    [JsonProperty("shows")]
    public List<TokenAdBonusScenarioShowItem> ShowsItems { get; set => field = value ?? []; } = [];

    /// <returns>Null when it says nothing of this film.</returns>
    public string? GetBonusGroupId(int complexShow, int currentShow)
    {
        bool isMeant = complexShow == ComplexShowNumber
            || (Type == BonusScenariosType.Each && ComplexShowNumber != 0 && complexShow % ComplexShowNumber == 0);
        return isMeant ? ShowsItems.Find(show => show.ShowNumber == currentShow)?.BonusGroupId : null;
    }
}

public sealed class TokenAdBonusScenarioShowItem : TokenBase
{
    [JsonProperty("show_number")]
    public int ShowNumber { get; set; }

    [JsonProperty("group")]
    public string? BonusGroupId { get; set; }
}
