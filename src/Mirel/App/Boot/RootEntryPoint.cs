using Engine;
using Events;
using Kernova.Analytics;
using Kernova.AWS;
using Kernova.AWS.SNS;
using Kernova.UI;
using Match3.Infrastructure;
using Match3.Windows;
using Mirel.Crafting;
using Mirel.Economy;
using Mirel.Location;
using UI.Drop;

namespace Mirel.App;

/// <summary>Where the game begins: the component of the boot scene that takes it from the first picture to the first place.</summary>
public sealed class RootEntryPoint : Component
{
    protected override void OnStart()
    {
        TrackLoadingCommand.CompletePhase(M3LoadingPhaseTypes.Get(M3PhaseName.AWAKE_OBJECTS));
        Loom.GetInstance();
        Join();

        var start = StartQueue.Create();
        start.AddProgressHandler(static evt => LoadingScreen.Instance.UpdateProgress(evt.Progress));
        start.AddCompleteHandler(static _ =>
        {
            TrackLoadingCommand.TrackData();
            Loom.CallInNextFrame(RegisterDevice);
        });
        start.Execute();
    }

    /// <summary>For notifications. Nobody waits for it.</summary>
    private static void RegisterDevice()
    {
        if (AwsFacade.IsUsed)
            new QueueCommand(new GetDeviceNotificationTokenCommand(), new RegisterDeviceInSNSCommand(), new RegisterDeviceInAttributionCommand()).Execute();
    }

    /// <summary>Makes the parts of the game known to each other.</summary>
    public static void Join()
    {
        var place = new CurrentPlace();
        (Neighbours.Course, EventNeighbours.Place, EconomyNeighbours.Place, EconomyNeighbours.Drops) = (new GameCourse(), place, place, new WorldDrops());
        var level = new LevelInterface();
        (Neighbours.Match3, EventNeighbours.Level) = (level, level);
        (LevelNeighbours.Stages, LevelNeighbours.Bonuses) = (MultitaskSessions.Instance, new LevelBonuses());
        LocationNeighbours.Crafting = new ObjectCrafting();
        LivingObjects.Install();
        SpecialEvents.Install();
    }
}
