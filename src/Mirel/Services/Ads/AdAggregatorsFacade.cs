/*
 * Registers the ad services, and lets static code reach the ordered aggregator through the facade.
 */
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Ad;

public sealed class AdAggregatorsFacade(MultiOrderedAggregator aggregator) : Inst<AdAggregatorsFacade>
{
    private readonly IAdAggregator _aggregator = aggregator;

    public static IAdAggregator Aggregator => Instance._aggregator;
}

/// <summary>Each <see cref="IAdAggregator"/> that is bound can be named by the settings.</summary>
public static class AdInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        // Settings registered earlier win; this empty order leaves the mock as the current
        // aggregator.
        services.TryAddSingleton(new AdSettings([]));
        services.TryAddSingleton<MockAggregator>();
        // Bound by its own type only, so that it isn't among the aggregators it is built from.
        services.TryAddSingleton<MultiOrderedAggregator>();
        services.AddEager<AdAggregatorsFacade>();
    }
}
