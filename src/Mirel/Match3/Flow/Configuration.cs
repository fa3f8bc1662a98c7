using Engine;

namespace Match3.Infrastructure;

/// <summary>The board's tunings. While a level runs they are that run's own copy, so that no run changes the next.</summary>
public sealed class Configuration : Singleton<Configuration>
{
    private const string settingsPath = "M3/M3Settings";

    private readonly ECS.M3Settings _stored = Assets.Get<ECS.M3Settings>(settingsPath) ?? new ECS.M3Settings();
    private ECS.M3Settings? _ofRun;

    public static ECS.M3Settings Settings => Instance._ofRun ?? Instance._stored;

    /// <summary>From here to <see cref="EndRun"/> everybody reads a copy that the run may change.</summary>
    public static ECS.M3Settings BeginRun() => Instance._ofRun = Instance._stored.Copy();

    public static void EndRun() => Instance._ofRun = null;
}
