namespace Engine;

/// <summary>A band along the way that its object has come.</summary>
public sealed class TrailRenderer : Graphic
{
    private static readonly Matrix4x4 World = Matrix4x4.Identity;

    private readonly List<(Vector3 Place, double Time)> _points = [];
    private RibbonPoint[] _ribbon = [];
    private FrameClock _clock;
    private double _now;

    /// <summary>Seconds until a point of the way has vanished.</summary>
    [Authored]
    public float Time { get; set; } = 0.5f;

    [Authored]
    public float Width { get; set; } = 10;

    /// <summary>Factor of the width, from the object (0) to the end (1).</summary>
    [Authored]
    public Curve? WidthCurve { get; set; }

    /// <summary>From the object (0) to the end (1).</summary>
    [Authored]
    public Gradient Gradient { get; set; } = Gradient.FadeOut;

    /// <summary>Shorter steps add no point.</summary>
    [Authored]
    public float MinimumStep { get; set; } = 1;

    /// <summary>What there is goes on vanishing while this is off.</summary>
    [Authored]
    public bool Emits { get; set; } = true;

    [Authored]
    public Sprite? Sprite { get; set; }

    [Authored]
    public Clock Clock { get; set; }

    protected internal override ref readonly Matrix4x4 Space => ref World;

    /// <summary>After a jump: no streak from the old place.</summary>
    public void Clear()
    {
        _points.Clear();
        MarkChanged();
    }

    protected internal override void OnEnabled() => Clear();

    protected internal override void OnLateFrame()
    {
        _now += _clock.Delta(this, Clock);
        int gone = 0;
        while (gone < _points.Count && _now - _points[gone].Time > Time)
            gone++;
        _points.RemoveRange(0, gone);
        var place = Owner.Position;
        if (Emits && (_points.Count == 0 || Vector3.DistanceSquared(_points[^1].Place, place) >= MinimumStep * MinimumStep))
            _points.Add((place, _now));
        MarkChanged();
    }

    protected override void Build(Mesh mesh)
    {
        int count = _points.Count;
        if (count == 0)
            return;
        // The band always reaches to the object itself.
        if (_ribbon.Length < count + 1)
            _ribbon = new RibbonPoint[(count + 1) * 2];
        int used = 0;
        if (Emits && _points[^1].Place != Owner.Position)
            _ribbon[used++] = Point(Owner.Position, 0);
        for (int i = count - 1; i >= 0; i--)
            _ribbon[used++] = Point(_points[i].Place, (float)(_now - _points[i].Time) / Math.Max(Time, 1e-4f));
        Ribbon.Add(mesh, _ribbon.AsSpan(0, used), Sprite ?? Sprite.White);
    }

    private RibbonPoint Point(Vector3 place, float age) => new(place, Width * (WidthCurve?.At(age) ?? 1), Gradient.At(age));
}
