namespace Kernova.CloudSave;

/// <summary>What a save is worth, so that two can be compared without being loaded.</summary>
public interface ISaveMetaData
{
    byte[] ToBytes();

    bool IsMostPriorityThen(object? other);

    bool Equals(object? other);
}

public interface ISaveMetaFactory
{
    /// <summary>Worth nothing.</summary>
    ISaveMetaData Null { get; }

    /// <summary>Unreadable ones are worth nothing.</summary>
    ISaveMetaData CreateFromBytes(byte[]? bytes);

    ISaveMetaData CreateForCurrentSaveNow();

    ISaveMetaData CreateForCurrentSaveWithTime(int timestamp);
}
