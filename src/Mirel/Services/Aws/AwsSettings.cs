namespace Kernova.AWS;

/// <summary>How the game proves who the player is.</summary>
/// <param name="providerUrl">Address of the identity service, with a slash at its end; empty without a cloud.</param>
/// <param name="salt">Shared with the service; it goes into the signature of each request.</param>
public sealed class IdentifySettings(string providerUrl, string identityPool, string salt)
{
    public string ProviderUrl { get; } = providerUrl;

    public string IdentityPool { get; } = identityPool;

    public string Salt { get; } = salt;
}

/// <summary>Where the player's files lie.</summary>
public sealed class S3Settings(string apiKey, string bucketName, string saveName, string progressTag, string recoveryTag)
{
    public string ApiKey { get; } = apiKey;

    public string BucketName { get; } = bucketName;

    public string SaveName { get; } = saveName;

    public string ProgressTag { get; } = progressTag;

    public string RecoveryTag { get; } = recoveryTag;

    public string PlayerPrefix => $"{ApiKey}/{AwsFacade.Instance.Login}/";

    public string GetProgressSavePrefix() => $"{PlayerPrefix}{ProgressTag}/";

    public string GetRecoverySavePrefix() => $"{PlayerPrefix}{RecoveryTag}/";
}

/// <summary>Where the device registers for notifications.</summary>
public sealed class SNSSettings(
    string subscribeProtocol, string platformAppArn, Dictionary<string, string> defaultTopics, string subscriptionArnPlayerPrefsKey, string deviceTokenPrefsKey)
{
    public string SubscribeProtocol { get; } = subscribeProtocol;

    /// <summary>Empty where there are none.</summary>
    public string PlatformAppArn { get; } = platformAppArn;

    /// <summary>By language.</summary>
    public Dictionary<string, string> DefaultTopics { get; } = defaultTopics;

    public string SubscriptionArnPlayerPrefsKey { get; } = subscriptionArnPlayerPrefsKey;

    public string DeviceTokenPrefsKey { get; } = deviceTokenPrefsKey;
}
