using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Logger;

public static class LoggerInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<LoggerSettings>();
        services.AddSingleton<ILoggerTarget, LoggerConsoleTarget>();
        services.AddSingleton<ILoggerTarget, LoggerFileTarget>();
        if (SysConsts.IsDebug)
        {
            EngineLog.ConsoleLevel = LogKind.Info;
            services.AddWithInterfaces<DebugLogger>();
        }
        else
        {
            services.AddSingleton<ILogger, ReleaseLogger>();
        }
        services.TryAddSingleton<IDevLogSource, DummyDevSource>();
        services.AddEager<Log>(StartOrder.Log);
    }
}
