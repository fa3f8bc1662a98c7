using Engine;
using Kernova.Analytics;

namespace Mirel.App;

/// <summary>The first moments of the program.</summary>
public static class Boot
{
    private const string SplashPackage = "boot.zip";
    private const string FirstScene = "boot";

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
        if (!Game.Current.Scenes.CanLoad(FirstScene))
            throw new FileNotFoundException($"There is no scene '{FirstScene}'.");
        Game.Current.Scenes.Load(FirstScene);
    }

    /// <summary>For the player of a game that cannot go on. Texts of the content may be what is missing.</summary>
    public static string Explain(Exception problem) => problem is IOException and not (FileNotFoundException or DirectoryNotFoundException)
        ? problem.Message
        : $"The game cannot go on. Please install it again; a newer graphics driver may help, too.\n\n{problem.Message}";
}
