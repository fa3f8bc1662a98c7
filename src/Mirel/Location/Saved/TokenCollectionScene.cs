namespace Mirel.Location;

public sealed class TokenCollectionScene : TokenBase
{
    [JsonProperty("state")]
    public string State { get; set; } = "";
}

public sealed class TokenCollectionScenesData : TokenBase
{
    [JsonProperty("scenes")]
    public Dictionary<string, TokenCollectionScene> Scenes { get; } = [];
}
