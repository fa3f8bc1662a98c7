namespace Engine;

/// <summary>Values in a file of their own, shared by all who refer to it. Members that the file leaves out keep their first value.</summary>
public abstract class DataAsset
{
    public string Name { get; internal set; } = "";

    /// <summary>All members have been filled.</summary>
    protected internal virtual void OnLoaded() { }
}
