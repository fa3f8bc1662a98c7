using Amazon;
using Amazon.Runtime;
using Kernova.AWS.DDB;
using Kernova.AWS.S3;
using Kernova.AWS.SNS;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.AWS;

/// <summary>A client of the cloud that works on behalf of the player.</summary>
public interface IInitializableClient
{
    void Init(AWSCredentials credentials);
}

/// <summary>The cloud no longer accepts the player's identity.</summary>
public sealed record NotAuthorizedSignal;

/// <summary>The way to the cloud: settings, clients, and who the player is there.</summary>
public sealed class AwsFacade(
    AwsIdentifyClient identifyClient, IS3Client s3Client, ISnsClient snsClient, IDbClient dbClient, IEnumerable<IInitializableClient> clients,
    IdentifySettings authSettings, S3Settings settings, SNSSettings snsSettings) : Inst<AwsFacade>
{
    private const string Nobody = "null";

    private readonly AwsIdentifyClient _identifyClient = identifyClient;
    private readonly IS3Client _s3Client = s3Client;
    private readonly ISnsClient _snsClient = snsClient;
    private readonly IDbClient _dbClient = dbClient;
    private readonly IdentifySettings _authSettings = authSettings;
    private readonly S3Settings _settings = settings;
    private readonly SNSSettings _snsSettings = snsSettings;

    /// <summary>There is a cloud.</summary>
    public static bool IsUsed => Instance._authSettings.ProviderUrl.Length > 0;

    public static IdentifySettings AuthSettings => Instance._authSettings;

    public static S3Settings Settings => Instance._settings;

    public static SNSSettings SnsSettings => Instance._snsSettings;

    public static AwsIdentifyClient IdentifyClient => Instance._identifyClient;

    public static IS3Client S3Client => Instance._s3Client;

    public static ISnsClient SnsClient => Instance._snsClient;

    public static IDbClient DdClient => Instance._dbClient;

    /// <summary>Never empty.</summary>
    public string Login { get => field.IsFilled() ? field : Nobody.getMD5()!; set; } = "";

    /// <summary>Nothing is sent yet.</summary>
    public static void Init()
    {
        if (IsUsed)
            Instance.InitClients();
    }

    /// <summary>Apart, so that games without a cloud don't load its library.</summary>
    private void InitClients()
    {
        var credentials = _identifyClient.CreateCredentials();
        foreach (var client in clients)
            client.Init(credentials);
    }
}

public static class AwsInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.AddSingleton<AwsIdentifyClient>();
        services.AddSingleton<ExceptionHandler>();
        services.AddWithInterfaces<AwsS3Client>();
        services.AddWithInterfaces<AwsSnsClient>();
        services.TryAddSingleton<IDbClient, MockDbClient>();
        services.AddEager<AwsFacade>();
        services.BindSignal<UserIdUpdatedSignal, AwsFacade>(static (facade, signal) => facade.Login = signal.UserId);
        services.BindSignal<NotAuthorizedSignal, AwsIdentifyClient>(static (client, _) => client.Forget());
        // Requests are signed with the time, and clocks of players can be wrong.
        services.BindSignal<ReceivedReliableDateSignal>(static (_, signal) => AWSConfigs.ManualClockCorrection = signal.NetworkTime - DateTime.UtcNow);
    }
}
