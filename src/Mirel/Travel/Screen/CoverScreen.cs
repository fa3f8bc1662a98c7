namespace Mirel.Travel;

/// <summary>Keeps a picture just large enough to cover the whole screen, whatever its shape.</summary>
[Requires(typeof(Area))]
public sealed class CoverScreen : Component
{
    protected override void OnEnabled()
    {
        Screen.Changed += Fit;
        Fit();
    }

    protected override void OnDisabled() => Screen.Changed -= Fit;

    private void Fit()
    {
        var factor = InterfaceCamera.ScreenSize / Owner.Area!.Size;
        Owner.LocalScale = new Vector3(MathF.Max(factor.X, factor.Y));
    }
}
