using Kernova.Analytics;

namespace Kernova.AWS.SNS;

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
        TrackLoadingCommand.CompletePhaseWithTime(M3LoadingPhaseTypes.Get(M3PhaseName.REG_IN_SNS), time);

    private bool HasFailed(Exception? error, string message)
    {
        if (error is null)
            return false;
        NotifyExeptionToCrashReport(error, message);
        TerminateSafe();
        return true;
    }
}

/// <param name="endpoint">What the device is called there.</param>
public sealed class TrackSnsEndpointArnCommand(string endpoint) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ("receive", "personal_info", "push_endpoint_arn");

    protected override void BaseFillData(AnalyticsGameDataVO data) => data["id"] = endpoint;
}
