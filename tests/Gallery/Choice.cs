namespace Gallery;

internal static class Choice
{
    /// <summary>What an option asks for, of all that its page has.</summary>
    public static T Named<T>(this Dictionary<string, T> kinds, string name) => kinds.TryGetValue(name, out var kind)
        ? kind
        : throw new ArgumentException($"There is no \"{name}\" here, only {string.Join(", ", kinds.Keys)}.");
}
