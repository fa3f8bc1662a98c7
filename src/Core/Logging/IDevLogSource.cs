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

/// <summary>Outside of debug runs nothing is kept.</summary>
public sealed class DummyDevSource : IDevLogSource
{
    public event Action<string>? OnLogSended
    {
        add { }
        remove { }
    }

    public List<DevLogMessage> GetMessages() => [];

    public void Clear() { }
}
