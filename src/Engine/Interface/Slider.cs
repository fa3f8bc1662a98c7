namespace Engine;

/// <summary>A value between two others, set by touching or dragging along the object. Also shows progress when not interactable.</summary>
public class Slider : Control, IDragPrepare, IDrag
{
    [Authored]
    public float Min { get => field; set => Change(ref field, value); }

    [Authored]
    public float Max { get => field; set => Change(ref field, value); } = 1;

    [Authored]
    public bool WholeNumbers { get => field; set => Change(ref field, value); }

    [Authored]
    public bool Vertical { get => field; set => Change(ref field, value); }

    [Authored]
    public float Value
    {
        get => Math.Clamp(WholeNumbers ? MathF.Round(field) : field, MathF.Min(Min, Max), MathF.Max(Min, Max));
        set
        {
            float last = Value;
            field = value;
            if (Value == last)
                return;
            Place();
            Changed.Invoke(Value);
        }
    }

    /// <summary>0 at the least value, 1 at the greatest.</summary>
    public float Part
    {
        get => Max == Min ? 0 : (Value - Min) / (Max - Min);
        set => Value = Min + (Max - Min) * Math.Clamp(value, 0, 1);
    }

    /// <summary>Grows with the value: an image with a fill amount shows so much of itself, everything else so much of its parent's length.</summary>
    [Authored]
    public Area? Fill { get; set; }

    /// <summary>Lies at the value along its parent.</summary>
    [Authored]
    public Area? Knob { get; set; }

    [Authored]
    public Listeners<float> Changed { get; } = new();

    private Axis Axis => Vertical ? Axis.Y : Axis.X;

    public override void OnTouchDown(TouchEvent touch)
    {
        base.OnTouchDown(touch);
        Follow(touch);
    }

    public void OnDragPrepare(TouchEvent touch) => touch.WaitsForDrag = false;

    public void OnDrag(TouchEvent touch) => Follow(touch);

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Place();
    }

    private void Follow(TouchEvent touch)
    {
        if (!IsInteractable)
            return;
        var track = Knob.Alive()?.Owner.Parent ?? Owner;
        var room = track.Area!.Rect;
        var point = touch.PositionOn(track) - room.Min;
        Part = Axis == Axis.X ? point.X / room.Width : point.Y / room.Height;
    }

    private void Place()
    {
        if (Knob.Alive() is { } knob)
            knob.Anchors = Along(knob.Anchors, Part, Part);
        if (Fill.Alive() is not { } fill)
            return;
        if (fill.Get<Image>() is { Sprite.Border.IsEmpty: true } image)
            image.FillAmount = Part;
        else
            fill.Anchors = Along(fill.Anchors, 0, Part);
    }

    private Anchors Along(Anchors anchors, float from, float to) => Axis == Axis.X
        ? new Anchors(anchors.Min with { X = from }, anchors.Max with { X = to })
        : new Anchors(anchors.Min with { Y = from }, anchors.Max with { Y = to });

    private void Change<T>(ref T field, T value)
    {
        float last = Value;
        field = value;
        Place();
        if (IsRunning && Value != last)
            Changed.Invoke(Value);
    }
}
