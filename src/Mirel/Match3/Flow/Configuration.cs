namespace Match3.Infrastructure;

/// <summary>The board's tunings and looks. While a level runs the settings are that run's own copy, so that no run changes the next.</summary>
public sealed class Configuration : Singleton<Configuration>
{
    private const string settingsPath = "M3/M3Settings";
    private const string viewPrefabsDefaultPath = "M3/View/prefabsDark";
    private const string viewStylesDefaultPath = "M3/View/styles";
    private const string viewHabitsDefaultPath = "M3/View/habits";

    private readonly ECS.M3Settings _stored = Assets.Get<ECS.M3Settings>(settingsPath) ?? new ECS.M3Settings();
    private readonly Lazy<M3ViewPrefabs> _viewPrefabs = new(static () => GetConfig<M3ViewPrefabs>(viewPrefabsDefaultPath, VisualConfig).FindTheRest());
    private readonly Lazy<M3ViewStyles> _viewStyles = new(static () => GetConfig<M3ViewStyles>(viewStylesDefaultPath));
    private readonly Lazy<M3ViewHabits> _viewHabits = new(static () => GetConfig<M3ViewHabits>(viewHabitsDefaultPath));
    private ECS.M3Settings? _ofRun;

    public static ECS.M3Settings Settings => Instance._ofRun ?? Instance._stored;

    public static M3ViewPrefabs ViewPrefabs => Instance._viewPrefabs.Value;

    public static M3ViewStyles ViewStyles => Instance._viewStyles.Value;

    public static M3ViewHabits ViewHabits => Instance._viewHabits.Value;

    /// <summary>Developers can leave the bonus time out.</summary>
    public static TransEditorBool IsBonusTimeOff { get; } = new("cheats_turn_off_bonustime", false);

    /// <summary>Developers can let replays run ahead by themselves.</summary>
    public static TransEditorBool IsReplayAutoForward { get; } = new("cheats_m3dev_auto_forward", false);

    private static string? VisualConfig => ConfigManager.IsReady ? ConfigMatch3.Instance.VisualConfigName : null;

    /// <summary>The asset at the special path, if there is one, else the one at the default path.</summary>
    public static T GetConfig<T>(string defaultPath, string? specificPath = null) where T : DataAsset, new() =>
        (string.IsNullOrEmpty(specificPath) ? null : Assets.Get<T>(specificPath)) ?? Assets.Get<T>(defaultPath) ?? new T();

    /// <summary>From here to <see cref="EndRun"/> everybody reads a copy that the run may change.</summary>
    public static ECS.M3Settings BeginRun() => Instance._ofRun = Instance._stored.Copy();

    public static void EndRun() => Instance._ofRun = null;
}
