using System.IO.Compression;
using Bundles;
using Kernova.Bundles;

namespace Delivery;

public class AssetPackageTests
{
    [Fact]
    public void A_package_is_fetched_once_for_all_and_again_when_it_is_damaged()
    {
        using var island = new Island();
        Serve(island, "objects/Android/tree", "oak");
        Serve(island, "icons/Android/tree", "leaf");
        island.Start();
        var found = new List<string?>();
        void Ask(BundleType type)
        {
            var load = LoadGameBundleCommand.Get("tree", type);
            load.AddCompleteHandler(_ => found.Add(load.Bundle.Alive()?.Get<string>("name")));
            load.Execute();
        }

        Ask(BundleType.Objects);
        Ask(BundleType.Objects);
        Ask(BundleType.Icon);
        island.StepUntil(() => found.Count == 3);
        Assert.Equal(["leaf", "oak", "oak"], found.Order());
        Assert.Equal(2, island.Server.Requests.Count(static line => line.Contains("/tree")));

        File.WriteAllText(Island.At("bundles/objects/tree"), "damaged");
        Ask(BundleType.Objects);
        Ask(BundleType.Icon);
        island.StepUntil(() => found.Count == 5);
        Assert.Equal(["leaf", "oak"], found[3..].Order());
        Assert.Equal(3, island.Server.Requests.Count(static line => line.Contains("/tree")));

        Assert.False(island.Run(LoadGameBundleCommand.Get("no such thing", BundleType.Prefab)).Success);
        Assert.True(island.Run(PreloadGameBundleCommand.Get("tree", BundleType.Icon)).Success);
    }

    [Fact]
    public void Who_asks_again_when_a_package_comes_is_answered_too()
    {
        using var island = new Island();
        Serve(island, "objects/Android/tree", "oak");
        island.Start();
        var found = new List<string?>();
        Ask("tree", () => Ask("tree", null));
        Ask("no such thing", () => Ask("no such thing", null));
        island.StepUntil(() => found.Count == 4);
        Assert.Equal([null, null, "oak", "oak"], found.Order());

        void Ask(string name, Action? then) => new DeliveredPackages().Load(name, BundleType.Objects, mayBeBuiltIn: false, package =>
        {
            found.Add(package?.Get<string>("name"));
            then?.Invoke();
        });
    }

    private static void Serve(Island island, string path, string name)
    {
        string file = Path.Combine(island.Served, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var zip = new ZipArchive(File.Create(file), ZipArchiveMode.Create);
        using var text = new StreamWriter(zip.CreateEntry("name.txt").Open());
        text.Write(name);
    }
}
