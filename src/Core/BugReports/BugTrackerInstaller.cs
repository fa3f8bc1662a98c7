/*
 * Registers the bug reporting with the container and passes changes of user id and email on to
 * BugTrack by signal.
 */
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.BugTracking;

public static class BugTrackerInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        // Takes effect only if no IBugTracker is registered yet, so a tracker added earlier wins.
        services.TryAddSingleton<IBugTracker, MockBugTracker>();
        services.AddEager<BugTrack>(StartOrder.BugReports);
        services.BindSignal<UserIdUpdatedSignal, BugTrack>(static (tracker, signal) => tracker.SetUserId(signal.UserId));
        services.BindSignal<UserEmailUpdatedSignal, BugTrack>(static (tracker, signal) => tracker.SetEmail(signal.UserEmail));
    }
}
