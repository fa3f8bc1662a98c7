/*
 * Registers the static facade of the signal bus for the Signals step, so its Instance is set
 * before the Services step begins.
 */
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;

namespace Kernova.Signals;

public static class KernovaSignalsInstaller
{
    public static void InstallBindings(IServiceCollection services) => services.AddEager<SignalBusFacade>(StartOrder.Signals);
}
