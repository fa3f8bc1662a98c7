using Kernova.Bundles;
using Kernova.IAP;
using Kernova.Saves;
using Kernova.Services;
using Kernova.UI.Setup;
using Kernova.Utils.Files;
using KontagentCustomEvents;
using Microsoft.Extensions.DependencyInjection;
using UI.Setup.Error;
using UI.Setup.Receive;

namespace Kernova.UI;

/// <summary>Shows what services need the player to know. Each waits for the answer.</summary>
public static class InterfaceBinds
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.AddSingleton<INoInternetSignalHandler, DefaultNoSignalHandler>();
        services.AddSingleton<FullDiskNotice>();
        services.BindSignal<DiskFullExceptionSignal, FullDiskNotice>(static (notice, signal) => notice.Show(signal.onConsent));
        services.BindSignal<IAPErrorSignal>(static (_, signal) => OnStoreError(signal.error));
        services.BindSignal<SaveFailedSignal>(static (_, _) => OnSaveFailed());
        services.BindSignal<NoticeDownloadErrorSignal>(static (_, signal) => OnNoticeDownloadError(signal));
    }

    private static void OnStoreError(IAPError error)
    {
        switch (error)
        {
            case IAPError.PurchasesDisabled:
                ShowOnce(PurchasesDisabled.Create());
                break;
            case IAPError.StoreLoadingFailed:
                ShowOnce(StoreLoadingFailed.Create());
                break;
            case IAPError.PurchaseFailed:
                ShowOnce(PurchaseFailed.Create());
                break;
            case IAPError.RejectPurchase:
                new TrackInvoiceBankCommand(TrackInvoiceBankCommand.ActionType.Reject).Execute();
                BankTrackingCacheManager.ClearCache();
                break;
            default:
                Log.Error("Recieve IAPInitError signal");
                break;
        }
    }

    /// <summary>A notice that still stands says it already.</summary>
    private static void ShowOnce<T>(T notice) where T : AbstractSetup
    {
        if (!InterfaceController.Instance.IsWindowSetuped<T>())
            InterfaceController.Instance.ShowWindow(notice);
    }

    /// <summary>A full disk has a notice of its own.</summary>
    private static void OnSaveFailed()
    {
        if (!Game.Current.HasQuit && !InterfaceController.Instance.IsWindowSetuped<NotEnoughDiskSpace>())
            InterfaceController.Instance.ShowWindow(SaveNotWritten.Create(null));
    }

    private static void OnNoticeDownloadError(NoticeDownloadErrorSignal signal) =>
        InterfaceController.Instance.ShowWindow(DownloadFailed.Create(signal.OnAccept));
}

/// <summary>
/// Asks the player to make room on the disk. Who only reports that something could not be written is told of once, until
/// there was room again.
/// </summary>
public sealed class FullDiskNotice
{
    private bool _isKnown;

    public FullDiskNotice(ISaveWriter saves) => saves.Saved += () => _isKnown = _isKnown && NativeHelper.GetFreeDiskSpace() == 0;

    /// <param name="onConsent">Whoever cannot go on without the answer.</param>
    public void Show(Action? onConsent)
    {
        if (_isKnown && onConsent is null)
            return;
        _isKnown = true;
        InterfaceController.Instance.ShowWindow(NotEnoughDiskSpace.Create(onConsent));
    }
}

/// <summary>Tells the player that there is no connection. The answer tries again.</summary>
public sealed class DefaultNoSignalHandler : INoInternetSignalHandler
{
    public bool CanHandle(NoInternetSignal signal) => true;

    public void OnNoInternetSignal(NoInternetSignal signal)
    {
        var noInternet = NoInternet.Create(signal.OnRetry, "error.no_connection_message", "error.no_connection_title");
        if (signal.ErrorCode == InternetErrorCode.NoError)
            Log.Error(nameof(InterfaceBinds), "Receive NoInternetSignal with code = NoError!");
        else if (signal.ErrorCode == InternetErrorCode.ResponceNotValid)
            InterfaceController.Instance.ShowWindow(WrongServerResponse.Create(signal.OnRetry, null));
        else if (signal.ErrorCode == InternetErrorCode.NotReachable && InterfaceController.HasWindowForKey(noInternet.KeyName()))
            InterfaceController.Instance.ShowWindow(noInternet);
        else
            InterfaceController.Instance.ShowWindow(ConnectionError.Create(signal.OnRetry));
    }
}
