namespace Kernova.UI;

/// <summary>Keeps its object away on some systems.</summary>
public sealed class PlatformDependentVisibility : Component
{
    /// <summary>Names such as "Windows", "macOS", "Linux", "Android".</summary>
    [Authored] private List<string> _hideOn = [];

    protected override void OnEnabled()
    {
        if (_hideOn.Exists(OperatingSystem.IsOSPlatform))
            Owner.Active = false;
    }
}
