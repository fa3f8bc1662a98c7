using System.Reflection;
using Kernova.Saves;
using Kernova.Services;
using Kernova.Utils.Compress;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Mirel.Persistence;

/// <summary>The game's part of the save. It runs before the framework's installer.</summary>
public static class MirelSavesInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<SaveSettings>();
        services.TryAddSingleton<IBufferCompressor, ZipImplementation>();
        services.TryAddSingleton<ILiveGame, NoLiveGame>();
        services.AddWithInterfaces<SaveFacade>();
        services.AddEager<SaveFacade>();
        var entries = typeof(SaveFacade).GetProperties(BindingFlags.Public | BindingFlags.Static).Select(static accessor => accessor.PropertyType);
        foreach (var entry in entries.Where(static type => type.IsAssignableTo(typeof(IMirelEntry))))
            services.AddSingleton(entry).AddSingleton(provider => (IMirelEntry)provider.GetRequiredService(entry));
        services.OnStart(static provider => SaveLoop.Connect(provider.GetRequiredService<ILiveGame>(), provider.GetServices<ISaveCopy>()));
    }
}
