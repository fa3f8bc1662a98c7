namespace UI.Setup.Receive;

/// <summary>What the player has bought.</summary>
public sealed class PurchasedItemList(List<TokenReward> items, Action? onSubmit) : AbstractItemList(items, onSubmit)
{
    public override string AlertTitle => Localization.String("mobile.window.reward.buy.title");

    public override string OkButtonTitle => Localization.String("mobile.dailybonus.claim.button");

    public override int Background => 0;

    public override string Description => "";

    public static PurchasedItemList Create(List<TokenReward> items, Action? onSubmit) => new(items, onSubmit);
}
