namespace Mirel.Debuggers;

/// <summary>A tool that lies in a scene. It is looked for once, never made, and gone at once in games without <c>--debug</c>.</summary>
public abstract class DebuggerMBSingleton<T> : Component where T : DebuggerMBSingleton<T>
{
    private static T? _instance;
    private static bool _triedToFind;

    [AlwaysAlive]
    public static T? Instance
    {
        get
        {
            if (!_triedToFind && !_instance.IsAlive())
                (_triedToFind, _instance) = (true, Game.Current.Scenes.FindAll<T>().FirstOrDefault());
            return _instance.Alive();
        }
    }

    protected override void OnCreated()
    {
        if (!SysConsts.IsDebug)
            Owner.Destroy();
    }

    protected override void OnDestroyed() => Forget();

    protected override void OnQuit() => Forget();

    private static void Forget() => (_triedToFind, _instance) = (false, null);
}
