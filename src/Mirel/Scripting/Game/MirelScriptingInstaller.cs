/*
 * Registers scripting with the service container: the engine's own bindings with their settings,
 * then this game's answers for locations, inventory, quests and match-3 levels, and last the
 * script engine closed over this game's case type.
 */
using GameCore.Scripting;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;

namespace Scripts.Scripting;

public static class MIrelScriptingInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        ScriptingInstaller.InstallBindings(services, new ScriptingSettings(ScriptsFolder: "scripts", StateStart: "start"));
        services.AddSingleton<LocationScripts>();
        services.AddSingleton<ILocationProvider, MirelLocatonProvider>();
        services.AddSingleton<IInvetoryProvider, MirelInventoryProvider>();
        services.AddSingleton<IQuestProvider, MirelQuestProvider>();
        services.AddSingleton<IMatch3Provider, MirelMatch3Provider>();
        services.AddEager<ScriptingProviders>();
        services.AddWithInterfaces<ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>>();
        // The static can be filled only on start, because the engine has to be resolved from a
        // finished provider.
        services.OnStart(static provider => SignalsContext.Scripts = provider.GetRequiredService<ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>>());
    }
}
