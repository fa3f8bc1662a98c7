namespace Kernova.Ad;

/// <summary>Somebody who has films that the player can watch for a reward.</summary>
public interface IAdAggregator
{
    string GetAggregatorType();

    void Init();

    /// <summary>It is asked first from now on.</summary>
    void Activate();

    void LoadVideo();

    /// <summary>The answer comes later, and once.</summary>
    /// <returns>Whether a film has begun.</returns>
    bool ShowRewardedVideo();

    bool IsVideoAvailable();

    /// <summary>Gets whether there is a film now.</summary>
    event Action<bool>? AdLoaded;

    event Action? AdEnded;

    /// <summary>Gets whether the player has seen enough of it.</summary>
    event Action<bool>? AdRewarded;

    void OnApplicationPause(bool paused);

    void SetConsent(bool consent);

    /// <summary>Its films come over the net.</summary>
    bool NeedsConnection => true;
}

/// <summary>Who is asked for films.</summary>
/// <param name="AggregatorsOrder">Names, the best first.</param>
public sealed record AdSettings(List<string> AggregatorsOrder);

public enum AdAction
{
    ad_loaded = 0,
    click_on_icon = 1,
    click_view = 2,
    click_view_more = 3,
    ad_viewed = 4,

    /// <summary>The game had ended during the film.</summary>
    crash_reward = 5,
}
