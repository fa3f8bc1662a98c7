using Kernova.ABTests;
using Kernova.BugTracking;
using Kernova.Logger;
using Kernova.Services;
using MessagePackSys.Resolvers;
using Microsoft.Extensions.DependencyInjection;

namespace Config.Tests;

/// <summary>The config store over packs that a test writes, with everything it reports.</summary>
public sealed class Store : VirtualABTestsProvider, IConfigsUpdateNameProvider, ILoggerTarget, IDisposable
{
    private readonly Game _game = new();
    private readonly ReportBook _reports = new();
    private readonly ServiceProvider _services;

    public Store(params string[] optional)
    {
        BuiltIn = Directory.CreateTempSubdirectory("built-in-").FullName;
        Built();
        Binary();
        var services = new ServiceCollection();
        services.AddSingleton<IABTestsProvider>(this);
        services.AddSingleton<IConfigsUpdateNameProvider>(this);
        services.AddSingleton<IBugTracker>(_reports);
        services.AddSingleton<ILoggerTarget>(this);
        services.AddSingleton(new ConfigsSettings { optionalConfigs = [.. optional] });
        MessagePackInstaller.InstallBindings(services);
        KernovaBindInstaller.InstallBindings(services);
        _services = services.BuildServiceProvider();
        _services.StartServices();
    }

    public string BuiltIn { get; }

    public string? UpdateName { get; set; }

    public List<TokenABTest> Tests { get; } = [];

    public List<string> Reports => _reports.Reports;

    public List<string> Logged { get; } = [];

    public void Dispose()
    {
        Settle();
        _services.Dispose();
        (Log.Instance, BugTrack.Instance) = (null!, null!);
        _game.Dispose();
        Assets.UseFolder(Storage.ContentFolder);
        Directory.Delete(BuiltIn, recursive: true);
        Directory.Delete(Storage.DataFolder, recursive: true);
    }

    public T Get<T>() where T : notnull => _services.GetRequiredService<T>();

    /// <summary>Lets what other threads had to say come in.</summary>
    public void Settle() => _game.Step();

    /// <summary>The built-in text pack.</summary>
    public void Built(params (string Name, string Json)[] records)
    {
        PackFolder.Write(Path.Combine(BuiltIn, "Packs"), records);
        Assets.UseFolder(BuiltIn);
    }

    public void Binary(params (string Name, byte[] Bytes)[] records)
    {
        PackFolder.Write(Path.Combine(BuiltIn, "PacksBinary"), records);
        Assets.UseFolder(BuiltIn);
    }

    public void Update(params (string Name, string Json)[] records)
    {
        UpdateName = "update 1";
        PackFolder.Write(Path.Combine(Storage.DataFolder, "content"), records);
    }

    public void Test(int id, params (string Name, string Json)[] records)
    {
        Tests.Add(new TokenABTest { TestId = id, Name = "test" + id, Group = "a", Url = "pack" + id });
        PackFolder.Write(Path.Combine(Storage.DataFolder, "abtests", "pack" + id), records);
    }

    public override bool HasActiveTests() => Tests.Count > 0;

    public override IEnumerable<TokenABTest> GetTestsByIdDescending() => Tests.OrderByDescending(test => test.TestId);

    public string? GetCurrentConfigsUpdateName() => UpdateName;

    public bool IsLogLevelSupported(LogLevel level) => level >= LogLevel.WARNING;

    public void LogInternal(LogLevel level, string message) => Logged.Add(message);
}
