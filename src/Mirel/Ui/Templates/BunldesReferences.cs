namespace Kernova.UI;

/// <summary>The open packages of the interface, and how many windows use each.</summary>
public sealed class BunldesReferences
{
    private readonly Dictionary<string, AssetBundleReferences> _refs = [];

    public bool IsOpen(string name) => _refs.ContainsKey(name);

    /// <returns>The package, which has one more user; null when it is not open.</returns>
    public AssetPackage? Use(string name)
    {
        if (!_refs.TryGetValue(name, out var reference))
            return null;
        reference.Count++;
        return reference.Bundle;
    }

    public void AddReference(string name, AssetPackage bundle)
    {
        if (Use(name) is null)
            _refs.Add(name, new AssetBundleReferences(bundle) { Count = 1 });
    }

    /// <summary>The last user closes it.</summary>
    public bool RemoveReference(string name)
    {
        if (!_refs.TryGetValue(name, out var reference) || --reference.Count > 0)
            return false;
        _refs.Remove(name);
        reference.Bundle.Close(withAssets: true);
        return true;
    }

    /// <summary>What nobody needs any more without it goes as well.</summary>
    public void RemoveReferenceRecursive(string name, JConfigUIPrefabsCollection config)
    {
        if (!RemoveReference(name))
            return;
        foreach (string needed in config.GetAllDependencies(name))
            RemoveReference(needed);
    }

    public void UnloadAll()
    {
        foreach (var reference in _refs.Values)
            reference.Bundle.Close(withAssets: true);
        _refs.Clear();
    }

    private sealed class AssetBundleReferences(AssetPackage bundle)
    {
        public AssetPackage Bundle { get; } = bundle;

        public int Count { get; set; }
    }
}
