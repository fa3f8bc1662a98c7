using Kernova.BugTracking;
using Kernova.Services;
using Kernova.Signals;
using Kernova.Utils.Files;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Time.Testing;

namespace Persistence.Tests;

/// <summary>One run of the game with the player's save. The next run finds the files that this one leaves.</summary>
public sealed class Run : ILiveGame, IDisposable
{
    private static readonly DateTime Beginning = new(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    private readonly Game _game = new();
    private readonly FakeTimeProvider _clock = new();
    private readonly ReportBook _reports = new();
    private readonly ServiceProvider _services;

    public Run(Action<IServiceCollection>? install = null)
    {
        Time.Clock = _clock;
        SynchronousDateTime.Synchronize(Beginning);
        var services = new ServiceCollection();
        install?.Invoke(services);
        services.AddSingleton<ILiveGame>(this);
        services.AddSingleton<IBugTracker>(_reports);
        MirelSavesInstaller.InstallBindings(services);
        KernovaBindInstaller.InstallBindings(services);
        _services = services.BuildServiceProvider();
        _services.StartServices();
        Get<SignalBus>().Subscribe<DiskFullExceptionSignal>(_ => DiskFullNotices++);
        if (Save.LoadSave())
            Save.LoadEntries();
        else
            Save.CreateEmptySave();
    }

    public static SaveFacade Save => SaveFacade.Instance;

    public List<string> Reports => _reports.Reports;

    public int DiskFullNotices { get; private set; }

    public bool IsReady { get; set; } = true;

    public bool HasStatistics { get; set; } = true;

    public bool HasPayments { get; set; }

    public string? CurrentLocation { get; set; }

    public T Get<T>() where T : notnull => _services.GetRequiredService<T>();

    public void Pass(int milliseconds)
    {
        _clock.Advance(TimeSpan.FromMilliseconds(milliseconds));
        _game.Step();
    }

    public void Dispose()
    {
        SaveLoop.Stop();
        _services.Dispose();
        (Kernova.Logger.Log.Instance, BugTrack.Instance) = (null!, null!);
        _game.Dispose();
    }
}
