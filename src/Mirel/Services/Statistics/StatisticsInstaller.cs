using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Mirel.Services;

public static class StatisticsInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<IReceivedStatistics, NoReceivedStatistics>();
        services.OnStart(static _ => Stats.Reset());
    }
}

/// <summary>Conditions ask for the player's statistics.</summary>
public sealed class StatisticsForConditions : IStatistics
{
    public bool IsExistDataForParam(string? name) => Stats.IsExistDataForParam(name);

    public int GetIntParam(string? name) => Stats.GetIntParam(name);
}
