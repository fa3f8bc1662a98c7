namespace Mirel.Travel;

/// <summary>Tells of each change of the scene, in this order.</summary>
public sealed class SceneEvent : Singleton<SceneEvent>
{
    private readonly Signal<string> _startLoad = new();
    private readonly Signal<string> _finishLoad = new();
    private readonly Signal _ready = new();

    /// <summary>A place, by its path, or a level is about to load.</summary>
    public static Signal<string> StartLoad => Instance._startLoad;

    /// <summary>It stands; the screen still covers it.</summary>
    public static Signal<string> FinishLoad => Instance._finishLoad;

    /// <summary>The player can go on.</summary>
    public static Signal Ready => Instance._ready;
}
