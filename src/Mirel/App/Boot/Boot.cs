using Kernova.Analytics;
using MessagePackSys.Resolvers;
using Microsoft.Extensions.DependencyInjection;

namespace Mirel.App;

/// <summary>The first moments of the program.</summary>
public static class Boot
{
    private const string SplashPackage = "boot.zip";
    private const string BootScene = "boot";
    private const string PlainButton = "ui/text-button";

    /// <summary>What needs neither the window nor the main thread. It runs while the system opens the window, which takes its time.</summary>
    public static void Prepare()
    {
        Preferences.Load();
        new MessagePackRegistrator().RegisterTypes();
    }

    /// <summary>Shows the first picture, then makes the services and opens the boot scene; its <see cref="RootEntryPoint"/> does the rest.</summary>
    /// <exception cref="IOException">Something that the game needs to say anything is missing or damaged. The message is for the player.</exception>
    public static ServiceProvider Start()
    {
        try
        {
            var pictures = AssetPackage.Open(Path.Combine(Storage.ContentFolder, SplashPackage));
            var splash = ShowSplash(pictures);
            var services = GameServices.Bind();
            GameInterface.Open();
            LoadingScreen.Instance.TakeOver(splash, pictures);
            // Without buttons not even a window could tell what else is wrong.
            if (!Game.Current.Scenes.CanLoad(BootScene) || Assets.Get<SceneObject>(PlainButton) is null)
                throw new FileNotFoundException("The boot scene or its buttons are missing.");
            Game.Current.Scenes.Load(BootScene);
            return services;
        }
        catch (Exception problem)
        {
            throw new IOException("Some files of the game are missing or damaged.\nPlease install it again.", problem);
        }
    }

    /// <summary>It lies in a package of its own, so that nothing else has to be read for it.</summary>
    private static SceneObject ShowSplash(AssetPackage pictures)
    {
        TrackLoadingCommand.CompletePhase(M3LoadingPhaseTypes.Get(M3PhaseName.INIT_GAME_ENGINE));
        var splash = pictures.Get<SceneObject>("splash")!.Copy();
        Game.Current.Step(0);
        EngineLog.Info("The first picture stands");
        Assets.BuiltIn.LoadPicturesAhead("atlas", "gates", "world", "folk");
        return splash;
    }
}
