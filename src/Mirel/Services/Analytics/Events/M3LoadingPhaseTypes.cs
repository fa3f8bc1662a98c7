using Kernova.Analytics;

namespace Mirel.Services;

/// <summary>What the start and the loading of a place consist of. Reports know the names.</summary>
public enum M3PhaseName
{
    INIT_GAME_ENGINE = 0,
    BIND_INSTALLERS = 1,
    AWAKE_OBJECTS = 2,
    INIT_AWS = 3,
    SETUP_DISK_START = 4,
    GET_VERSION_FILE = 5,
    LOAD_SAVE = 6,
    IDENTIFY_USER = 7,
    LOAD_LOCALIZATIONS = 8,
    PREINIT_ANALYTIC = 9,
    ACCEPT_GDPR = 10,
    EXTRACT_UI_BUNDLES = 11,
    CHECK_SUPPORT = 12,
    CHECK_UPDATE = 13,
    LOAD_UPDATE_CONFIGS = 14,
    GET_SERVER_MESSAGE = 15,
    INIT_AB_TEST = 16,
    INIT_APP_SETTINGS = 17,
    INIT_TEMPLATES = 18,
    INIT_AUDIOMANAGER = 19,
    INIT_STATS = 20,
    RUN_QUESTLINES = 21,
    INIT_OFFERS = 22,
    INIT_LOGIC = 23,
    INIT_VIRAL = 24,
    INIT_INTERFACE = 25,
    INIT_FEATURES = 26,
    INIT_TUTORIALS = 27,
    PRELOAD_UI_BUNDLES = 28,
    INIT_LOADING_SCREEN_TIPS = 29,
    LOADING_SCENE_PREPARE = 30,
    LOAD_SCENE_FROM_PACK = 31,
    LOAD_SCENE_ASYNC = 32,
    SETUP_LOCATION = 33,
    LOAD_SCRIPTING = 34,
    FINALIZE_MAP = 35,
    FINALIZE_LOCATION = 36,
    POSTLOADING_ACTIONS = 37,
    WAIT_UNTIL = 38,
    SHOW_COMIX = 39,
    AUTHENTICATE_PLATFORM = 40,
    LOAD_CLOUD_PROGRESS = 41,
    CACHE_MUSIC = 42,
    REG_IN_SNS = 43,
    LOAD_BANK = 44,
    LOAD_AUTOFIXES = 45,
    UNDERCOMIX_QUEUE = 46,
}

/// <summary>The game's phases as the report of loading times takes them.</summary>
public sealed class M3LoadingPhaseTypes(M3PhaseName phase) : ILoadingPhaseType
{
    public static M3LoadingPhaseTypes Get(M3PhaseName phase) => new(phase);

    public string GetPhaseType() => $"{phase}".ToLowerInvariant();

    /// <summary>It runs beside the others.</summary>
    public bool IsNotBlockPhase() => phase >= M3PhaseName.SHOW_COMIX;

    public bool IsFirstPhase() => phase == M3PhaseName.INIT_GAME_ENGINE;

    public bool isLastPhase() => phase == M3PhaseName.POSTLOADING_ACTIONS;
}

/// <summary>A step of a loading that reports how long it took.</summary>
public abstract class AbstractPhaseCommand(M3PhaseName phase) : AbstractFakeProgressCommand
{
    protected override void CompleteWithTime(float time) => TrackLoadingCommand.CompletePhaseWithTime(M3LoadingPhaseTypes.Get(phase), time);
}
