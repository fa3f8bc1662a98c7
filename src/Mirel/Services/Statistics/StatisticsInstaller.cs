using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Mirel.Statistics;

public static class StatisticsInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<IReceivedStatistics, NoReceivedStatistics>();
        services.OnStart(static _ =>
        {
            Stats.Reset();
            EventNeighbours.Statistics = new ForConditions();
        });
    }

    private sealed class ForConditions : IStatistics
    {
        public bool IsExistDataForParam(string? name) => Stats.IsExistDataForParam(name);

        public int GetIntParam(string? name) => Stats.GetIntParam(name);
    }
}
