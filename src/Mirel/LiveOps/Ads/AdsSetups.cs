namespace UI.Setup.MainUI
{
    /// <summary>Leads to the films.</summary>
    public sealed class AdvertisementButton : AbstractMainButtonElement
    {
        public static AdvertisementButton Create() => new();
    }
}

namespace UI.Setup.Ads
{
    /// <summary>A film for what lies in one chest.</summary>
    public sealed class AdsShow : AbstractWindow
    {
        public static AdsShow Create() => new();
    }

    /// <summary>A film for a chest that the player chooses.</summary>
    /// <param name="isFirstOpen">No film was seen just before.</param>
    public sealed class AdsStart(bool isFirstOpen) : AbstractWindow
    {
        public bool IsFirstOpen { get; } = isFirstOpen;

        public static AdsStart Create(bool isFirstOpen) => new(isFirstOpen);
    }

    /// <summary>The player chooses a chest.</summary>
    /// <param name="dropTargetItem">What lies in it, whichever it is.</param>
    public sealed class AdsReward(TokenReward dropTargetItem) : AbstractWindow
    {
        public TokenReward DropTargetItem { get; } = dropTargetItem;

        public static AdsReward Create(TokenReward dropTargetItem) => new(dropTargetItem);
    }
}
