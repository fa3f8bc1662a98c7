namespace Mirel.Economy;

/// <summary>Makes one thing of others.</summary>
[method: JsonConstructor]
public sealed class JConfigRecipe(
    int time,
    [JsonProperty("to")] string? result,
    int? value,
    [JsonProperty("from")] List<TokenStateItemNeeded>? components,
    [JsonProperty("available")] TokenAvailability? availability,
    TokenAvailability? unlock,
    [JsonProperty("discount")] bool isDiscountActive,
    string? self) : JConfigPure(self, false)
{
    [JsonProperty("time")]
    private readonly int _sourceTime = time;

    /// <summary>When it is offered at all.</summary>
    [JsonProperty("available")]
    public TokenAvailability? Availability { get; } = availability;

    /// <summary>What must have happened before it can be used.</summary>
    [JsonProperty("unlock")]
    public TokenAvailability? Unlock { get; } = unlock;

    /// <summary>The item that it gives.</summary>
    [JsonProperty("to")]
    public string? Result { get; } = result;

    /// <summary>How many it gives.</summary>
    [JsonProperty("value")]
    public int Value { get; } = value ?? 1;

    /// <summary>What it takes. One with a level takes nothing: that level must have been won.</summary>
    [JsonProperty("from")]
    public List<TokenStateItemNeeded> Components { get; } = components ?? [];

    /// <summary>Missing things can be had at a discount.</summary>
    [JsonProperty("discount")]
    public bool isDiscountActive { get; } = isDiscountActive;

    /// <summary>In seconds, as running offers have shortened it.</summary>
    public int Time => EconomyNeighbours.Buffs.CalculateTimer(_sourceTime);

    public bool IsAvailable => Availability?.Check(changeEventState: false) ?? true;

    /// <summary>Its name begins with that of the object, such as "objects/mill/table/frogs".</summary>
    public bool IsMadeByObject => Result.IsFilled() && Self?.StartsWith("objects/", StringComparison.Ordinal) == true;

    public bool IsUnlocked => (Unlock?.Check(changeEventState: false) ?? true) && GetLockingM3Level() is null;

    /// <summary>Things that are needed together and make nothing.</summary>
    public static JConfigRecipe OfMaterials(IEnumerable<TokenStateItemNeeded> materials) =>
        new(time: 0, result: null, value: null, [.. materials], availability: null, unlock: null, isDiscountActive: false, self: null);

    public string? GetLockingM3Level() =>
        Components.Find(static needed => needed.M3Level.IsFilled() && !SaveFacade.Match3.IsLevelCompleted(needed.M3Level))?.M3Level;

    public bool IsEnoughIngredients() => PortfolioManager.Instance.CheckRecipeComponents(this);

    public bool LacksCoins() => Components.Exists(static needed =>
        needed.Item == PortfolioManager.RESOURCES_COIN && PortfolioManager.Instance.ItemsCount(needed.Item) < needed.Value);

    public bool CanStartCrafting() => IsAvailable && IsUnlocked && IsEnoughIngredients();

    public bool IsQuestRecipe() => PortfolioManager.IsQuestItem(Result);

    public override bool Equals(object? obj) =>
        obj is JConfigRecipe other && ReferenceEquals(other.Availability, Availability) && other._sourceTime == _sourceTime
        && (other.Result, other.Value, other.isDiscountActive) == (Result, Value, isDiscountActive)
        && other.Components.SequenceEqual(Components);

    public override int GetHashCode() => HashHelper.Combine(_sourceTime, Result, Value, Components.Count);
}

/// <summary>By the object and its state, joined by a '|', or by the name of the recipe.</summary>
public sealed class RecipesDictionary : OrderedDictionary<string, JConfigRecipe>
{
    public JConfigRecipe? GetRecipe(string key) => TryGetValue(key, out var recipe) ? recipe : null;
}
