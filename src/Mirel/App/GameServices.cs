using Engine;
using Kernova.Services;
using MessagePackSys.Resolvers;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Persistence;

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
        MirelSavesInstaller.InstallBindings(services);
        KernovaBindInstaller.InstallBindings(services);
        var provider = services.BuildServiceProvider();
        provider.StartServices();
        SynchronousDateTime.Synchronize();
        ConfigManager.SetReady();
        if (SaveFacade.Instance.LoadSave())
            SaveFacade.Instance.LoadEntries();
        else
            SaveFacade.Instance.CreateEmptySave();
        ChooseLanguage();
        new LoadSoundBanks().Execute();
        new InitAudioManagerCommand().Execute();
        JConfigEventTemplates.Init();
        TimePeriodsSheduler.Instance.Init();
        return provider;
    }

    /// <summary>The one the player has chosen, else that of the system.</summary>
    private static void ChooseLanguage()
    {
        string? chosen = SaveFacade.MiscInfo.Settings?.Localization ?? Preferences.GetText(Localization.PRELOAD_LANGUAGE_KEY);
        Localization.Instance.Init(LocaleSysConsts.Languages, LocaleSysConsts.EN_LANG);
        Localization.Instance.SetLanguage(string.IsNullOrEmpty(chosen) ? null : chosen);
    }
}
