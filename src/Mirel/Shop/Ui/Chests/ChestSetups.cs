using Chests;
using Mirel.Config;
using Mirel.Economy;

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

public sealed class ConfirmPurchase(Action<bool>? onChoice, string windowText) : AbstractChoiceWithString(onChoice, windowText)
{
    public override string WindowTitle => Localization.String("ui.chest.confirm_purchase.title");

    /// <returns>Null for a chest without a price.</returns>
    public static ConfirmPurchase? Create(TokenChest? chest, Action<bool>? onChoice) => chest?.Price is { } price
        ? new(onChoice, Localization.String("ui.chest.confirm_purchase.text_with_price", "price", price.GetLocalizedPriceString()))
        : null;
}

/// <summary>A chest opens, and what was in it flies out. The player has it already.</summary>
/// <param name="openIcon">How it looks once it is open.</param>
public sealed class ChestReward(List<TokenReward> rewards, TokenLibObject? customIcon, TokenLibObject? openIcon, Action? callback) : AbstractWindow
{
    public List<TokenReward> Rewards { get; } = rewards;

    public TokenLibObject? CustomIcon { get; } = customIcon;

    public TokenLibObject? OpenIcon { get; } = openIcon;

    public Action? Callback { get; } = callback;

    /// <summary>A chest's pictures are named alike.</summary>
    public static ChestReward Create(List<TokenReward> rewards, TokenLibObject? customIcon, Action? callback) =>
        new(rewards, customIcon, customIcon is null ? null : new TokenLibObject(customIcon.Id + "-open", customIcon.Swf), callback);
}
