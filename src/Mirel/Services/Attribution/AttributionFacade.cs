using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.MobileAttribution;

/// <summary>Tells how players have found the game, and hears what they do there.</summary>
public interface IAttributionTracker
{
    void Initialize(string userId);

    void TrackPurchase(PurchaseData data);

    void TrackEvent(string eventName, Dictionary<string, string> values);
}

public sealed record PurchaseData(string ContentId, int RevenueInCents, string ISOCurrency);

/// <summary>It is known how the player came to the game.</summary>
public sealed record ConversionDataSignal(TrafficType Type, string? CampaignName);

/// <inheritdoc cref="IAttributionTracker"/>
public sealed class AttributionFacade(IAttributionTracker tracker) : Inst<AttributionFacade>
{
    private readonly IAttributionTracker _tracker = tracker;

    private string _userId = "";

    /// <summary>Counts for <see cref="Initialize"/>; a later one changes nothing.</summary>
    public static void SetUserId(string userId) => Instance._userId = userId;

    public static void Initialize() => Instance._tracker.Initialize(Instance._userId);

    public static void TrackPurchase(PurchaseData data) => Instance._tracker.TrackPurchase(data);

    public static void TrackEvent(string name, Dictionary<string, string> values) => Instance._tracker.TrackEvent(name, values);
}

public sealed class MockAttributionTracker : IAttributionTracker
{
    public void Initialize(string userId) { }

    public void TrackPurchase(PurchaseData data) { }

    public void TrackEvent(string eventName, Dictionary<string, string> values) { }
}

public static class AttributionInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<IAttributionTracker, MockAttributionTracker>();
        services.AddEager<AttributionFacade>();
        services.BindSignal<UserIdUpdatedSignal>(static (_, signal) => AttributionFacade.SetUserId(signal.UserId));
    }
}
