/*
 * Plays an aggregator without any network: availability is set by hand, and the load and reward
 * events are raised only when the Fire methods are called.
 */
namespace Kernova.Ad;

/// <summary>Stands in where nobody has films. Testers can give it one, and say how it ends.</summary>
public sealed class MockAggregator : IAdAggregator
{
    public const string AggregatorType = "Mock";

    public event Action<bool>? AdLoaded;

    /// <summary>
    /// It is never raised, so handlers need not be kept.
    /// </summary>
    public event Action? AdEnded { add { } remove { } }

    public event Action<bool>? AdRewarded;

    public bool IsVideoAvaliable { get; set; }

    public bool NeedsConnection => false;

    public string GetAggregatorType() => AggregatorType;

    public void Init() { }

    public void Activate() { }

    public void LoadVideo() { }

    /// <summary>
    /// It claims that a film has begun even while IsVideoAvaliable is false.
    /// </summary>
    public bool ShowRewardedVideo() => true;

    public bool IsVideoAvailable() => IsVideoAvaliable;

    public void OnApplicationPause(bool paused) { }

    public void SetConsent(bool consent) { }

    public void FireAdLoaded(bool success) => AdLoaded?.Invoke(success);

    public void FireAdRewarded(bool success) => AdRewarded?.Invoke(success);
}
