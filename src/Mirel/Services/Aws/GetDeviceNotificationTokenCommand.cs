namespace Kernova.AWS.SNS;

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
            new TrackDeviceTokenReceiveCommand(token).Execute();
        }
        NotifySuccess();
    });
}
