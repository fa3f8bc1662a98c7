using Kernova.Analytics;
using Kernova.AWS.SNS;

namespace Mirel.App;

/// <summary>Where the game begins: the component of the boot scene that takes it from the first picture to the first place.</summary>
public sealed class RootEntryPoint : Component
{
    protected override void OnStart()
    {
        TrackLoadingCommand.CompletePhase(M3LoadingPhaseTypes.Get(M3PhaseName.AWAKE_OBJECTS));
        Loom.GetInstance();
        Introductions.Begin();
        SpecialEvents.Install();
        TrackLoadingCommand.CompletePhase(M3LoadingPhaseTypes.Get(M3PhaseName.INIT_AWS));

        var start = StartQueue.Create();
        start.AddProgressHandler(static evt => LoadingScreen.Instance.UpdateProgress(evt.Progress));
        start.AddCompleteHandler(static _ =>
        {
            TrackLoadingCommand.TrackData();
            Loom.CallInNextFrame(RegisterDevice);
        });
        start.Execute();
    }

    /// <summary>For notifications, and for the attribution service. Nobody waits for it.</summary>
    private static void RegisterDevice() =>
        new QueueCommand(new GetDeviceNotificationTokenCommand(), new RegisterDeviceInSNSCommand(), new RegisterDeviceInAttributionCommand()).Execute();
}
