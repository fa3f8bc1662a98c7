/*
 * Describes the common phases of a start in the form that TrackLoadingCommand takes.
 */
namespace Kernova.Analytics;

/// <summary>Parts of a start that are the same in every game.</summary>
public enum PhaseName
{
    GET_VERSION_FILE = 0,
    REG_IN_SNS = 1,
    PRELOAD_PACK = 2,
    LOAD_SCENE_FROM_PACK = 3,
    EXTRACT_UI_BUNDLES = 4,
    LOAD_UPDATE_CONFIGS = 5,
    PRELOAD_UI_BUNDLES = 6,
    INIT_AB_TEST = 7,
    LOAD_CLOUD_PROGRESS = 8,
    GET_SERVER_MESSAGE = 9,
    OTHER_TIME = 10,
    TOTAL_TIME = 11,
}

public sealed class LoadingPhaseTypes(PhaseName phase) : ILoadingPhaseType
{
    public static LoadingPhaseTypes Get(PhaseName name) => new(name);

    /// <summary>
    /// This becomes the key in the report: GET_VERSION_FILE gives "get_version_file".
    /// </summary>
    public string GetPhaseType() => $"{phase}".ToLowerInvariant();

    /// <summary>
    /// The time of this phase is reported but left out of the blocking sum.
    /// </summary>
    public bool IsNotBlockPhase() => phase == PhaseName.REG_IN_SNS;

    public bool IsFirstPhase() => false;

    public bool isLastPhase() => false;
}
