/*
 * Gives every economy test a clean player and a way to start runs with its own records. The
 * constructor clears what earlier tests left, and Start or OpenShop writes the records and
 * registers this object as the provider that names them. Runs within a test share one data folder,
 * which Dispose deletes.
 */
using Gallery;
using Kernova.Configs;
using Microsoft.Extensions.DependencyInjection;

namespace Mirel.Tests.Economy;

/// <summary>Each test has a player of its own, whose purse outlives runs, and can bring its own records.</summary>
public abstract class Purse : IConfigsUpdateNameProvider, IDisposable
{
    private string? _update;

    /// <summary>Other tests may have left a save, and records that were read before.</summary>
    protected Purse()
    {
        ForgetRecords();
        if (Directory.Exists(Storage.DataFolder))
            Directory.Delete(Storage.DataFolder, recursive: true);
    }

    public virtual void Dispose()
    {
        SynchronousDateTime.DebugTimeShift = 0;
        ForgetRecords();
        Directory.Delete(Storage.DataFolder, recursive: true);
        GC.SuppressFinalize(this);
    }

    public string? GetCurrentConfigsUpdateName() => _update;

    protected EconomyRun Start(params (string Path, string Json)[] records)
    {
        Bring(records);
        return new EconomyRun(Install);
    }

    protected ShopRun OpenShop(params (string Path, string Json)[] records)
    {
        Bring(records);
        return new ShopRun(Install);
    }

    private void Install(IServiceCollection services) => services.AddSingleton<IConfigsUpdateNameProvider>(this);

    private void Bring((string Path, string Json)[] records)
    {
        if (records.Length > 0)
        {
            // The name stays set for the rest of the test, so a later Start without records still
            // uses these.
            _update = "test";
            PackFolder.Write(Path.Combine(Storage.DataFolder, "content"), [.. records.Select(record => ("configs/" + record.Path, record.Json))]);
        }
    }

    private static void ForgetRecords()
    {
        StartSettingsConfig.Reset();
        DropSetsConfig.Reset();
    }
}
