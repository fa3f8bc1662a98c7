namespace Engine;

/// <summary>Keeps its object's camera to the units of the interface: one unit of the world is one unit of a canvas.</summary>
[Requires(typeof(Camera))]
public sealed class InterfaceCamera : Component
{
    /// <summary>Canvases are made for this size; wider or higher screens show more around it.</summary>
    public static readonly Vector2 Reference = new(960, 640);

    /// <summary>Size of the whole screen in units.</summary>
    public static Vector2 ScreenSize => Screen.Size / PixelsPerUnit(Reference);

    public static float PixelsPerUnit(Vector2 reference) => MathF.Min(Screen.Width / reference.X, Screen.Height / reference.Y);

    protected internal override void OnEnabled()
    {
        Screen.Changed += Fit;
        Fit();
    }

    protected internal override void OnDisabled() => Screen.Changed -= Fit;

    private void Fit() => Get<Camera>()!.HalfHeight = ScreenSize.Y / 2;
}
