using Kernova.UI.Setup;

namespace UI.Setup.Info;

/// <summary>Explains where energy comes from and what it is for.</summary>
public sealed class EnergyGameLoopInfo(Action? onAccept) : AbstractWindow, IPopupableSetup
{
    public Action? OnAccept { get; } = onAccept;

    public bool IsPopup => true;

    public static EnergyGameLoopInfo Create(Action? onAccept) => new(onAccept);

    public void Bypass() => OnAccept?.Invoke();
}
