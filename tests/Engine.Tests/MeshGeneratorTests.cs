using System.Numerics;

namespace EngineTests;

public class MeshGeneratorTests
{
    [Fact]
    public void Quads_and_triangles_become_one_mesh()
    {
        var generator = new MeshGenerator();
        generator.AddQuad(new(0, 1, 0), new(1, 1, 0), new(1, 0, 0), new(0, 0, 0));
        generator.AddTriangle(new(0, 0, 0), new(1, 0, 0), new(2, 0, 0));
        var mesh = generator.Generate(MeshGenerationParams.UseNormals | MeshGenerationParams.UseUvs);
        Assert.Equal([0, 1, 2, 0, 2, 3, 4, 5, 6], mesh.Triangles);
        Assert.Equal([.. Enumerable.Repeat(-Vector3.UnitZ, 4), .. Enumerable.Repeat(Vector3.Zero, 3)], mesh.Normals);
        Assert.Equal([new(0, 1), new(1, 1), new(1, 0), new(0, 0)], mesh.Vertices[..4].ToArray().Select(static corner => corner.Uv));
        Assert.Empty(generator.Generate(0).Normals);
    }

    [Fact]
    public void Places_in_a_texture_are_sorted_from_the_upper_left()
    {
        Vector2[] uvs = [new(0, 0), new(1, 1), new(0, 1), new(1, 0)];
        MeshGenerator.ReorderQuadUvs(uvs);
        Assert.Equal([new(0, 1), new(1, 1), new(0, 0), new(1, 0)], uvs);
    }
}
