namespace Kernova.Ad;

/// <summary>Stands in where nobody has films.</summary>
public sealed class MockAggregator : IAdAggregator
{
    public const string AggregatorType = "Mock";

    public event Action<bool>? AdLoaded { add { } remove { } }

    public event Action? AdEnded { add { } remove { } }

    public event Action<bool>? AdRewarded { add { } remove { } }

    public string GetAggregatorType() => AggregatorType;

    public void Init() { }

    public void Activate() { }

    public void LoadVideo() { }

    public bool ShowRewardedVideo() => true;

    public bool IsVideoAvailable() => false;

    public void OnApplicationPause(bool paused) { }

    public void SetConsent(bool consent) { }
}
