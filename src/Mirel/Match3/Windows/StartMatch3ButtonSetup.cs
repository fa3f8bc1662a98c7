using Kernova.UI.Setup;
namespace UI.Setup.MainUI;

/// <summary>Plays the next level.</summary>
public sealed class StartMatch3ButtonSetup : AbstractMainButtonElement, IFallbackWindow
{
    public static StartMatch3ButtonSetup Create() => new();
}
