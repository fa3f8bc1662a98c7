using Kernova.Ad;
using UI.Setup.Ads;

namespace Mirel.LiveOps;

/// <summary>Shows a little lantern show instead of films from the net.</summary>
public sealed class LanternShowAggregator : IAdAggregator
{
    public const string AggregatorType = "LanternShow";

    public event Action<bool>? AdLoaded;

    public event Action? AdEnded;

    public event Action<bool>? AdRewarded;

    public bool NeedsConnection => false;

    public string GetAggregatorType() => AggregatorType;

    public void Init() { }

    public void Activate() => LoadVideo();

    public void LoadVideo() => AdLoaded?.Invoke(true);

    public bool ShowRewardedVideo()
    {
        if (!IsVideoAvailable())
            return false;
        InterfaceController.Instance.ShowWindow(LanternShow.Create(Answer));
        return InterfaceController.Instance.IsWindowSetuped<LanternShow>();
    }

    /// <summary>One at a time, and not while windows have to wait.</summary>
    public bool IsVideoAvailable() =>
        InterfaceNeighbours.Course is { IsReady: true, IsSceneLoading: false } && !InterfaceController.Instance.IsWindowSetuped<LanternShow>();

    public void OnApplicationPause(bool paused) { }

    public void SetConsent(bool consent) { }

    private void Answer(bool isSeen)
    {
        AdRewarded?.Invoke(isSeen);
        AdEnded?.Invoke();
    }
}
