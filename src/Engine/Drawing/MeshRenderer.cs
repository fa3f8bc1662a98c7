namespace Engine;

/// <summary>A mesh made at run time or read from a model.</summary>
public sealed class MeshRenderer : Graphic
{
    /// <summary>Shared between all renderers that show it. Their own mesh refers to it.</summary>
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
