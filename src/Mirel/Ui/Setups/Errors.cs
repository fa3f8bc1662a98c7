/*
 * Describes the windows for what can go wrong: connection, memory and disk space, money, the save,
 * a level's file. All but ObjectClickErrorMessage and NoInternet derive from AbstractError, which
 * gives them a general title and lets them open during a loading and outlast it. Those with a
 * detail to show go through AbstractErrorWithDescription, which puts it on a line below the error.
 * Callers use the static Create methods, which turn exceptions, responses or messages into the
 * strings and keys that the constructors and initializers take.
 */
using Kernova.Connection.Http;
using Kernova.UI.Setup;

namespace UI.Setup.Error;

public sealed class ConnectionError(Action? onAccept, string? description) : AbstractErrorWithDescription(onAccept, description)
{
    public override string Error => Localization.String("mobile.error.errorconnection");

    /// <summary>
    /// Only the exception's message goes along, as the second line of the text. Without an
    /// exception the description is null and just the error shows.
    /// </summary>
    public static ConnectionError Create(Action? onAccept, Exception? exception = null) => new(onAccept, exception?.Message);
}

/// <summary>The player lacks what the use of an object takes.</summary>
public sealed class ObjectClickErrorMessage(Action? onAccept) : CustomLocalizedMessage(onAccept)
{
    /// <summary>
    /// A null error gives null keys, which CustomLocalizedMessage turns into an empty title and
    /// text. The base is not AbstractError, so nothing here changes how the window behaves around a
    /// loading.
    /// </summary>
    public static ObjectClickErrorMessage Create(TokenStateMessageBase? error, Action? onAccept) =>
        new(onAccept) { TitleKey = error?.Title, TextKey = error?.TextKey };
}

public sealed class ConnectionTimeout(Action? onAccept) : AbstractError(onAccept)
{
    public override string WindowText => Localization.String("mobile.error.timeoutconnection");

    public static ConnectionTimeout Create(Action? onAccept) => new(onAccept);
}

public sealed class DownloadFailed(Action? onAccept) : AbstractError(onAccept)
{
    public override string WindowTitle => Localization.String("mobile.download.erroroccured.title");

    public override string WindowText => Localization.String("mobile.download.erroroccured.text");

    /// <summary>
    /// Replaces the usual OK label, because accepting stands for another attempt; the attempt
    /// itself is up to onAccept.
    /// </summary>
    public override string AcceptButtonTitle => Localization.String("mobile.retry");

    public static DownloadFailed Create(Action? onAccept) => new(onAccept);
}

public sealed class LowRamAlert(Action? onAccept) : AbstractError(onAccept)
{
    public override string WindowText => Localization.String("mobile.window.low.requirements.ram.alert");

    public static LowRamAlert Create(Action? onAccept) => new(onAccept);
}

public sealed class NoInternet(Action? onClose, string messageKey, string titleKey) : AbstractWindow, IFallbackWindow
{
    public string TitleKey { get; } = titleKey;

    /// <summary>
    /// Handed on as a key: this class looks up only the title, so whoever shows the window has to
    /// look up the message.
    /// </summary>
    public string MessageKey { get; } = messageKey;

    public Action? OnCloseAction { get; } = onClose;

    public override string WindowTitle => Localization.String(TitleKey);

    /// <summary>
    /// NoInternet derives straight from AbstractWindow, so it repeats both loading rules of
    /// AbstractError. Without them it would fall back to the behaviour of the base.
    /// </summary>
    public override bool CreateWhileLoading => true;

    public override bool CloseOnLoading => false;

    public static NoInternet Create(Action? onClose, string messageKey, string titleKey) => new(onClose, messageKey, titleKey);
}

public sealed class NotEnoughCoins(Action? onAccept) : AbstractError(onAccept)
{
    public override string WindowTitle => Localization.String("mobile.notenoughcoins");

    public override string WindowText => Localization.String("mobile.notenoughcoinstocompleteaction");

    public static NotEnoughCoins Create(Action? onAccept) => new(onAccept);
}

public sealed class NotEnoughCrystals(Action? onAccept) : AbstractError(onAccept)
{
    public override string WindowTitle => Localization.String("mobile.notenoughcrystals");

    public override string WindowText => Localization.String("mobile.notenoughcrystalstocompleteaction");

    public static NotEnoughCrystals Create(Action? onAccept) => new(onAccept);
}

