using Kernova.UI;

namespace Kernova.Utils;

/// <summary>
/// A component of which the game has one: found in the loaded scenes, or created on an object that outlives them.
/// For the main thread. Once the game quits, nothing is created any more and there may be no instance.
/// </summary>
[LogSegment(LogSegment.system)]
public abstract class MBSingleton<T> : RootObject where T : MBSingleton<T>, new()
{
    private static T? _instance;
    private static Game? _game;

    [AlwaysAlive]
    public static T Instance => GetInstance();

    public static T GetInstance()
    {
        if (!HasInstance())
        {
            _game = Game.Current;
            _instance = Find() ?? Create();
        }
        return _instance!;
    }

    /// <summary>Never searches or creates.</summary>
    public static bool HasInstance() => _instance.IsAlive() && _game == Game.Current;

    private static T? Find()
    {
        var found = Game.Current.Scenes.FindAll<T>();
        if (found.Count == 0)
            return null;
        if (found.Count > 1)
            Log.Error("MBSingleton: Critical Error! There are more than one instance of" + typeof(T).FullName);
        Log.Verbose(found[0], $"MBSingleton: Using instance of {typeof(T).FullName} already created at: {found[0].Owner.Path}");
        return found[0];
    }

    private static T? Create()
    {
        if (Game.Current.HasQuit)
            return null;
        var created = Game.Current.Scenes.Keep<T>(typeof(T).FullName!);
        Log.Verbose(created, $"MBSingleton: An instance of {typeof(T).FullName} is needed in the scene, so it was created and survives scene loads");
        return created;
    }
}
