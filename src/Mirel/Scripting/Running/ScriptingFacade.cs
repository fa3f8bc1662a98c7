using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Scripting.Signals;

namespace GameCore.Scripting
{
    /// <param name="ScriptsFolder">Where the configs of scripts lie.</param>
    /// <param name="StateStart">The state in which objects start.</param>
    public sealed record ScriptingSettings(string ScriptsFolder, string StateStart);

    public sealed class ScriptingFacade : Inst<ScriptingFacade>
    {
        private readonly ScriptingSettings _settings;
        private readonly SignalBus _signalBus;

        public ScriptingFacade(ScriptingSettings settings, SignalBus signalBus) => (_settings, _signalBus) = (settings, signalBus);

        public static string ScriptsFolder => Instance?._settings.ScriptsFolder ?? "";

        public static string StateStart => Instance?._settings.StateStart ?? "";

        public static void SendFirstExecuteSignal() => Instance?._signalBus.Fire(new FirstExecuteSignal());
    }

    public static class ScriptingInstaller
    {
        public static void InstallBindings(IServiceCollection services, ScriptingSettings settings)
        {
            services.AddSingleton(settings);
            services.AddEager<ScriptingFacade>();
        }
    }
}

namespace Scripting.Signals
{
    /// <summary>A script has run a case for the first time since the start.</summary>
    public readonly record struct FirstExecuteSignal;
}
