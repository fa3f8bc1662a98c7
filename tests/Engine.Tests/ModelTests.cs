using System.Numerics;

namespace EngineTests;

public sealed class ModelTests : IDisposable
{
    private readonly Game _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_model_file_becomes_objects_with_meshes_in_this_worlds_sense()
    {
        float[] corners = [0, 0, 1, 2, 0, 0, 0, 3, 0];
        string data = Convert.ToBase64String(corners.SelectMany(BitConverter.GetBytes).ToArray());
        string file = $$"""
            {
              "asset": { "version": "2.0" }, "scene": 0, "scenes": [ { "nodes": [0] } ],
              "nodes": [ { "name": "Body", "mesh": 0, "translation": [1, 2, 3], "children": [1] },
                         { "name": "Arm", "rotation": [0, 0.70710678, 0, 0.70710678] } ],
              "meshes": [ { "primitives": [ { "attributes": { "POSITION": 0 }, "material": 0 } ] } ],
              "materials": [ { "pbrMetallicRoughness": { "baseColorFactor": [1, 0, 0, 1] } } ],
              "accessors": [ { "bufferView": 0, "componentType": 5126, "count": 3, "type": "VEC3", "min": [0, 0, 0], "max": [2, 3, 1] } ],
              "bufferViews": [ { "buffer": 0, "byteLength": 36 } ],
              "buffers": [ { "byteLength": 36, "uri": "data:application/octet-stream;base64,{{data}}" } ]
            }
            """;
        using var package = new ClosedAtEnd(TestPackage.Of(("models/hut.gltf", file)));
        var hut = package.Package.Get<SceneObject>("models/hut")!.Copy();

        Assert.NotNull(hut.Get<Solid>());
        var body = hut.Find("Body")!;
        Assert.Equal(new Vector3(1, 2, -3), body.LocalPosition);
        var renderer = body.Get<MeshRenderer>()!;
        Assert.Equal(Color.Red, renderer.Color);
        Assert.Equal(new Bounds(new Vector3(1, 2, -4), new Vector3(3, 5, -3)), renderer.Bounds);
        Assert.Equal(0, Vector3.Distance(new Vector3(1, 2, -4), hut.Find("Arm")!.LocalToWorld(new Vector3(-1, 0, 0))), 0.001f);
    }

    private readonly record struct ClosedAtEnd(AssetPackage Package) : IDisposable
    {
        public void Dispose() => Package.Close(withAssets: true);
    }
}
