/*
 * Sorts players by the install source in the save.
 */
namespace Events;

/// <summary>How a player came to the game.</summary>
public enum TrafficType
{
    commercial = 0,
    organic = 1,
    unknown = 2,
}

/// <param name="campaign">Empty unless commercial.</param>
public readonly record struct TrafficDataVO(TrafficType trafficType, string campaign = "")
{
    /// <summary>
    /// Text other than the two known names counts as commercial and becomes the campaign: "summer"
    /// gives (commercial, "summer").
    /// </summary>
    public static TrafficDataVO GetFromSave() => SaveFacade.UserInfo.InstallSource switch
    {
        null or "" or nameof(TrafficType.unknown) => new(TrafficType.unknown),
        nameof(TrafficType.organic) => new(TrafficType.organic),
        var campaign => new(TrafficType.commercial, campaign),
    };
}
