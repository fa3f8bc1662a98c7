using Engine;
using Kernova.Services;
using MessagePackSys.Resolvers;
using Microsoft.Extensions.DependencyInjection;

namespace Mirel.App;

/// <summary>The services of a running game.</summary>
public static class GameServices
{
    /// <summary>Depth of the picture, from the back to the front.</summary>
    private static readonly string[] Layers = ["Sky", "Board", "Masks", "Default", "FrontItems", "Effect"];

    /// <summary>Everything is ready when this returns.</summary>
    public static ServiceProvider Start()
    {
        SortingLayers.Set(Layers);
        var services = new ServiceCollection();
        MessagePackInstaller.InstallBindings(services);
        KernovaBindInstaller.InstallBindings(services);
        var provider = services.BuildServiceProvider();
        provider.StartServices();
        ConfigManager.SetReady();
        return provider;
    }
}
