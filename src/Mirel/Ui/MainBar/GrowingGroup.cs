namespace Kernova.UI;

/// <summary>Lets a group of buttons grow out of its corner on high screens, as windows do.</summary>
public sealed class GrowingGroup : Component
{
    /// <summary>Groups that face each other still have room.</summary>
    private const float Most = 1.25f;

    public static float Growth => Math.Min(WindowGrowth.Wish, Most);

    protected override void OnEnabled()
    {
        Screen.Changed += Fit;
        Fit();
    }

    protected override void OnDisabled() => Screen.Changed -= Fit;

    private void Fit() => Owner.LocalScale = new Vector3(Growth);
}
