using Events;
using Initialization;
using Kernova.BugTracking;
using Kernova.Configs;
using Kernova.Logger;
using Kernova.Services;
using Kernova.Utils;
using Microsoft.Extensions.DependencyInjection;
using Mirel.App;
using Mirel.Economy;
using Mirel.Persistence;
using Mirel.Services;

namespace Common;

/// <summary>
/// One run of the game as far as the player's purse goes. Nothing saves by itself, so leaving it is like a kill. Time
/// stands still unless <see cref="Pass"/> moves it, also into the next run.
/// </summary>
public sealed class EconomyRun : IDisposable
{
    /// <summary>When the first run of a player starts.</summary>
    public static readonly DateTime Beginning = new(2030, 1, 1, 12, 0, 0, 500, DateTimeKind.Utc);

    private readonly Game _game = new();
    private readonly ServiceProvider _services;

    public EconomyRun(Action<IServiceCollection>? install = null)
    {
        SynchronousDateTime.Synchronize(Beginning);
        var services = new ServiceCollection();
        install?.Invoke(services);
        MirelSavesInstaller.InstallBindings(services);
        StatisticsInstaller.InstallBindings(services);
        KernovaBindInstaller.InstallBindings(services);
        _services = services.BuildServiceProvider();
        _services.StartServices();
        EventNeighbours.Statistics = new StatisticsForConditions();
        ConfigManager.SetReady();
        if (SaveFacade.Instance.LoadSave())
            SaveFacade.Instance.LoadEntries();
        else
            SaveFacade.Instance.CreateEmptySave();
        new InitStatsCommand(_services.GetRequiredService<IReceivedStatistics>()).Execute();
        new InitEconomyCommand().Execute();
        new SetupFirstSessionInventoryCommand().Execute();
        AbilitiesManager.Instance.Init();
        NotificationManager.DisableNotifications();
    }

    public static int Now => SynchronousDateTime.UtcNowTimeStamp;

    public void Pass(int seconds)
    {
        SynchronousDateTime.DebugTimeShift += seconds;
        _game.Step(0);
    }

    public void Dispose()
    {
        AbilitiesManager.Instance.TearDown();
        EconomyNeighbours.Reset();
        _services.Dispose();
        (Log.Instance, BugTrack.Instance) = (null!, null!);
        _game.Dispose();
    }
}
