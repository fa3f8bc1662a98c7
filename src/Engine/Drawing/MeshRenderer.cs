namespace Engine;

/// <summary>A mesh made at run time or read from a model.</summary>
public sealed class MeshRenderer : Graphic
{
    /// <summary>May be shared between renderers. Set it again after changing it.</summary>
    [Authored]
    public Mesh? Shape
    {
        get;
        set
        {
            field = value;
            MarkChanged();
        }
    }

    /// <summary>For meshes that name no texture themselves.</summary>
    [Authored]
    public Texture? Texture
    {
        get;
        set
        {
            field = value;
            MarkChanged();
        }
    }

    protected override void Build(Mesh mesh)
    {
        if (Shape is not null)
            mesh.CopyFrom(Shape, Texture);
    }
}
