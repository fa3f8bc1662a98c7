using Kernova.AWS;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;

namespace Mirel.App;

/// <summary>The services of a running game.</summary>
public static class GameServices
{
    /// <summary>Depth of the picture, from the back to the front.</summary>
    private static readonly string[] Layers = ["Sky", "Board", "Masks", "Default", "FrontItems", "Effect"];

    public static ServiceProvider Provider { get; private set; } = null!;

    /// <summary>Makes them; <see cref="StartQueue"/> then brings each to life.</summary>
    public static ServiceProvider Bind()
    {
        SortingLayers.Set(Layers);
        var services = new ServiceCollection();
        GameBindInstaller.InstallBindings(services);
        Provider = services.BuildServiceProvider();
        Provider.StartServices();
        AwsFacade.Init();
        Introductions.IntroduceServices(Provider);
        return Provider;
    }

    /// <summary>For tools, pages and tests: all of them are ready when this returns, without anything on screen.</summary>
    public static ServiceProvider Start()
    {
        Bind();
        SynchronousDateTime.Synchronize();
        new SceneObject("World").Add<ObjectScene>();
        var start = StartQueue.CreateForServices();
        start.Execute();
        while (!start.Complete && !Game.Current.HasQuit)
        {
            Game.Current.Step(0);
            Thread.Sleep(0);
        }
        return Provider;
    }
}
