namespace Kernova.UI;

/// <summary>Lays its rectangles out at once when it is switched on, so that whoever reads their sizes then has the right ones.</summary>
public sealed class UILayoutForceRebuilder : Component
{
    /// <summary>In this order.</summary>
    [Authored] private List<Area> _layoutRectTransforms = [];

    public void ForceRebuild() => RebuildLayouts(_layoutRectTransforms);

    public static void RebuildLayouts(List<Area> layoutRectTransforms)
    {
        foreach (var area in layoutRectTransforms)
            area.Alive()?.LayOut();
    }

    protected override void OnEnabled() => ForceRebuild();
}