public sealed class NotEnoughCrystalsToBuy(Action? onAccept) : AbstractError(onAccept)
{
    public override string WindowTitle => Localization.String("mobile.buyforcrystals");

    /// <summary>
    /// The same text as in NotEnoughCrystals; the title is what tells the two windows apart.
    /// </summary>
    public override string WindowText => Localization.String("mobile.notenoughcrystalstocompleteaction");

    public static NotEnoughCrystalsToBuy Create(Action? onAccept) => new(onAccept);
}

public sealed class NotEnoughDiskSpace(Action? onAccept) : AbstractError(onAccept), IFallbackWindow
{
    /// <summary>
    /// Replaces the general title of AbstractError with none, so only the text is left.
    /// </summary>
    public override string WindowTitle => "";

    public override string WindowText => Localization.String("mobile.window.free.disc.space.alert");

    public static NotEnoughDiskSpace Create(Action? onAccept) => new(onAccept);
}

/// <summary>Nothing of the save can be read, and no copy either: a new game begins.</summary>
/// <param name="path">Where the player can put a copy of his own.</param>
public sealed class SaveDamaged(Action? onAccept, string path) : AbstractErrorWithDescription(onAccept, path), IFallbackWindow
{
    public override string WindowTitle => Localization.String("mobile.onload.failed.title");

    /// <summary>
    /// Becomes the first line of WindowText. The path goes to the base as the description and
    /// stands below it.
    /// </summary>
    public override string Error => Localization.String("mobile.save.damaged");

    public static SaveDamaged Create(string path, Action? onAccept) => new(onAccept, path);
}

/// <summary>There is a save, but it cannot be opened. The answer tries again.</summary>
public sealed class SaveNotOpened(Action? onAccept) : AbstractError(onAccept), IFallbackWindow
{
    public override string WindowTitle => Localization.String("mobile.onload.failed.title");

    public override string WindowText => Localization.String("mobile.save.not_opened");

    public override string AcceptButtonTitle => Localization.String("mobile.retry");

    public static SaveNotOpened Create(Action? onAccept) => new(onAccept);
}

/// <summary>There is no browser to show a page: the player learns where it is.</summary>
public sealed class PageNotOpened(string address) : AbstractErrorWithDescription(null, address), IFallbackWindow
{
    public override string Error => Localization.String("mobile.page.not_opened");

    /// <summary>
    /// No callback can be given here: the base gets null for it, and the address becomes the second
    /// line of the text.
    /// </summary>
    public static PageNotOpened Create(string address) => new(address);
}

/// <summary>What the player does now is not kept.</summary>
public sealed class SaveNotWritten(Action? onAccept) : AbstractError(onAccept), IFallbackWindow
{
    public override string WindowTitle => Localization.String("mobile.onload.failed.title");

    public override string WindowText => Localization.String("mobile.save.not_written");

    public static SaveNotWritten Create(Action? onAccept) => new(onAccept);
}

/// <summary>A level's file is damaged.</summary>
public sealed class LevelBroken(Action? onAccept) : AbstractError(onAccept)
{
    /// <summary>
    /// The title stays the general one of AbstractError.
    /// </summary>
    public override string WindowText => Localization.String("match3.level.broken");

    public static LevelBroken Create(Action? onAccept) => new(onAccept);
}

public sealed class SlowConnection(Action? onAccept) : AbstractError(onAccept)
{
    public override string WindowTitle => Localization.String("mobile.error.slowconnection.title");

    public override string WindowText => Localization.String("mobile.error.slowconnection");

    public static SlowConnection Create(Action? onAccept) => new(onAccept);
}

public sealed class WrongServerResponse(Action? onAccept, string? description) : AbstractErrorWithDescription(onAccept, description)
{
    public override string Error => Localization.String("mobile.error.wrongresponse");

    /// <summary>
    /// The description depends on what came back. No response gives null, and so no second line. A
    /// status that prints as 500 with the message "busy" gives "500 - busy", and with a null
    /// ErrorMessage just "500". An empty message is not null, so it takes the branch with the dash.
    /// </summary>
    public static WrongServerResponse Create(Action? onAccept, IResponse? response) => new(onAccept, response switch
    {
        null => null,
        { ErrorMessage: { } message } => $"{response.StatusCode} - {message}",
        _ => $"{response.StatusCode}",
    });
}
