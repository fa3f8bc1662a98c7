namespace Kernova.Utils;

/// <summary>Holds the service that the container creates: its constructor stores it here. Empty until then.</summary>
public abstract class Inst<T> where T : Inst<T>
{
    protected Inst() => Instance = (T)this;

    public static T Instance { get; set; } = null!;
}
