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
