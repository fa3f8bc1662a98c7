using Kernova.Utils.Files;

namespace Kernova.ABTests;

/// <summary>One test and the variant that the player is in.</summary>
public sealed class TokenABTest : TokenBase
{
    /// <summary>The test with the highest one wins.</summary>
    [JsonProperty("test_id")]
    public int TestId { get; set; }

    [JsonProperty("name")]
    public string Name { get; set; } = "";

    [JsonProperty("group")]
    public string Group { get; set; } = "";

    [JsonProperty("group_id")]
    public int GroupId { get; set; }

    /// <summary>Names the content pack and its folder.</summary>
    [JsonProperty("url")]
    public string Url { get; set; } = "";

    public string FilePostfix => Url;

    /// <summary>Its name comes from outside, and must not lead out of the folder for packs.</summary>
    [JsonIgnore]
    public bool IsSound => DataPath.IsFileName(Url);

    /// <summary>A test that a developer has chosen.</summary>
    public static TokenABTest DevToken(string abName) => new() { TestId = 1, Name = abName, Group = "dev", GroupId = 1, Url = abName };
}
