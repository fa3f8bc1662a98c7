using System.Numerics;

namespace EngineTests;

public sealed class ModelTests : IDisposable
{
    private readonly Game _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_model_file_becomes_objects_with_meshes_whose_faces_look_outwards()
    {
        var file = new MemoryStream();
        Vector3[] front = [new(0, 0, -1), new(2, 0, -1), new(0, 3, -1)];
        ModelPart.Write(file, [new ModelPart("Post", []), new ModelPart("Body", [new ModelPiece(Color.Red, front), new ModelPiece(Color.Blue, [.. front, .. front])])]);
        var package = TestPackage.Of(("models/hut.mesh", file.ToArray()));
        var hut = package.Get<SceneObject>("models/hut")!.Copy();

        Assert.NotNull(hut.Get<Solid>());
        Assert.NotNull(hut.Find("Post"));
        var body = hut.Find("Body")!.Get<MeshRenderer>()!;
        Assert.Equal(Tint.From(Color.Red), body.Shape!.Vertices[0].Tint);
        Assert.Equal(new Bounds(new Vector3(0, 0, -1), new Vector3(2, 3, -1)), body.Bounds);
        Assert.Equal([-Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ], body.Shape!.Normals);
        Assert.Equal(6, body.Owner.Find("Body 1")!.Get<MeshRenderer>()!.Shape!.VertexCount);
        package.Close(withAssets: true);
    }
}
