namespace Kernova.UI.Setup;

/// <summary>
/// Says which window, panel or button is wanted, and with which data. The full name of its type is the key by which the
/// template is found, so renaming or moving one changes what files mean.
/// </summary>
[LogSegment(LogSegment.ui)]
public abstract class AbstractSetup : ToStringWithFlags
{
    /// <summary>Each show makes a new element in place of showing the one there is.</summary>
    public virtual bool AllowMultipleWindows => false;

    /// <summary>It need not wait for the end of a loading.</summary>
    public virtual bool CreateWhileLoading => false;

    /// <summary>It closes when a scene starts to load.</summary>
    public virtual bool CloseOnLoading => true;

    protected override EToString DefaultToStringFlags => base.DefaultToStringFlags | EToString.IncludeType;

    /// <summary>"Choice.ConfirmExit" for UI.Setup.Choice.ConfirmExit.</summary>
    public static string KeyName(Type type) => RemoveIfStartsWith(RemoveIfStartsWith(type.FullName!, "Kernova."), "UI.Setup.");

    public string KeyName() => KeyName(GetType());

    /// <summary>Its window must be there even when the packages of the interface are not.</summary>
    public static bool IsFallback(Type type) => type.IsAssignableTo(typeof(IFallbackWindow));

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags | EToString.IncludeType);

    private static string RemoveIfStartsWith(string name, string prefix) =>
        name.StartsWith(prefix, StringComparison.Ordinal) ? name[prefix.Length..] : name;
}

/// <summary>Marks setups whose windows belong to the fallback set.</summary>
public interface IFallbackWindow;

/// <summary>Knows what to do in place of opening while the game skips content.</summary>
public interface ISkippable
{
    void Skip();
}

/// <summary>A window that comes up by itself. Developers can have it bypassed.</summary>
public interface IPopupableSetup
{
    bool IsPopup { get; }

    void Bypass();
}
