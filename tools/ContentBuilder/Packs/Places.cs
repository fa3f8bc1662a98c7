/*
 * Turns finished places into what the game loads. Pack makes the package of one place in a
 * workshop nested in the place's own output, and Add hands such packages to one step that lays
 * them out together. That step goes through the clusters file, writes a pack per cluster into a
 * temporary folder and notes it in the version file, which it writes last, once no place is left
 * over.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace ContentBuilder.Packs;

/// <summary>
/// Puts the packages of places where the game looks for them: those of the first cluster as they are, the others in the
/// archives of their clusters.
/// </summary>
public static class Places
{
    private const string Clusters = "configs/clusters.json";

    public static bool IsPlace(string package) => package.StartsWith(ClusterPack.PlacesFolder + "/", StringComparison.Ordinal);

    /// <returns>The package of a place whose files are built. It is written anew only when they have changed.</returns>
    public static string Pack(Workshop place, string name)
    {
        var packing = place.Within(place.Output, "packed");
        packing.Make(name, place.Built(), written => PackFiles.WritePackage(place.Output, written.PathOf(Path.GetFileName(name))));
        packing.Run();
        return Path.Combine(packing.Output, Path.GetFileName(name));
    }

    /// <param name="packages">Files named like their places.</param>
    public static void Add(Workshop workshop, IReadOnlyCollection<string> packages)
    {
        var clusters = Path.Combine(workshop.Source, Clusters);
        // The clusters file is an input too, so regrouping places is enough to lay them out anew.
        // Where it is missing, Read reports that.
        workshop.Make("places", File.Exists(clusters) ? [clusters, .. packages] : [.. packages], written => Write(clusters, packages, written));
    }

    private static void Write(string clusters, IReadOnlyCollection<string> packages, Written written)
    {
        var byName = packages.ToDictionary(package => Path.GetFileName(package));
        var version = new VersionFile();
        foreach (var (cluster, names) in Read(clusters))
        {
            var places = names.Select(name => (Name: (string)name!, Package: byName.GetValueOrDefault((string)name!)
                ?? throw new ContentError(clusters, ((IJsonLineInfo)name).LineNumber, $"There is no packages/{ClusterPack.PlacesFolder}/{name}.package."))).ToArray();
            var draft = Directory.CreateTempSubdirectory("packs-").FullName;
            var pack = ClusterPack.Write(cluster, places, draft);
            version.Add(cluster, pack);
            if (cluster != ClusterPack.BuiltIn)
                File.Copy(Path.Combine(draft, pack.Name), written.PathOf($"{ClusterPack.PacksFolder}/{pack.Name}"), overwrite: true);
            // The built-in cluster's archive is noted in the version file but stays behind in the
            // draft; only its loose packages go out.
            foreach (var (name, package) in cluster == ClusterPack.BuiltIn ? places : [])
                File.Copy(package, written.PathOf($"{ClusterPack.PlacesFolder}/Android/{name}"), overwrite: true);
            Directory.Delete(draft, recursive: true);
            // What remains after the loop belongs to no cluster. A later cluster that names a
            // place again fails as if its package were missing.
            foreach (var (name, _) in places)
                byName.Remove(name);
        }
        if (byName.Count > 0)
            throw new ContentError(clusters, 0, $"No cluster has the place \"{byName.Keys.First()}\".");
        version.Write(written.PathOf(VersionFile.Name));
    }

    private static IEnumerable<(string Cluster, JArray Places)> Read(string file)
    {
        if (!File.Exists(file))
            throw new ContentError(file, 0, "Places need this file: it says which of them travel together.");
        // Without a "packs" object there are no clusters, so any package then ends in the error
        // about a place without one.
        return JObject.Parse(File.ReadAllText(file))["packs"] is JObject packs
            ? packs.Properties().Select(pack => (pack.Name, (JArray)pack.Value))
            : [];
    }
}
