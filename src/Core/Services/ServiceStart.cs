using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Services;

/// <summary>What comes to life first when the services start. Within one step, the order of registration holds.</summary>
public enum StartOrder
{
    Log,
    BugReports,
    Files,
    Signals,
    Services,
}

/// <summary>
/// Services that exist before anyone asks for them: installers register them, and <see cref="StartServices"/> creates
/// them once the container is built.
/// </summary>
public static class ServiceStart
{
    /// <summary>One shared instance, created at the start.</summary>
    public static IServiceCollection AddEager<T>(this IServiceCollection services, StartOrder order = StartOrder.Services) where T : class
    {
        services.TryAddSingleton<T>();
        return services.OnStart(static provider => provider.GetRequiredService<T>(), order);
    }

    /// <summary>One shared instance, also reached through each of its interfaces.</summary>
    public static IServiceCollection AddWithInterfaces<T>(this IServiceCollection services) where T : class
    {
        services.TryAddSingleton<T>();
        foreach (var contract in typeof(T).GetInterfaces().Where(static i => i != typeof(IDisposable)))
            services.AddSingleton(contract, static provider => provider.GetRequiredService<T>());
        return services;
    }

    /// <summary>Hands a notice of the signal bus to a service.</summary>
    public static IServiceCollection BindSignal<TSignal, TService>(this IServiceCollection services, Action<TService, TSignal> handler)
        where TSignal : notnull
        where TService : notnull =>
        services.BindSignal<TSignal>((provider, signal) => handler(provider.GetRequiredService<TService>(), signal));

    public static IServiceCollection BindSignal<TSignal>(
        this IServiceCollection services, Action<IServiceProvider, TSignal> handler) where TSignal : notnull =>
        services.OnStart(provider => provider.GetRequiredService<SignalBus>().Subscribe<TSignal>(signal => handler(provider, signal)), StartOrder.Signals);

    public static IServiceCollection OnStart(this IServiceCollection services, Action<IServiceProvider> action, StartOrder order = StartOrder.Services) =>
        services.AddSingleton(new StartStep(order, action));

    public static void StartServices(this IServiceProvider provider)
    {
        foreach (var step in provider.GetServices<StartStep>().OrderBy(static step => step.Order))
            step.Action(provider);
        var tickables = provider.GetServices<ITickable>().ToList();
        if (tickables.Count > 0)
            TickList.Instance.AddRange(tickables);
    }

    private sealed record StartStep(StartOrder Order, Action<IServiceProvider> Action);
}
