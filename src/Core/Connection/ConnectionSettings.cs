namespace Kernova.Connection;

/// <summary>What a service command does when there is no connection.</summary>
public enum ConnectionCheckBehaviour
{
    /// <summary>It fails.</summary>
    Silent,

    /// <summary>It fails and is reported.</summary>
    ErrorLogs,

    /// <summary>It waits until the player tries again.</summary>
    NoInternetSignal,
}

public sealed class ConnectionSettings
{
    /// <summary>Delay of the check that a retry from the no-internet notice starts.</summary>
    public int RetryCheckInternetTimeoutInSeconds { get; set; } = 3;

    /// <summary>From one finished check to the next.</summary>
    public int AutoCheckInternetTimeoutInSeconds { get; set; } = 10;

    /// <summary>Folder of the check file on the content server, with a slash at its end.</summary>
    public string CheckFileRepoURL { get; set; } = "";

    public string CheckFileNameOnCDN { get; set; } = "connection";

    /// <summary>The whole text of the check file.</summary>
    public string CheckFileContent { get; set; } = "cdn_avaliable";

    public ConnectionCheckBehaviour CheckInternetBehaviour { get; set; } = ConnectionCheckBehaviour.NoInternetSignal;

    /// <summary>Both sides join it to a signature before they hash it.</summary>
    public string SignatureSuffix { get; set; } = "m";
}
