namespace UI.Setup.Choice;

public sealed class ConfirmExit(Action<bool>? onChoice) : AbstractTextChoice(onChoice)
{
    public override string WindowText => Localization.String("mobile.app.exit.alert");

    public static ConfirmExit Create(Action<bool>? onChoice) => new(onChoice);
}

public sealed class ConfirmPurchase(Action<bool>? onChoiceMade) : AbstractTextChoice(onChoiceMade)
{
    public override string WindowTitle => Localization.String("buy");

    public override string WindowText => Localization.String("mobile.reallywanttobuyitem");

    public static ConfirmPurchase Create(Action<bool>? onChoiceMade) => new(onChoiceMade);
}
