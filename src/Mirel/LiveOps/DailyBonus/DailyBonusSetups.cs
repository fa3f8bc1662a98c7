namespace UI.Setup.MainUI
{
    public sealed class DailyBonusForRetentionButton : AbstractMainButtonElement
    {
        public static DailyBonusForRetentionButton Create() => new();
    }
}

namespace UI.Setup.DailyBonusForRetention
{
    /// <summary>The row of gifts for coming back every day.</summary>
    public sealed class DailyBonus : AbstractWindow, Kernova.UI.Setup.IPopupableSetup
    {
        public override string WindowTitle => Localization.String("mobile.dailybonus.header");

        public override bool CloseOnLoading => false;

        public bool IsPopup => true;

        public static DailyBonus Create() => new();

        public void Bypass() { }
    }
}
