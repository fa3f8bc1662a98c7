/*
 * Registers the save services as singletons in the container. Settings, compressor, storage and
 * saver go in only when nothing is registered for them yet, so a choice made before this call is
 * kept.
 */
using Kernova.Services;
using Kernova.Utils.Compress;
using Kernova.Utils.Serialize;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Saves;

public static class SaveInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<SaveSettings>();
        services.AddEager<SaveSessionInfo>();
        services.AddSingleton(static provider => new FileSavePaths(provider.GetRequiredService<SaveSettings>()));
        services.AddSingleton<StreamPacker>();
        services.AddEager<SaveBehavior>();
        // Without an earlier choice, entries are stored as they are.
        services.TryAddSingleton<IBufferCompressor, NoCompressor>();
        services.AddSingleton<IObjectSerializer, Kernova.Utils.Serialize.JsonSerializer>();
        services.TryAddSingleton<ISaveStorage, FileStorage>();
        services.TryAddSingleton<ISaver, TransactionSaver>();
    }
}
