namespace Kernova.Commands;

/// <summary>How a service command ended.</summary>
public enum ErrorCodes
{
    NO_ERROR,
    TIMEOUT_EXPIRED,
    HTTP_ERROR,
    PARSE_ERROR,
    WRONG_RESPONSE,
    REQUEST_ERROR,
    NOT_FOUND_ERROR,
    TERMINATED,
    CONNECTION_TIMEOUT,
    NO_CONNECTION,
    INTERNAL_COMMAND_EXCEPTION,
    CONTENT_LENGHT_ERROR,
    UNKNOWN_ERROR,
    DUPLICATE_ERROR,
    SERVER_ERROR,
    CACHE_ERROR,
}

/// <summary>Among waiting requests the higher is served first.</summary>
public enum PriorityRequest
{
    BackClusterPack,
    BackAutofixLoad,
    Analytics,
    Default,
    ClusterPack,
    AutoFix,
    AnimBundles,
    IconBundles,
    Icons,
    ObjectBundles,
}
