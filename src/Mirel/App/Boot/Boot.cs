using Engine;
using Kernova.Analytics;

namespace Mirel.App;

/// <summary>The first moments of the program.</summary>
public static class Boot
{
    private const string SplashPackage = "boot.zip";

    /// <summary>Shows the first picture. It lies in a package of its own, so that nothing else has to be read for it.</summary>
    public static SceneObject ShowSplash()
    {
        TrackLoadingCommand.CompletePhase(M3LoadingPhaseTypes.Get(M3PhaseName.INIT_GAME_ENGINE));
        var splash = AssetPackage.Open(Path.Combine(Storage.ContentFolder, SplashPackage)).Get<SceneObject>("splash")!.Copy();
        Game.Current.Step(0);
        EngineLog.Info("The first picture stands");
        Assets.BuiltIn.LoadPicturesAhead("atlas", "world");
        return splash;
    }

    /// <summary>Opens the boot scene; its <see cref="RootEntryPoint"/> does the rest.</summary>
    public static void Begin(SceneObject splash)
    {
        GameInterface.Open();
        LoadingScreen.Instance.TakeOver(splash);
        Game.Current.Scenes.Load("boot");
    }
}
