/*
 * Links the game with the attribution service. Initialize starts the client; purchases and events
 * go into the client's queue, where they also wait if they come before the start. The service's
 * answer reaches OnConversionData as JSON and leaves as a ConversionDataSignal with traffic type
 * and campaign. TrackTrafficInfoCommand puts such a pair into an analytics event, and
 * AppsFlyerInstaller registers the services.
 */
using System.Globalization;
using Kernova.Analytics;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;

namespace Kernova.MobileAttribution;

public sealed class AppsFlyerSDKSettings(string apiKey, bool debugLogging, string appId)
{
    /// <summary>A secret.</summary>
    public string ApiKey { get; } = apiKey;

    public bool DebugLogging { get; } = debugLogging;

    public string AppId { get; } = appId;
}

/// <summary>What the service says about how the player has found the game.</summary>
public sealed class AppsFlyerResponce
{
    /// <summary>
    /// No case of TrafficType matches "Error", so this reads as unknown.
    /// </summary>
    public static AppsFlyerResponce UNKNOWN { get; } = new() { AFStatus = "Error" };

    [JsonProperty("af_status")]
    public string? AFStatus { get; init; }

    [JsonProperty("campaign")]
    public string? Campaign { get; init; }

    /// <summary>
    /// Worked out from AFStatus on each read. The match is exact, so "organic" in lower case gives
    /// unknown.
    /// </summary>
    [JsonIgnore]
    public TrafficType TrafficType => AFStatus switch
    {
        "Organic" => TrafficType.organic,
        "Non-organic" => TrafficType.commercial,
        _ => TrafficType.unknown,
    };

    public override string ToString() => $"TrafficType: {TrafficType}, Campaign: {Campaign}";
}

/// <summary>Reports to the attribution service, and hands on what it tells.</summary>
public sealed class AppsFlyerTracker(AppsFlyerSDKSettings settings, AttributionClient client, SignalBus signalBus) : IAttributionTracker
{
    private const string Purchase = "af_purchase";

    public void Initialize(string userId)
    {
        Log.Info("Initialize AppsFlyer with settings=", $"DebugLogging: {settings.DebugLogging}, AppId: {settings.AppId}", "and useId=", userId);
        client.Start(settings, userId, OnConversionData);
    }

    /// <summary>
    /// Dividing by a decimal keeps the cents: 1999 becomes "19.99" and 5 becomes "0.05". The
    /// invariant culture keeps the point on devices that write a comma.
    /// </summary>
    public void TrackPurchase(PurchaseData data) => client.SendEvent(Purchase, new()
    {
        ["af_content_type"] = "IAP",
        ["af_content_id"] = data.ContentId,
        ["af_revenue"] = (data.RevenueInCents / 100m).ToString("0.00", CultureInfo.InvariantCulture),
        ["af_currency"] = data.ISOCurrency,
    });

    public void TrackEvent(string eventName, Dictionary<string, string> values)
    {
        if (string.IsNullOrEmpty(eventName))
        {
            Log.Warning("TrackEvent::Try send null event, ignore.");
            return;
        }
        // The client copies the values, so the caller's dictionary stays as it is. Its own "event"
        // entry replaces one of that name.
        client.SendEvent(eventName, values);
        Log.Debug("Tracked to AppsFlyer. name=", eventName, "values=", string.Join(", ", values));
    }

    /// <summary>By this the service notices when the game is removed.</summary>
    public void RegisterUninstallToken(string token) => client.SetUninstallToken(token);

    private void OnConversionData(string text)
    {
        // An answer that decodes to null still fires the signal, with unknown traffic and no
        // campaign.
        var answer = JsonCoder.Decode<AppsFlyerResponce>(text) ?? AppsFlyerResponce.UNKNOWN;
        Log.Debug("Resp =", answer);
        signalBus.Fire(new ConversionDataSignal(answer.TrafficType, answer.Campaign));
    }
}

/// <summary>How the player has found the game.</summary>
public sealed class TrackTrafficInfoCommand(string trafficType, string? campaign) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ("receive", "personal_info", "appsflyer_info");

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        data["traffic"] = trafficType;
        // "traffic" is set in either case; only the campaign may be missing.
        if (campaign.IsFilled())
            data["traftype"] = campaign;
    }
}

public static class AppsFlyerInstaller
{
    /// <param name="address">Of the service, with a slash at its end; empty without one.</param>
    public static void InstallBindings(IServiceCollection services, AppsFlyerSDKSettings settings, string address)
    {
        services.AddSingleton(settings);
        // One client for all, as it owns the queue: a second would have its own and write over the
        // same file.
        services.AddSingleton(new AttributionClient(address));
        services.AddWithInterfaces<AppsFlyerTracker>();
        // A token that comes before Initialize waits in the client's queue, but unlike events it
        // is not written to the file.
        services.BindSignal<DeviceTokenReceivedSignal, AppsFlyerTracker>(static (tracker, signal) => tracker.RegisterUninstallToken(signal.DeviceToken));
    }
}
