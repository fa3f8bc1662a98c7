using MessagePack;

namespace Match3;

/// <summary>One tile number for each cell, row by row from the top left; 0 is no tile.</summary>
[MessagePackObject, JsonObject(MemberSerialization.OptIn, MissingMemberHandling = MissingMemberHandling.Ignore)]
public sealed class LevelLayerToken : TokenBase
{
    public LevelLayerToken()
    {
    }

    [SerializationConstructor]
    public LevelLayerToken(string? name, int[]? data)
    {
        Name = name;
        Data = data!;
    }

    [Key(0), JsonProperty("name")]
    public string? Name { get; set; }

    [Key(1), JsonProperty("data")]
    public int[] Data { get; set => field = value ?? []; } = [];
}
