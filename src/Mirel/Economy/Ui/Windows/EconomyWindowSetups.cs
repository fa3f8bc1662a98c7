using Kernova.UI.Setup;
using Mirel.Economy;
using ServerMessages;

namespace UI.Setup.Message
{
    /// <summary>The player has reached a level.</summary>
    public sealed class Levelup(int level, string levelName) : AbstractWindow
    {
        /// <summary>From 1.</summary>
        public int Level { get; } = level;

        public string LevelName { get; } = levelName;

        public override bool AllowMultipleWindows => true;

        public override bool CloseOnLoading => false;

        public static Levelup Create(int level, string levelName) => new(level, levelName);
    }
}

namespace UI.Setup.Info
{
    /// <summary>Explains where energy comes from and what it is for.</summary>
    public sealed class EnergyGameLoopInfo(Action? onAccept) : AbstractWindow, IPopupableSetup
    {
        public Action? OnAccept { get; } = onAccept;

        public bool IsPopup => true;

        public static EnergyGameLoopInfo Create(Action? onAccept) => new(onAccept);

        public void Bypass() => OnAccept?.Invoke();
    }

    /// <summary>Explains where coins come from.</summary>
    public sealed class CoinsInfo(Action? onAccept) : AbstractMessage(onAccept)
    {
        public override string WindowTitle => Localization.String("mobile.coinsinfotitle");

        public static CoinsInfo Create(Action? onAccept) => new(onAccept);
    }
}

namespace UI.Setup.ServerMessage
{
    /// <summary>A gift, or a word, from the makers of the game.</summary>
    public sealed class RewardServerMessage(RewardServerMessageToken rewardData) : AbstractWindow
    {
        public RewardServerMessageToken RewardData { get; } = rewardData;

        /// <returns>Null without a message.</returns>
        public static RewardServerMessage? Create(RewardServerMessageToken? rewardData) => rewardData is null ? null : new RewardServerMessage(rewardData);
    }
}

namespace UI.Setup.Receive
{
    /// <summary>What the player has bought.</summary>
    public sealed class PurchasedItemList(List<TokenReward> items, Action? onSubmit) : AbstractItemList(items, onSubmit)
    {
        public override string AlertTitle => Localization.String("mobile.window.reward.buy.title");

        public override string OkButtonTitle => Localization.String("mobile.dailybonus.claim.button");

        public override int Background => 0;

        public override string Description => "";

        public static PurchasedItemList Create(List<TokenReward> items, Action? onSubmit) => new(items, onSubmit);
    }
}

namespace UI.Setup.Changes
{
    /// <summary>Shows which materials look different now.</summary>
    public sealed class RemapDetails : AbstractWindow
    {
        public static RemapDetails Create() => new();
    }
}

namespace UI
{
    public sealed class PurchaseNotice : IPurchaseNotice
    {
        public void Show(List<TokenReward> items) =>
            InterfaceController.Instance.ShowWindow(Setup.Receive.PurchasedItemList.Create(items, static () => { }));
    }
}
