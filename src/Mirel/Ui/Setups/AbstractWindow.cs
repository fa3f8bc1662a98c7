/*
 * Sets out what each kind of window can be asked for: texts, button labels, callbacks and, for
 * errors, how it behaves around a loading. A concrete setup derives from the nearest base, hands
 * its callbacks up through the constructors and overrides the texts that differ. Messages carry
 * one accept action; choices carry a bool answer and a separate action for closing without one.
 * Nothing here runs the callbacks, they are only held for whoever shows the window.
 */
using Kernova.UI.Setup;

namespace UI.Setup;

/// <summary>Base of all windows. Texts are looked up when the window reads them, so the next one opened has the new language.</summary>
public abstract class AbstractWindow : AbstractSetup
{
    public virtual string WindowTitle => "";
}

public abstract class AbstractMessage(Action? onAccept) : AbstractWindow
{
    public Action? OnAccept { get; } = onAccept;

    public virtual string AcceptButtonTitle => Localization.String("mobile.ok");
}

public abstract class AbstractTextMessage(Action? onAccept) : AbstractMessage(onAccept)
{
    public abstract string WindowText { get; }
}

/// <summary>Errors show at once, and stay over a loading.</summary>
public abstract class AbstractError(Action? onAccept) : AbstractTextMessage(onAccept)
{
    public override string WindowTitle => Localization.String("custom.4");

    public override bool CreateWhileLoading => true;

    public override bool CloseOnLoading => false;
}

public abstract class AbstractErrorWithDescription(Action? onAccept, string? description) : AbstractError(onAccept)
{
    public string? Description { get; } = description;

    public abstract string Error { get; }

    /// <summary>
    /// A null or empty description leaves the error alone, without a blank second line. "E" with
    /// "d" gives E, a line break, then d.
    /// </summary>
    public override string WindowText => string.IsNullOrEmpty(Description) ? Error : $"{Error}\n{Description}";
}

public abstract class CustomLocalizedMessage(Action? onAccept) : AbstractTextMessage(onAccept)
{
    public override string WindowTitle => Find(TitleKey);

    public override string WindowText => Find(TextKey);

    /// <summary>
    /// Init-only, so a derived class sets the keys in the object initializer of its factory, and
    /// the texts are looked up from them later.
    /// </summary>
    protected string? TitleKey { get; init; }

    protected string? TextKey { get; init; }

    /// <summary>
    /// A missing key means no text: null or empty skips the lookup and gives an empty string.
    /// </summary>
    private static string Find(string? key) => string.IsNullOrEmpty(key) ? "" : Localization.String(key);
}

public abstract class AbstractChoice(Action<bool>? onChoiceMade, Action? onClosedByCrossOrBackButton = null) : AbstractWindow
{
    public Action<bool>? OnChoiceMade { get; } = onChoiceMade;

    /// <summary>The player gave no answer.</summary>
    public Action? OnClosedByCrossOrBackButton { get; } = onClosedByCrossOrBackButton;

    public virtual string OkButtonTitle => Localization.String("mobile.ok");

    public virtual string CancelButtonTitle => Localization.String("custom.39");
}

public abstract class AbstractTextChoice(Action<bool>? onChoiceMade, Action? onClosedByCrossOrBackButton = null)
    : AbstractChoice(onChoiceMade, onClosedByCrossOrBackButton)
{
    public abstract string WindowText { get; }
}

public abstract class AbstractChoiceWithString(Action<bool>? onChoice, string windowText) : AbstractTextChoice(onChoice)
{
    /// <summary>
    /// Taken ready-made in the constructor and kept, so unlike the looked-up texts it does not
    /// follow a later change of language.
    /// </summary>
    public override string WindowText { get; } = windowText;
}

/// <summary>A question whose yes has to be paid for.</summary>
public abstract class AbstractChoiceWithPrice(
    Action<bool>? onChoice, string message, TokenPriceCurrency price, Action? onClosedByCrossOrBackButton = null)
    : AbstractChoice(onChoice, onClosedByCrossOrBackButton)
{
    public TokenPriceCurrency Price { get; } = price;

    public string Message { get; } = message;
}

public abstract class AbstractItemList(List<TokenReward> items, Action? onSubmit) : AbstractWindow
{
    public List<TokenReward> Items { get; private set; } = items;

    public Action? OnSubmit { get; } = onSubmit;

    public virtual string YesButtonTitle => "";

    public virtual string NoButtonTitle => "";

    public virtual string OkButtonTitle => "";

    public abstract string AlertTitle { get; }

    public abstract string Description { get; }

    public abstract int Background { get; }

    /// <summary>
    /// Replaces the whole list and keeps the caller's own instance, so later changes to that list
    /// show here too.
    /// </summary>
    public void Init(List<TokenReward> items) => Items = items;
}
