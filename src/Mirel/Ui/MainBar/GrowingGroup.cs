namespace Kernova.UI;

/// <summary>Lets a group of buttons grow out of its corner on high screens, as windows do, and shrink where it has too many.</summary>
public sealed class GrowingGroup : Component
{
    private const float Most = 1.25f;

    /// <summary>Between two rows at one edge of the screen, and beside them.</summary>
    private const float Gaps = 26;

    /// <summary>How long a column may become on a screen of the usual height; 0 for any length.</summary>
    [Authored] private float _room;

    /// <summary>The row at the other end of the same edge.</summary>
    [Authored] private LineGroup? _facing;

    public static float Growth => Math.Min(WindowGrowth.Wish, Most);

    /// <summary>The part of the screen that the bar can use.</summary>
    private Vector2 Around => Owner.Parent!.Area!.Size;

    protected override void OnEnabled()
    {
        Screen.Changed += Fit;
        Fit();
    }

    protected override void OnDisabled() => Screen.Changed -= Fit;

    /// <summary>Buttons come and go.</summary>
    protected override void OnLateFrame() => Fit();

    private void Fit()
    {
        float growth = Growth;
        if (_room > 0)
            growth = Math.Min(growth, (Around.Y - InterfaceCamera.Reference.Y + _room) / Measure(Axis.Y));
        if (_facing.Alive() is { } other)
            growth = Math.Min(growth, (Around.X - Gaps) / (Measure(Axis.X) + other.Measure(Axis.X).Preferred));
        if (Owner.LocalScale.X != growth)
            Owner.LocalScale = new Vector3(growth);
    }

    private float Measure(Axis axis) => Owner.Get<LineGroup>()!.Measure(axis).Preferred;
}
