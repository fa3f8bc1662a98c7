using System.Net.Http.Headers;
using System.Text;
using Amazon.Runtime;
using Kernova.Connection.Http;
using Newtonsoft.Json.Linq;

namespace Kernova.AWS;

/// <summary>The cloud does not know the player, or no longer.</summary>
public sealed class NotAuthorizedException(string message) : Exception(message);

/// <summary>Knows who the player is for the cloud, for about an hour after the identity service has said it.</summary>
public sealed class AwsIdentifyClient(AwsServices services)
{
    private static readonly TimeSpan Lifetime = TimeSpan.FromMinutes(58);

    private (string Id, string Token)? _identity;
    private DateTime _tokenStartTime;

    public bool IsTokenExpired => _identity is null || DateTime.UtcNow >= _tokenStartTime + Lifetime;

    public void SetIdentity(string identityId, string token) => (_identity, _tokenStartTime) = ((identityId, token), DateTime.UtcNow);

    public void Forget() => (_identity, _tokenStartTime) = (null, default);

    /// <summary>For reports.</summary>
    public string GetTokenTimeInfo() => $" _tokenStartTimeStamp = {_tokenStartTime}currentTime ={DateTime.UtcNow}IsTokenExpired = {IsTokenExpired}";

    public AWSCredentials CreateCredentials() => new PlayerCredentials(this);

    private async Task<RefreshingAWSCredentials.CredentialsRefreshState> FetchCredentials()
    {
        var (id, token) = _identity ?? throw new NotAuthorizedException("Nobody has said who the player is");
        var request = new JObject { ["IdentityId"] = id, ["Logins"] = new JObject { ["cognito-identity.amazonaws.com"] = token } };
        using var client = new HttpClient { Timeout = TimeSpan.FromSeconds(10) };
        using var content = new StringContent(request.ToString(), Encoding.UTF8);
        content.Headers.ContentType = new MediaTypeHeaderValue("application/x-amz-json-1.1");
        content.Headers.Add("X-Amz-Target", "AWSCognitoIdentityService.GetCredentialsForIdentity");
        using var response = await client.PostAsync(services.GetAddress("cognito-identity", AwsServices.IdentityRegion), content);
        string answer = await response.Content.ReadAsStringAsync();
        if (!response.IsSuccessStatusCode)
            throw answer.Contains("NotAuthorized") ? new NotAuthorizedException(answer) : new HttpRequestException($"{(int)response.StatusCode} {answer}");
        var credentials = JObject.Parse(answer)["Credentials"]!;
        return new RefreshingAWSCredentials.CredentialsRefreshState(
            new ImmutableCredentials((string)credentials["AccessKeyId"]!, (string)credentials["SecretKey"]!, (string)credentials["SessionToken"]!),
            DateTime.UnixEpoch.AddSeconds((double)credentials["Expiration"]!));
    }

    private sealed class PlayerCredentials(AwsIdentifyClient client) : RefreshingAWSCredentials
    {
        protected override CredentialsRefreshState GenerateNewCredentials() => client.FetchCredentials().GetAwaiter().GetResult();

        protected override Task<CredentialsRefreshState> GenerateNewCredentialsAsync() => client.FetchCredentials();
    }
}

/// <summary>Where the cloud's services are.</summary>
/// <param name="server">One address for all, such as that of a stand-in; empty for the services themselves.</param>
public sealed class AwsServices(string server)
{
    public const string IdentityRegion = "us-east-1";
    public const string FilesRegion = "us-west-2";

    public bool HasOwnServer => server.Length > 0;

    public string GetAddress(string service, string region) => HasOwnServer ? server : $"https://{service}.{region}.amazonaws.com/";
}

/// <summary>Asks the identity service who the player is.</summary>
public sealed class AwsIdentityCommand : AbstractServiceCommand
{
    private const uint Patience = 10_000;

    private readonly string _login;

    public AwsIdentityCommand(string login)
    {
        _login = login;
        var settings = AwsFacade.AuthSettings;
        string signature = (login + settings.IdentityPool + settings.Salt).getMD5()!;
        endpoint = $"{settings.ProviderUrl}?id={Uri.EscapeDataString(login)}&pool={Uri.EscapeDataString(settings.IdentityPool)}&sig={signature}";
        method = HTTPMethods.Get;
        TimeOut = Patience;
        // Whoever knows the address can ask for this player's identity.
        MuteVerboseLog = true;
    }

    protected override void ProcessSuccess(string text)
    {
        try
        {
            var answer = JObject.Parse(text);
            AwsFacade.Instance.Login = _login;
            AwsFacade.IdentifyClient.SetIdentity(Read("identityId"), Read("token"));

            string Read(string name) => (string?)answer[name] ?? throw new JsonReaderException($"{name} is missing");
        }
        catch (JsonException e)
        {
            (errorCode, errorMessage) = (ErrorCodes.PARSE_ERROR, e.Message);
        }
    }

    protected override bool NeedNotifyCrashReportOnComplete() => errorCode is not (ErrorCodes.NO_ERROR or ErrorCodes.TERMINATED);

    /// <summary>The address is signed for this player.</summary>
    protected override string GetLogName() => GetType().Name;
}

/// <summary>After a refusal the next command asks for the identity anew.</summary>
public sealed class ExceptionHandler(SignalBus signalBus)
{
    public void Handle(Exception? error)
    {
        for (; error is not null; error = error.InnerException)
        {
            if (error is not NotAuthorizedException)
                continue;
            signalBus.Fire(new NotAuthorizedSignal());
            return;
        }
    }
}
