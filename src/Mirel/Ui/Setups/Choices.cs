/*
 * Asks yes-or-no questions about leaving the game, buying something and updating. Each is made
 * through a static Create, which passes the callback for the answer up to AbstractTextChoice. None
 * passes an action for closing without an answer, so OnClosedByCrossOrBackButton is null for all
 * three. Titles and labels that a class doesn't override come from AbstractChoice and
 * AbstractWindow.
 */
using Kernova.UI.Setup;

namespace UI.Setup.Choice;

public sealed class ConfirmExit(Action<bool>? onChoice) : AbstractTextChoice(onChoice), IFallbackWindow
{
    public override string WindowText => Localization.String("mobile.app.exit.alert");

    public static ConfirmExit Create(Action<bool>? onChoice) => new(onChoice);
}

public sealed class ConfirmPurchase(Action<bool>? onChoiceMade) : AbstractTextChoice(onChoiceMade)
{
    public override string WindowTitle => Localization.String("buy");

    public override string WindowText => Localization.String("mobile.reallywanttobuyitem");

    /// <summary>What would be bought; empty where the window can't show it.</summary>
    public string Item { get; private init; } = "";

    public int Count { get; private init; }

    /// <summary>In crystals.</summary>
    public int Price { get; private init; }

    /// <summary>
    /// Leaves Item empty and Count and Price at 0: the plain question, with no details.
    /// </summary>
    public static ConfirmPurchase Create(Action<bool>? onChoiceMade) => new(onChoiceMade);

    public static ConfirmPurchase Create(string item, int count, int price, Action<bool>? onChoiceMade) =>
        new(onChoiceMade) { Item = item, Count = count, Price = price };
}

/// <summary>There is a newer version. This one still works.</summary>
public sealed class ConfirmUpdate(Action<bool>? onChoiceMade) : AbstractTextChoice(onChoiceMade)
{
    /// <summary>
    /// AbstractChoice leaves this alone, unlike AbstractError, so the question has to ask for it
    /// itself.
    /// </summary>
    public override bool CreateWhileLoading => true;

    public override string WindowTitle => Localization.String("mobile.force_update.title");

    public override string WindowText => Localization.String("mobile.force_update.description.soft");

    public override string OkButtonTitle => Localization.String("mobile.force_update.button.update");

    public override string CancelButtonTitle => Localization.String("mobile.force_update.button.later");

    public static ConfirmUpdate Create(Action<bool>? onChoiceMade) => new(onChoiceMade);
}
