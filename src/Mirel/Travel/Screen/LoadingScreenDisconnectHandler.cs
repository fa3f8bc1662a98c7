namespace Mirel.Travel;

/// <summary>
/// When the connection is lost while a place loads, the loading screen itself offers to try again: once for each place and run.
/// After that windows do.
/// </summary>
public sealed class LoadingScreenDisconnectHandler : INoInternetSignalHandler
{
    private readonly HashSet<string> _housesOnceHandled = [];

    private static string House => SaveFacade.UserInfo.CurrentHouseName ?? "";

    public bool CanHandle(NoInternetSignal signal) => signal.Sender == typeof(DownloadFileCommand)
        && signal.ErrorCode == InternetErrorCode.NotReachable
        && LoadingScreen.HasInstance() && LoadingScreen.Instance.Visual is { IsShowed: true }
        && !_housesOnceHandled.Contains(House);

    public void OnNoInternetSignal(NoInternetSignal signal)
    {
        _housesOnceHandled.Add(House);
        LoadingScreen.Instance.Visual!.ShowDownloadButton(true, signal.OnRetry);
    }
}
