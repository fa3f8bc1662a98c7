/*
 * Registers the services of reporting, the tracker behind AnalyticFacade among them, and passes
 * changes of the user id on to the facade.
 */
using Kernova.Services;
using Kernova.Utils.Serialize;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Analytics;

public static class AnalyticsInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        // Settings registered earlier win; this default has no address, so HasAddress is false.
        services.TryAddSingleton(new AnalyticsSettings([]));
        services.AddSingleton<MessageQueue>();
        services.AddSingleton<IAnalyticsTracker, Tracker>();
        services.AddEager<AnalyticFacade>();
        services.AddSingleton<CacheSaver>();
        services.AddSingleton<ITimeStamp, TimeStamp>();
        services.AddSingleton<ISessionInfo, SessionInfo>();
        // Keyed, so only those who ask for a serializer under this name get it.
        services.AddKeyedSingleton<IObjectSerializer, LZ4MessagePackSerializer>(nameof(CacheSaver));
        services.AddSingleton<IPgrGenerator, PgrGenerator>();
        services.BindSignal<UserIdUpdatedSignal, AnalyticFacade>(static (facade, signal) => facade.UpdateUserId(signal.UserId));
    }
}
