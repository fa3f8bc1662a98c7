namespace Kernova.Saves;

/// <summary>Where the save is kept from run to run. Failures are reported and never thrown.</summary>
public interface ISaveStorage
{
    /// <summary>Every entry by its name; null when there is no save.</summary>
    Dictionary<string, byte[]>? Load();

    bool Write(IReadOnlyDictionary<string, byte[]> entries);

    /// <summary>Keeps a copy that no later save touches.</summary>
    bool SetAside(IReadOnlyDictionary<string, byte[]> entries);
}
