namespace Mirel.LiveOps;

/// <summary>What a film is watched for. The names are also those of requests.</summary>
public enum AdTarget
{
    /// <summary>A bonus, from the button of the main bar.</summary>
    interface_v2 = 0,
    chest = 1,
    gacha_tent = 2,
    add_life = 3,
}

public enum AdFairyAction
{
    START = 0,
    CLICK_ON_FAIRY = 1,
    CLICK_ON_VIDEO = 2,
    VIEW_VIDEO = 3,
    CLICK_ON_CHEST = 4,
}
