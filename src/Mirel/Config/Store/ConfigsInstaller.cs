/*
 * Registers the config store with defaults that a game can replace. What is added with TryAdd
 * gives way to an earlier registration, so replacements must be registered before this runs.
 */
using Kernova.Configs.Packed;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Configs;

public static class ConfigsInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<ConfigsSettings>();
        services.TryAddSingleton<IConfigsUpdateNameProvider, NoConfigsUpdate>();
        services.AddSingleton<IPackedConfigsFactory, PackedConfigsFactory>();
        services.TryAddSingleton<IConfigsPaths, DefaultConfigsPaths>();
        services.AddEager<ConfigsCache>();
        services.AddEager<ConfigManager>();
    }

    /// <summary>
    /// Its null name makes HasUpdate false, so the update folder is never opened.
    /// </summary>
    private sealed class NoConfigsUpdate : IConfigsUpdateNameProvider
    {
        public string? GetCurrentConfigsUpdateName() => null;
    }
}
