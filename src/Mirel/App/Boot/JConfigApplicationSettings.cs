namespace Mirel.App;

/// <summary>How smoothly the game runs on strong and on weak devices.</summary>
public sealed class JConfigApplicationSettings() : JConfigInstance<JConfigApplicationSettings>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/application_settings";

    public static JConfigApplicationSettings Instance => GetInstance(CONFIG_PATH);

    /// <summary>Devices with less memory are weak; in megabytes.</summary>
    [JsonProperty("weak_device_ram")]
    public int? WeakDeviceRAM { get; private set; }

    /// <summary>The same for the memory of the graphics card, where it is known.</summary>
    [JsonProperty("weak_device_vram")]
    public int? WeakDeviceVRAM { get; private set; }

    [JsonProperty("normal")]
    public PerformanceSettings NormalSettings { get; private set; } = new();

    [JsonProperty("weak")]
    public PerformanceSettings WeakSettings { get; private set; } = new();

    public sealed class PerformanceSettings
    {
        private const int defaultTickRate = 30;
        private const int defaultFrameRate = 60;

        /// <summary>Steps of the board a second.</summary>
        [JsonProperty("tick_rate")]
        public int TickRate { get; private set => field = value < 1 ? defaultTickRate : value; } = defaultTickRate;

        [JsonProperty("target_frame_rate")]
        public int TargetFrameRate { get; private set => field = value < 1 ? defaultFrameRate : value; } = defaultFrameRate;
    }
}

public sealed class LoadApplicationSettingsCommand() : AbstractPhaseCommand(M3PhaseName.INIT_APP_SETTINGS)
{
    protected override void ExecInternal()
    {
        var settings = JConfigApplicationSettings.Instance;
        // Where the graphics memory is unknown it counts as plenty.
        bool isWeak = NativeHelper.GetSystemMemory() < settings.WeakDeviceRAM
            || (Hardware.GraphicsMemory > 0 && Hardware.GraphicsMemory < settings.WeakDeviceVRAM);
        var chosen = isWeak ? settings.WeakSettings : settings.NormalSettings;
        (Configuration.Settings.IsWeakDevice, Configuration.Settings.TickRate) = (isWeak, chosen.TickRate);
        Time.TargetFrameRate = chosen.TargetFrameRate;
        NotifySuccess();
    }
}
