namespace Kernova.Configs;

/// <summary>Base of every record inside a config file or a save entry.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class TokenBase : ToStringWithFlags
{
    /// <summary>A new list, empty for null: the JSON reader hands arrays to the constructors of records.</summary>
    public static List<T> FromArray<T>(T[]? arr) => arr is null ? [] : [.. arr];
}
