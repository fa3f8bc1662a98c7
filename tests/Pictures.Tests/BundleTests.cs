using System.IO.Compression;
using Bundles;

namespace Pictures.Tests;

public sealed class BundleTests : IGamePackages, IDisposable
{
    private readonly Game _game = new();
    private readonly IGamePackages _before = GamePackages.Source;
    private readonly Dictionary<string, (string Path, string Text)[]> _packages = [];

    public BundleTests() => GamePackages.Source = this;

    public void Dispose()
    {
        GamePackages.Source = _before;
        _game.Dispose();
    }

    void IGamePackages.Load(string assetName, BundleType type, bool mayBeBuiltIn, Action<AssetPackage?> whenOpen)
    {
        if (!_packages.TryGetValue($"{type}/{assetName}", out var files))
        {
            whenOpen(null);
            return;
        }
        var bytes = new MemoryStream();
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (path, text) in files)
            {
                using var writer = new StreamWriter(zip.CreateEntry(path).Open());
                writer.Write(text);
            }
        }
        var package = AssetPackage.Open(bytes.ToArray());
        whenOpen(package);
        package.Close(withAssets: false);
    }

    [Fact]
    public void A_template_comes_out_of_its_package_and_an_empty_package_is_a_failure()
    {
        _packages["Prefab/tree"] = [("tree.xml", "<Object name='Tree'/>")];
        _packages["Prefab/empty"] = [("readme.txt", "nothing")];
        Assert.Equal("Tree", Run(new LoadPrefabCommand("tree")).PrefabAsset!.Name);
        foreach (string missing in (string[])["empty", "unknown"])
        {
            var command = Run(new LoadPrefabCommand(missing));
            Assert.Equal((true, false, null), (command.Complete, command.Success, command.PrefabAsset));
        }
    }

    [Fact]
    public void A_clip_brings_the_parts_that_it_moves()
    {
        _packages["Animation/wave"] =
        [
            ("wave.clip", """{ "length": 1, "tracks": { "Arm": { "angle": [[0, 30], [1, 0]] } } }"""),
            ("wave.xml", "<Object name='Wave'><Object name='Arm'/></Object>"),
        ];
        var loader = new SceneObject("Person").Add<ClipResourceLoadFromBundle>();
        var answers = new List<bool>();
        loader.LoadClip("unknown", answers.Add, isIncludedInResourcesFolder: true);
        loader.LoadClip("wave", answers.Add, isIncludedInResourcesFolder: true);
        loader.LoadClip("unknown", answers.Add, isIncludedInResourcesFolder: true);
        Assert.Equal([false, true, true], answers);
        Assert.Equal(30, loader.Owner.Find("Arm")!.LocalAngle, 0.01f);
    }

    private static T Run<T>(T command) where T : ICommand
    {
        command.Execute();
        return command;
    }
}
