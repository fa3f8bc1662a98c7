using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Mirel.Economy;

/// <summary>
/// Sets of things that drop, by name. An entry is an item, perhaps with its chance, and how many:
/// <c>"resources/coin (0.5)": "[10-20]"</c>. Read once.
/// </summary>
public sealed class DropSetsConfig
{
    public const string CONFIG_PATH = "rules/drop_sets";

    private static readonly string[] OtherKeys = [JConfigPure.PROPERTY_self, "items_rarity", "rarity_ranges"];
    private static DropSetsConfig? _instance;

    private readonly Dictionary<string, OrderedDictionary<string, TokenIntRange>> _sets = [];

    private DropSetsConfig()
    {
    }

    public static DropSetsConfig Instance
    {
        get
        {
            if (_instance is null)
            {
                _instance = new DropSetsConfig();
                _instance.Read();
            }
            return _instance;
        }
    }

    /// <summary>The next call reads the file again.</summary>
    public static void Reset() => _instance = null;

    /// <summary>How many there are of each is drawn now, whether they drop with each roll.</summary>
    public List<TokenDropGroup> GetAsDropGroup(string set) =>
        [.. Entries(set).Select(static entry => new TokenDropGroup(entry.Item, entry.Amount, null, entry.Chance, null, null))];

    /// <summary>Rolls once; null when there is no such set.</summary>
    public List<TokenReward>? GetComplexReward(string set) => _sets.ContainsKey(set)
        ? [.. Entries(set).Where(static entry => Luck.Passes(entry.Chance)).Select(static entry => new TokenReward(entry.Item, entry.Amount))]
        : null;

    /// <summary>Everything that the set can give; null when there is no such set.</summary>
    public List<string>? GetAvailableItems(string set) =>
        _sets.TryGetValue(set, out var entries) ? [.. entries.Keys.Select(static key => key.Split(' ')[0])] : null;

    /// <param name="text">As "(0.5)".</param>
    public static float GetChanceValue(string text) => text is ['(', .. var number, ')']
        ? float.TryParse(number, CultureInfo.InvariantCulture, out float chance) ? chance : 0
        : throw new FormatException($"JConfigDropSets: implement inc chance value (for {text})");

    private IEnumerable<(string Item, float Chance, TokenIntRange Amount)> Entries(string set)
    {
        if (!_sets.TryGetValue(set, out var entries))
            yield break;
        foreach (var (key, amount) in entries)
        {
            string[] parts = key.Split(' ');
            yield return (parts[0], parts.Length > 1 ? GetChanceValue(parts[1]) : 1, amount);
        }
    }

    private void Read()
    {
        if (!ConfigManager.IsConfigExist(CONFIG_PATH) || ConfigManager.GetRawConfig(CONFIG_PATH) is not JObject file)
            return;
        foreach (var (name, content) in file)
        {
            if (OtherKeys.Contains(name) || content is not JObject entries)
                continue;
            var set = _sets[name] = [];
            foreach (var (key, value) in entries)
            {
                if (TokenIntRange.FromJToken(value!) is { } amount)
                    set.Add(key, amount);
            }
        }
    }
}

/// <summary>A list of drop groups, or the name of a drop set in its place.</summary>
public sealed class DropGroupsConverter : JsonConverter
{
    public override bool CanWrite => false;

    public override bool CanConvert(Type objectType) => true;

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) => JToken.Load(reader) switch
    {
        JArray groups => groups.ToObject<List<TokenDropGroup>>(serializer),
        // The build reads records without the game's configs.
        { Type: JTokenType.String } when ConfigManager.Instance is null => new List<TokenDropGroup>(),
        { Type: JTokenType.String } name => DropSetsConfig.Instance.GetAsDropGroup((string)name!),
        _ => null,
    };

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => serializer.Serialize(writer, value);
}
