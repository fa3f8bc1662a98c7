namespace Engine;

/// <summary>Placement: y points up, z away from the viewer, angles are degrees and turn from x towards y.</summary>
public sealed partial class SceneObject
{
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _world = Matrix4x4.Identity;
    private bool _moved = true;

    /// <summary>The rectangle that places this object among the interface, if it has one.</summary>
    [AlwaysAlive]
    public Area? Area { get; internal set; }

    /// <summary>In files an object among the interface is placed against its anchors, every other one within its parent.</summary>
    [Authored("position")]
    private Vector3 AuthoredPosition
    {
        get => Area is null ? _localPosition : new Vector3(Area.AnchoredPosition, Area.Depth);
        set
        {
            if (Area is null)
                LocalPosition = value;
            else
                (Area.AnchoredPosition, Area.Depth) = (new Vector2(value.X, value.Y), value.Z);
        }
    }

    public Vector3 LocalPosition
    {
        get => Area is null ? _localPosition : Area.LocalPosition;
        set
        {
            if (Area is not null)
                Area.LocalPosition = value;
            else
                _localPosition = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            _localRotation = value;
            MarkMoved();
        }
    }

    /// <summary>Euler angles in degrees; they turn about z first, then x, then y.</summary>
    [Authored("rotation")]
    public Vector3 LocalAngles
    {
        get => Angles3D.From(_localRotation);
        set => LocalRotation = Angles3D.ToRotation(value);
    }

    /// <summary>The turn in the plane of the screen, in degrees.</summary>
    [Authored("angle")]
    public float LocalAngle
    {
        get => LocalAngles.Z;
        set => LocalRotation = Angles3D.AboutZ(value);
    }

    [Authored("scale")]
    public Vector3 LocalScale
    {
        get => Area is null ? _localScale : Area.ScaleOf(_localScale);
        set
        {
            _localScale = value;
            MarkMoved();
        }
    }

    public Vector3 Position
    {
        get => ToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.WorldToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? _localRotation : Parent.Rotation * _localRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    public Vector3 Angles
    {
        get => Angles3D.From(Rotation);
        set => Rotation = Angles3D.ToRotation(value);
    }

    /// <summary>The product of all scales above; exact as long as no turned parent is stretched.</summary>
    public Vector3 WorldScale
    {
        get => Parent is null ? LocalScale : Parent.WorldScale * LocalScale;
        set
        {
            var above = Parent?.WorldScale ?? Vector3.One;
            LocalScale = new Vector3(Divide(value.X, above.X), Divide(value.Y, above.Y), Divide(value.Z, above.Z));
        }
    }

    /// <summary>From the object's own space to the world; for row vectors.</summary>
    public ref readonly Matrix4x4 ToWorld
    {
        get
        {
            if (_moved)
            {
                _world = Place(Parent is null ? Matrix4x4.Identity : Parent.ToWorld);
                _moved = false;
            }
            return ref _world;
        }
    }

    private Matrix4x4 Place(in Matrix4x4 parent)
    {
        var scale = LocalScale;
        var place = new Vector4(LocalPosition, 1);
        // Most things stand upright: their axes are those of the parent, longer or shorter.
        if (_localRotation.IsIdentity)
            return new Matrix4x4 { X = parent.X * scale.X, Y = parent.Y * scale.Y, Z = parent.Z * scale.Z, W = Vector4.Transform(place, parent) };
        var local = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(_localRotation);
        local.W = place;
        return local * parent;
    }

    public Vector3 LocalToWorld(Vector3 point) => Vector3.Transform(point, ToWorld);

    /// <summary>The way back. An axis scaled to nothing answers 0, never NaN.</summary>
    public Vector3 WorldToLocal(Vector3 point)
    {
        if (Matrix4x4.Invert(ToWorld, out var inverse))
            return Vector3.Transform(point, inverse);
        var local = Vector3.Transform(Parent?.WorldToLocal(point) ?? point, Matrix4x4.CreateTranslation(-LocalPosition));
        local = Vector3.Transform(local, Quaternion.Inverse(_localRotation));
        return new Vector3(Divide(local.X, _localScale.X), Divide(local.Y, _localScale.Y), Divide(local.Z, _localScale.Z));
    }

    /// <summary>This object and all below it stand somewhere else now.</summary>
    internal void MarkMoved()
    {
        if (_moved)
            return;
        _moved = true;
        foreach (var child in _children)
            child.MarkMoved();
    }

    private static float Divide(float a, float b) => b == 0 ? 0 : a / b;
}
