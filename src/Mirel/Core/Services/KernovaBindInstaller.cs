using Kernova.BugTracking;
using Kernova.Logger;
using Kernova.Signals;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Services;

/// <summary>
/// Registers the services of the framework. It runs after the game's own installer: what that has bound stays, only
/// the gaps are filled.
/// </summary>
public static class KernovaBindInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<SignalBus>();
        BugTrackerInstaller.InstallBindings(services);
        LoggerInstaller.InstallBindings(services);
        KernovaSignalsInstaller.InstallBindings(services);
    }
}
