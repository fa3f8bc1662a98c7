namespace UI.Setup.Chest;

/// <summary>A chest opens, and what was in it flies out. The player has it already.</summary>
/// <param name="openIcon">How it looks once it is open.</param>
public sealed class ChestReward(List<TokenReward> rewards, TokenLibObject? customIcon, TokenLibObject? openIcon, Action? callback) : AbstractWindow
{
    public List<TokenReward> Rewards { get; } = rewards;

    public TokenLibObject? CustomIcon { get; } = customIcon;

    public TokenLibObject? OpenIcon { get; } = openIcon;

    public Action? Callback { get; } = callback;

    /// <summary>Gifts don't come only from chests.</summary>
    public string TitleKey { get; init; } = "ui.chest.reward_window.title";

    /// <summary>A chest's pictures are named alike.</summary>
    public static ChestReward Create(List<TokenReward> rewards, TokenLibObject? customIcon, Action? callback) =>
        new(rewards, customIcon, customIcon is null ? null : new TokenLibObject(customIcon.Id + "-open", customIcon.Swf), callback);
}
