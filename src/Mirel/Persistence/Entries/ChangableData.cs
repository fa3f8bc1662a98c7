namespace Kernova.Saves;

/// <summary>Data that is saved only after it has changed.</summary>
public interface IChangableData
{
    bool IsChanged { get; set; }
}

/// <summary>Whoever changes it marks it.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class EmptyChangableData : IChangableData
{
    public bool IsChanged { get; set; }
}

/// <summary>Saved every time.</summary>
[JsonObject(MemberSerialization.OptIn)]
public class AllwaysChangableData : IChangableData
{
    public bool IsChanged
    {
        get => true;
        set { }
    }
}
