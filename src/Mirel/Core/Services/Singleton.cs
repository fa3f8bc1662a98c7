namespace Kernova.Utils;

/// <summary>A plain object, created on first use from any thread.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    private static readonly Lock Creation = new();
    private static T? _instance;

    public static T Instance => GetInstance();

    public static T GetInstance()
    {
        lock (Creation)
            return _instance ??= new T();
    }
}
