/*
 * Registers the services for downloaded bundles and defines the signals for failed downloads,
 * which BundlesSignals fires on the signal bus for whoever listens.
 */
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Bundles;

/// <summary>A pack did not arrive.</summary>
public sealed record TrackDownloadErrorSignal(string PackName);

/// <summary>The player has to know that content is missing. <paramref name="OnAccept"/> tries again.</summary>
public sealed record NoticeDownloadErrorSignal(Action OnAccept);

public sealed class BundlesSignals(SignalBus signalBus) : Inst<BundlesSignals>
{
    public void OnTrackDownloadError(string packName) => signalBus.Fire(new TrackDownloadErrorSignal(packName));

    public void OnNoticeDownloadError(Action onAccept) => signalBus.Fire(new NoticeDownloadErrorSignal(onAccept));
}

public static class BundlesInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<BundlesSettings>();
        services.AddEager<BundlesSignals>();
        services.AddEager<BundlesModel>();
        // Passes on the registered BundlesModel, so the config store sees the same update name as
        // the download commands. ConfigsInstaller also uses TryAdd for this interface, so this
        // must run first to win over its empty default.
        services.TryAddSingleton<IConfigsUpdateNameProvider>(static provider => provider.GetRequiredService<BundlesModel>());
    }
}
