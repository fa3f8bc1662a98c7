using Kernova.UI.Setup;
using Mirel.Economy;

namespace UI.Setup.MainUI;

/// <summary>Plays the next level.</summary>
public sealed class StartMatch3ButtonSetup : AbstractMainButtonElement, IFallbackWindow
{
    public static StartMatch3ButtonSetup Create() => new();
}
