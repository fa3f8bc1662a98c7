/*
 * Passes touches on to two optional callbacks.
 */
namespace Kernova.UI;

/// <summary>Takes touches and is never seen.</summary>
[Requires(typeof(Area))]
public sealed class InvisibleSensor : Graphic, ITouchDown, ITouchClick
{
    public Action? OnClick { get; set; }

    public Action? OnDown { get; set; }

    public void OnTouchDown(TouchEvent touch) => OnDown?.Invoke();

    public void OnTouchClick(TouchEvent touch) => OnClick?.Invoke();

    /// <summary>
    /// Adds nothing to the mesh, so there is nothing to draw.
    /// </summary>
    protected override void Build(Mesh mesh) { }
}
