using Kernova.Utils.Math;

namespace Mirel.Story;

/// <summary>Somebody who takes part in a cutscene.</summary>
[method: JsonConstructor]
public sealed class TokenCutsceneIcon(string? id, string? swf) : TokenLibObject(id, swf)
{
    public const string AVATAR = "avatar";

    private const string Folder = "characters";

    /// <summary>The cell over which somebody speaks who is not in the location.</summary>
    [JsonProperty("pos"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys? Pos { get; set; }

    /// <summary>Moves the bubble.</summary>
    [JsonProperty("offset"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys? Offset { get; set; }

    public override string GetPath() => Id.Length > 0 ? GetPath(Folder, Id) : "";

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("pos", Pos, flags).AddProperty("offset", Offset, flags) ?? "";
}
