using Newtonsoft.Json;

namespace Kernova.Configs;

/// <summary>Base of every record inside a config file or a save entry.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class TokenBase
{
    protected static List<T> FromArray<T>(T[]? arr) => arr is null ? [] : [.. arr];
}
