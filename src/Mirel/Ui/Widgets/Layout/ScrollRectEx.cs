/*
 * Raises OnDragReleased when a drag ends, or when the view is disabled during one.
 */
namespace UI.Custom;

/// <summary>Tells when it is let go.</summary>
public sealed class ScrollRectEx : ScrollView
{
    public Action? OnDragReleased { get; set; }

    public override void OnDragEnd(TouchEvent touch)
    {
        // Remembered first, because the base call can change IsDragging.
        bool wasDragging = IsDragging;
        base.OnDragEnd(touch);
        if (wasDragging && !IsDragging)
            OnDragReleased?.Invoke();
    }

    protected override void OnDisabled()
    {
        bool wasDragging = IsDragging;
        base.OnDisabled();
        if (wasDragging)
            OnDragReleased?.Invoke();
    }
}
