namespace UI.Setup.Making
{
    public enum CraftType
    {
        CRAFT = 0,
        REPAIR = 1,
    }

    /// <summary>Follows something that needs time.</summary>
    public abstract class AbstractProgressWindow(IProgressProvider progressProvider, string? titleLocKey) : AbstractWindow
    {
        public IProgressProvider ProgressProvider { get; } = progressProvider;

        public override string WindowTitle => titleLocKey.IsFilled() ? Localization.String(titleLocKey) : "";
    }

    public abstract class MakingProgress(string? titleLocKey, TokenLibObject? icon, IProgressProvider provider, TokenPriceCurrency? speedUpPrice)
        : AbstractProgressWindow(provider, titleLocKey)
    {
        public TokenLibObject? Icon { get; } = icon;

        public TokenPriceCurrency? SpeedUpPrice { get; } = speedUpPrice;

        public abstract CraftType Type { get; }

        /// <summary>Several objects can be at work when the game starts.</summary>
        public override bool AllowMultipleWindows => true;
    }

    /// <summary>Asks whether it shall be finished now, for crystals.</summary>
    public abstract class SpeedupQuestion(Action<bool>? onChoice, string text) : AbstractChoiceWithString(onChoice, text)
    {
        public override string WindowTitle => Localization.String("mobile.craftspeedup.title");
    }
}

namespace UI.Setup.Craft
{
    using Making;

    public sealed class CraftProgress(string? titleLocKey, TokenLibObject? icon, IProgressProvider provider, TokenPriceCurrency? speedUpPrice)
        : MakingProgress(titleLocKey, icon, provider, speedUpPrice)
    {
        public override CraftType Type => CraftType.CRAFT;

        public static CraftProgress Create(string? titleLocKey, TokenLibObject? icon, IProgressProvider provider, TokenPriceCurrency? speedUpPrice) =>
            new(titleLocKey, icon, provider, speedUpPrice);
    }

    public sealed class CraftSpeedupConfirm(Action<bool>? onChoice, string text) : SpeedupQuestion(onChoice, text)
    {
        public static CraftSpeedupConfirm Create(TokenPriceCurrency price, Action<bool>? onChoice) =>
            new(onChoice, RecipeTexts.GetSpeedupQuestion("mobile.craftspeedup", price));
    }
}

namespace UI.Setup.Repair
{
    using Making;

    public sealed class RepairProgress(string? titleLocKey, TokenLibObject? icon, IProgressProvider provider, TokenPriceCurrency? speedUpPrice)
        : MakingProgress(titleLocKey, icon, provider, speedUpPrice)
    {
        public override CraftType Type => CraftType.REPAIR;

        public static RepairProgress Create(string? titleLocKey, TokenLibObject? icon, IProgressProvider provider, TokenPriceCurrency? speedUpPrice) =>
            new(titleLocKey, icon, provider, speedUpPrice);
    }

    public sealed class RepairSpeedup(Action<bool>? onChoice, string text) : SpeedupQuestion(onChoice, text)
    {
        public static RepairSpeedup Create(TokenPriceCurrency price, Action<bool>? onChoice) =>
            new(onChoice, RecipeTexts.GetSpeedupQuestion("mobile.repairspeedup", price));
    }
}
