namespace Kernova.Utils;

/// <summary>A plain object, created on first use from any thread. Each game has its own.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    private static readonly Lock Creation = new();
    private static T? _instance;
    private static Game? _game;

    public static T Instance => GetInstance();

    public static T GetInstance()
    {
        lock (Creation)
        {
            if (_instance is null || _game != Game.Current)
                (_instance, _game) = (new T(), Game.Current);
            return _instance;
        }
    }
}
