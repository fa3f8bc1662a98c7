/*
 * Registers the resource and file services; TryAddSingleton keeps an earlier registration, so
 * another IFiles or IResources must be added before this runs.
 */
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Utils.Files;

public static class UtilsInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<IResources, NativeResources>();
        services.AddEager<ResourcesFacade>(StartOrder.Files);
        services.TryAddSingleton<IFiles, NativeFiles>();
        services.AddEager<FileFacade>(StartOrder.Files);
    }
}
