namespace Kernova.Logger;

/// <summary>Messages as records, for the debug console.</summary>
public interface IDevLogSource
{
    /// <summary>Gets the text of each new message.</summary>
    event Action<string>? OnLogSended;

    /// <summary>In order of arrival.</summary>
    List<DevLogMessage> GetMessages();

    void Clear();
}
