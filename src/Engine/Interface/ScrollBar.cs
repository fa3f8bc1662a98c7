/*
 * Turns a scroll position into the anchors of a thumb, and a touch on the bar back into a scroll
 * position. The scroll view calls Show, which remembers the view and the thumb's share of the bar;
 * Follow needs both and does nothing before that.
 */
namespace Engine;

/// <summary>Shows which part of a scroll view is visible; its thumb can be dragged. Hidden while there is nothing to scroll.</summary>
[Requires(typeof(Area))]
public sealed class ScrollBar : Component, ITouchDown, IDragPrepare, IDrag
{
    private const float ShortestThumb = 0.1f;

    [AlwaysAlive]
    private ScrollView? _view;
    private (float, float, float) _shown;
    private float _part;

    /// <summary>Placed along this object by its anchors.</summary>
    [Authored]
    public Area Thumb { get; set; }

    [Authored]
    public bool Vertical { get; set; } = true;

    public void OnTouchDown(TouchEvent touch) => Follow(touch);

    public void OnDragPrepare(TouchEvent touch) => touch.WaitsForDrag = false;

    public void OnDrag(TouchEvent touch) => Follow(touch);

    internal void Show(ScrollView view, float position, float size, float whole)
    {
        _view = view;
        if (_shown == (position, size, whole))
            return;
        _shown = (position, size, whole);
        bool isNeeded = whole > size + 0.5f;
        Owner.Active = isNeeded;
        if (!isNeeded)
            return;
        _part = MathF.Max(ShortestThumb, size / whole);
        // The thumb travels only over the room it leaves free: position 300, size 200 and whole
        // 800 give a part of 0.25 and a start of 0.5 * 0.75 = 0.375.
        float start = Math.Clamp(position / (whole - size), 0, 1) * (1 - _part);
        Thumb.Anchors = Vertical
            ? new Anchors(Thumb.Anchors.Min with { Y = 1 - start - _part }, Thumb.Anchors.Max with { Y = 1 - start })
            : new Anchors(Thumb.Anchors.Min with { X = start }, Thumb.Anchors.Max with { X = start + _part });
    }

    private void Follow(TouchEvent touch)
    {
        if (_view.Alive() is not { } view || _part >= 1)
            return;
        var room = Owner.Area!.Rect;
        var point = (touch.PositionOn(Owner) - room.Min) / room.Size;
        // Reverses the sum in Show, with the middle of the thumb under the finger; the check above
        // keeps 1 - _part from being zero.
        float part = Math.Clamp(((Vertical ? 1 - point.Y : point.X) - _part / 2) / (1 - _part), 0, 1);
        view.Stop();
        view.NormalizedPosition = Vertical ? view.NormalizedPosition with { Y = part } : view.NormalizedPosition with { X = part };
    }
}
