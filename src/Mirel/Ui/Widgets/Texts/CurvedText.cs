using System.Numerics;
using Engine;

namespace UI.Custom;

/// <summary>A line of text on the top of a circle.</summary>
public sealed class CurvedText : Text
{
    private const float Least = 0.001f;

    /// <summary>Of the circle, in <see cref="ScaleFactor"/>s.</summary>
    [Authored]
    public float Radius { get => field; set => Change(ref field, value); } = 0.5f;

    [Authored]
    public float ScaleFactor { get => field; set => Change(ref field, value); } = 100;

    protected override void Build(Mesh mesh)
    {
        base.Build(mesh);
        float radius = (Radius == 0 ? Least : Radius) * MathF.Max(ScaleFactor, Least);
        foreach (ref var vertex in mesh.Vertices)
        {
            var (sin, cos) = MathF.SinCos(vertex.Position.X / radius);
            vertex.Position = new Vector3(sin * (radius + vertex.Position.Y), cos * (radius + vertex.Position.Y) - radius, 0);
        }
        mesh.MarkChanged();
    }

    private void Change(ref float field, float value)
    {
        field = value;
        MarkChanged();
    }
}

/// <summary>Tells when its letters have been set anew, and where they stand.</summary>
public sealed class EnhancedText : Text
{
    public event Action? OnTextGenerated;

    /// <summary>The middle of a letter, in the object's own space; zero for the first one, the last one and those that don't exist.</summary>
    public Vector3 CharPosition(int index)
    {
        if (index <= 0 || index >= Layout.Characters.Length - 1)
            return default;
        var middle = Vector3.Zero;
        foreach (ref readonly var corner in CornersOf(index))
            middle += corner.Position / 4;
        return middle;
    }

    protected override void Build(Mesh mesh)
    {
        base.Build(mesh);
        OnTextGenerated?.Invoke();
    }
}
