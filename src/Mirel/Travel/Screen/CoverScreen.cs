namespace Mirel.Travel;

/// <summary>Keeps a picture just large enough to cover the whole screen, whatever its shape.</summary>
[Requires(typeof(Area))]
public sealed class CoverScreen : Component
{
    /// <summary>The part of its width that every screen shows; high ones leave room above and below for that. 0 for any.</summary>
    [Authored] private float _seen;

    protected override void OnEnabled()
    {
        Screen.Changed += Fit;
        Fit();
    }

    protected override void OnDisabled() => Screen.Changed -= Fit;

    private void Fit()
    {
        var factor = InterfaceCamera.ScreenSize / Owner.Area!.Size;
        float scale = MathF.Max(factor.X, factor.Y);
        Owner.LocalScale = new Vector3(_seen > 0 ? MathF.Min(scale, factor.X / _seen) : scale);
    }
}
