/*
 * Rolls weighted tables that configs keep by name. Pick looks the table up and draws from it as
 * often as asked, each draw independent of the others, and leaves out draws that gave no row. A
 * TokenDropGroup with an ItemList gets its rewards this way.
 */
namespace Mirel.Economy;

/// <summary>A table from which things are picked by weight.</summary>
[method: JsonConstructor]
public sealed class JConfigLootGroup(List<TokenLootItem>? items) : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "item_list/";

    [JsonProperty("items")]
    public List<TokenLootItem> Items { get; } = items ?? [];

    /// <summary>The same row can be picked several times. A table that does not exist gives nothing.</summary>
    public static List<TokenReward> Pick(string name, int count)
    {
        var table = ConfigManager.FindConfig<JConfigLootGroup>(CONFIG_PATH + name);
        return table is null ? [] : [.. Enumerable.Range(0, int.Max(count, 0)).Select(_ => table.Pick()).OfType<TokenReward>()];
    }

    public static bool Has(string name, string item) => ConfigManager.FindConfig<JConfigLootGroup>(CONFIG_PATH + name)?.Items.Exists(row => row.Item == item) == true;

    private TokenReward? Pick()
    {
        float place = Luck.Source.NextSingle() * Items.Sum(static row => row.Weight);
        foreach (var row in Items)
        {
            // With weights 1 and 3 the place lies between 0 and 4. A place of 2.5 passes the first
            // row, becomes 1.5 and stops at the second.
            if (place <= row.Weight)
                return new TokenReward(row.Item, row.Value);
            place -= row.Weight;
        }
        // Reached when the table has no rows, or when rounding leaves the place just above the
        // last weight.
        return null;
    }
}

[method: JsonConstructor]
public sealed class TokenLootItem(int weight, string? item, int value) : TokenBase
{
    [JsonProperty("weight")]
    public int Weight { get; } = weight == 0 ? 1 : weight;

    [JsonProperty("item"), NamesRecords("")]
    public string? Item { get; } = item;

    [JsonProperty("value")]
    public int Value { get; } = value == 0 ? 1 : value;
}
