using Amazon;
using Amazon.Runtime;
using Amazon.SimpleNotificationService;
using Kernova.Analytics;
using Kernova.AWS.S3;
using Mirel.App;

/// <summary>The device has a token for notifications.</summary>
public sealed record DeviceTokenReceivedSignal(string DeviceToken);

namespace Aws.SNS
{
    /// <summary>Gets the answer of the system's notification service.</summary>
    public sealed class FCMObject : Kernova.Utils.MBSingleton<FCMObject>
    {
        private Action<string?>? _callback;

        public void SetCallBack(Action<string?> callback) => _callback = callback;

        public void TokenSuccessHandler(string token)
        {
            Log.Info(this, "TokenSuccessHandler");
            _callback?.Invoke(token);
        }

        public void TokenFailureHandler(string error)
        {
            Log.Error(this, "TokenFailureHandler =", error);
            _callback?.Invoke(null);
        }
    }

    /// <summary>Desktops have no service of their own for this: the id of the device serves as its token.</summary>
    public static class FCM
    {
        public static void Register(Action<string?> callback)
        {
            FCMObject.GetInstance().SetCallBack(callback);
            FCMObject.Instance.TokenSuccessHandler(NativeHelper.GetDeviceId());
        }
    }
}

namespace Kernova.AWS.SNS
{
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

    /// <summary>Asks the system for the device's token. A new one has to be registered anew.</summary>
    public sealed class GetDeviceNotificationTokenCommand : AbstractCommand
    {
        private readonly SNSSettings _settings = AwsFacade.SnsSettings;

        protected override void ExecInternal() => global::Aws.SNS.FCM.Register(token =>
        {
            if (string.IsNullOrEmpty(token))
            {
                LogError("Failed to get the registration id");
                TerminateSafe();
                return;
            }
            SignalBusFacade.Fire(new DeviceTokenReceivedSignal(token));
            if (Preferences.GetText(_settings.DeviceTokenPrefsKey) != token)
            {
                Preferences.Set(_settings.DeviceTokenPrefsKey, token);
                Preferences.Delete(_settings.SubscriptionArnPlayerPrefsKey);
            }
            NotifySuccess();
        });
    }

    /// <param name="endpoint">What the device is called there.</param>
    public sealed class TrackSnsEndpointArnCommand(string endpoint) : AbstractTrackCommand
    {
        protected override void BaseFillEventVO(CustomEventVO evtVO) =>
            (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ("receive", "personal_info", "push_endpoint_arn");

        protected override void BaseFillData(AnalyticsGameDataVO data) => data["id"] = endpoint;
    }

    /// <summary>Lets the device hear the news of the player's language, once for each token.</summary>
    public sealed class RegisterDeviceInSNSCommand : AwsBaseCommand
    {
        private readonly SNSSettings _settings = AwsFacade.SnsSettings;

        protected override void ExecInternal()
        {
            bool isRegistered = Preferences.Has(_settings.SubscriptionArnPlayerPrefsKey);
            if (isRegistered)
                LogInfo("Device already registered for push notification, SubscriptionArn =", Preferences.GetText(_settings.SubscriptionArnPlayerPrefsKey));
            if (isRegistered || _settings.PlatformAppArn.Length == 0)
                NotifyComplete();
            else
                base.ExecInternal();
        }

        protected override void ProcessObject()
        {
            string token = Preferences.GetText(_settings.DeviceTokenPrefsKey);
            if (token.Length == 0)
            {
                LogInfo("Token is not filled, skip process.");
                TerminateSafe();
                return;
            }
            string? topic = Localization.GetDictValueByLanguage(_settings.DefaultTopics);
            AwsFacade.SnsClient.CreatePlatformEndpoint(token, (error, endpoint) =>
            {
                if (HasFailed(error, "Exception while CreatePlatformEndpointAsync"))
                    return;
                LogInfo("Platform endpoint arn is =", endpoint);
                new TrackSnsEndpointArnCommand(endpoint!).Execute();
                AwsFacade.SnsClient.SubscribeToTopic(endpoint!, topic, (failure, subscription) =>
                {
                    if (HasFailed(failure, "Exception while SubscribeAsync"))
                        return;
                    LogInfo("Subscription topic arn is =", subscription);
                    Preferences.Set(_settings.SubscriptionArnPlayerPrefsKey, subscription!);
                    NotifySuccess();
                });
            });
        }

        protected override void CompleteWithTime(float time) =>
            Analytics.TrackLoadingCommand.CompletePhaseWithTime(M3LoadingPhaseTypes.Get(M3PhaseName.REG_IN_SNS), time);

        private bool HasFailed(Exception? error, string message)
        {
            if (error is null)
                return false;
            NotifyExeptionToCrashReport(error, message);
            TerminateSafe();
            return true;
        }
    }
}
