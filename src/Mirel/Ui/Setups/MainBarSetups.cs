using Kernova.UI.Setup;

namespace UI.Setup.MainUI;

/// <summary>The main bar itself. The misspelt name is that of its files.</summary>
public sealed class UIContainter : AbstractSetup, IFallbackWindow
{
    public override bool CreateWhileLoading => true;

    public static UIContainter Create() => new();
}

/// <summary>A button of the main bar.</summary>
public abstract class AbstractMainButtonElement : AbstractSetup
{
    /// <summary>Hiding destroys the button in place of closing it. A reusable button must not ask for this: it would stay on screen.</summary>
    public virtual bool IsRemoveOnHide => false;
}

public sealed class SettingsButton : AbstractMainButtonElement, IFallbackWindow
{
    public static SettingsButton Create() => new();
}
