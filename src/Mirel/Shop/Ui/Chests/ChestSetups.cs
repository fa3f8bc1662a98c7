using Chests;

namespace UI.Setup.Chest;

/// <summary>All chests.</summary>
public sealed class Chests : AbstractWindow
{
    public static Chests Create() => new();
}

/// <summary>What can be in a chest.</summary>
public sealed class Info(ChestInfo chest) : AbstractWindow
{
    public ChestInfo Chest { get; } = chest;

    public static Info Create(ChestInfo chest) => new(chest);
}

public sealed class ConfirmPurchase(Action<bool>? onChoice, string message, TokenPriceCurrency price) : AbstractChoiceWithPrice(onChoice, message, price)
{
    public override string WindowTitle => Localization.String("ui.chest.confirm_purchase.title");

    /// <returns>Null for a chest without a price.</returns>
    public static ConfirmPurchase? Create(TokenChest? chest, Action<bool>? onChoice) => chest?.Price is { } price
        ? new(onChoice, Localization.String("ui.chest.confirm_purchase.text_with_price", "price", price.GetLocalizedPriceString()), price)
        : null;
}
