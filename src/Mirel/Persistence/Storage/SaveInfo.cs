namespace Kernova.Saves;

/// <summary>How large a save is, in compressed bytes.</summary>
public readonly record struct SaveInfo(int Count, int MaxEntrySize, int TotalSize)
{
    public static SaveInfo Get(IReadOnlyDictionary<string, byte[]>? entries) => entries is { Count: > 0 }
        ? new SaveInfo(entries.Count, entries.Values.Max(static data => data.Length), entries.Values.Sum(static data => data.Length))
        : default;
}
