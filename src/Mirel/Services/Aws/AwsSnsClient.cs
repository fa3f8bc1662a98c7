using Amazon;
using Amazon.Runtime;
using Amazon.SimpleNotificationService;
using Kernova.AWS.S3;

namespace Kernova.AWS.SNS;

/// <summary>Registers devices for notifications. Handlers are called on the main thread, with an error or a name.</summary>
public interface ISnsClient
{
    void CreatePlatformEndpoint(string token, Action<Exception?, string?> handler);

    void SubscribeToTopic(string endpointArn, string? topicArn, Action<Exception?, string?> handler);
}

public sealed class AwsSnsClient(SNSSettings settings, AwsServices services, ExceptionHandler exceptions) : ISnsClient, IInitializableClient
{
    private Lazy<AmazonSimpleNotificationServiceClient>? _client;

    private AmazonSimpleNotificationServiceClient Client => _client?.Value ?? throw new InvalidOperationException("There is no cloud");

    public void Init(AWSCredentials credentials) => _client = new(() => new AmazonSimpleNotificationServiceClient(credentials, CreateConfig()));

    public void CreatePlatformEndpoint(string token, Action<Exception?, string?> handler) => CloudWork.Run(
        async () => (await Client.CreatePlatformEndpointAsync(new() { Token = token, PlatformApplicationArn = settings.PlatformAppArn })).EndpointArn,
        exceptions, handler);

    public void SubscribeToTopic(string endpointArn, string? topicArn, Action<Exception?, string?> handler) => CloudWork.Run(
        async () => (await Client.SubscribeAsync(new() { TopicArn = topicArn, Protocol = settings.SubscribeProtocol, Endpoint = endpointArn })).SubscriptionArn,
        exceptions, handler);

    private AmazonSimpleNotificationServiceConfig CreateConfig()
    {
        var config = new AmazonSimpleNotificationServiceConfig { Timeout = TimeSpan.FromSeconds(30), MaxErrorRetry = 1 };
        if (services.HasOwnServer)
            (config.ServiceURL, config.AuthenticationRegion) = (services.GetAddress("sns", AwsServices.IdentityRegion), AwsServices.IdentityRegion);
        else
            config.RegionEndpoint = RegionEndpoint.GetBySystemName(AwsServices.IdentityRegion);
        return config;
    }
}
