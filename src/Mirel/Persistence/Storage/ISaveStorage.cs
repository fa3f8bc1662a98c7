namespace Kernova.Saves;

public enum SetAsideReason
{
    Damaged,

    /// <summary>By one that is worth more.</summary>
    Replaced,

    /// <summary>A newer game has written it, and may know more than what this one keeps.</summary>
    Newer,
}

/// <summary>Where the save is kept from run to run. Failures are reported and not thrown.</summary>
public interface ISaveStorage
{
    /// <summary>Every entry by its name; null when there is no save.</summary>
    /// <exception cref="IOException">There is one, but it cannot be opened. Going on would overwrite it.</exception>
    Dictionary<string, byte[]>? Load();

    bool Write(IReadOnlyDictionary<string, byte[]> entries);

    /// <summary>Keeps a copy that no later save touches.</summary>
    /// <param name="reason">Why it is no longer the player's save.</param>
    bool SetAside(IReadOnlyDictionary<string, byte[]> entries, SetAsideReason reason);
}
