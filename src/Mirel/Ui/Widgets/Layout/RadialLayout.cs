namespace UI.Custom;

/// <summary>Children stand on a circle, clockwise.</summary>
public sealed class RadialLayout : LayoutGroup
{
    [Authored] private float _radius = 100;

    /// <summary>Degrees from child to child around the centre angle.</summary>
    [Authored] private float _intervalAngle = 30;
    [Authored] private float _centerAngle;

    /// <summary>Without a centre angle the children share the way between these two, from the start angle on.</summary>
    [Authored] private float _minAngle;
    [Authored] private float _maxAngle = 360;
    [Authored] private float _startAngle;
    [Authored] private bool _rotateElements;
    [Authored] private bool _useCenterAngle = true;

    protected override Lengths MeasureChildren(Axis axis) => Lengths.None;

    protected override void Arrange(Axis axis)
    {
        int count = Children.Length;
        float step = _useCenterAngle ? _intervalAngle : (_maxAngle - _minAngle) / Math.Max(1, count - 1);
        float angle = _useCenterAngle ? step * (count - 1) / 2 - _centerAngle : -_startAngle;
        foreach (var child in Children)
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            float length = Along(child.Size, axis);
            child.Place(axis, LengthOf(axis) / 2 + (axis == Axis.X ? cos : -sin) * _radius - length / 2, length);
            if (_rotateElements)
                child.Owner.LocalAngle = angle - 90;
            angle -= step;
        }
    }
}
