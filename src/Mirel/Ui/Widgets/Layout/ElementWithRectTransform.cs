/*
 * Passes on the size changes of its object's area through OnSizeChanged, but only while it is
 * enabled.
 */
namespace Kernova.UI;

/// <summary>Tells when its object gets another size.</summary>
[Requires(typeof(Area))]
public class ElementWithRectTransform : Component
{
    public Action? OnSizeChanged { get; set; }

    /// <summary>Null until it starts.</summary>
    [AlwaysAlive]
    public Area? RectTransform { get; private set; }

    /// <summary>Within the parent.</summary>
    public Vector2 Position => RectTransform?.LocalPosition.AsVector2() ?? default;

    /// <summary>
    /// Zero until OnStart has set RectTransform.
    /// </summary>
    public Vector2 Size => RectTransform?.SizeDelta ?? default;

    protected override void OnStart() => RectTransform = Owner.Area;

    /// <summary>
    /// Goes through Owner.Area, since RectTransform is filled only by OnStart; OnDisabled must undo
    /// it, or Tell would run twice after the next enabling.
    /// </summary>
    protected override void OnEnabled() => Owner.Area!.SizeChanged += Tell;

    protected override void OnDisabled() => Owner.Area!.SizeChanged -= Tell;

    private void Tell() => OnSizeChanged?.Invoke();
}
