using System.Collections;
using Kernova.UI.Editor;

namespace Kernova.UI;

/// <summary>One window's template and its key.</summary>
public sealed class UIPrefabInfo
{
    public string WindowSetup = "";

    /// <summary>Of the template, which is read when somebody asks for it.</summary>
    public string Path = "";

    public UIPrefabInfo() { }

    public UIPrefabInfo(string windowSetup, SceneObject? prefab) => (WindowSetup, Prefab) = (windowSetup, prefab);

    public SceneObject? Prefab => field.Alive() ?? (Path.Length > 0 ? Assets.Get<SceneObject>(Path) : null);

    public UIPrefabInfo Copy() => (UIPrefabInfo)MemberwiseClone();
}

/// <summary>Templates that a scene brings along.</summary>
[LogSegment(LogSegment.system)]
public sealed partial class UIPrefabsCollection : Component, IChecked, IEnumerable<UIPrefabInfo>
{
    [Authored] private List<UIPrefabInfo> _prefabs = [];

    /// <summary>These are the windows that must always be there.</summary>
    [Authored]
    public bool IsFallback { get; private set; }

    public int Count => _prefabs.Count;

    public void Add(UIPrefabInfo info) => _prefabs.Add(info);

    public void Clear() => _prefabs.Clear();

    public SceneObject? GetWindowPrefab(string key)
    {
        var found = _prefabs.FindAll(info => info.WindowSetup == key);
        var prefab = found.Find(static info => info.Prefab.IsAlive())?.Prefab;
        if (found.Count > 1)
            Log.Warning(this, $"Multiple {key} elements in UI prefabs collection {Owner.Name}!");
        if (found.Count == 0)
            Log.Error(this, $"Key {key} is not present in UI prefabs collection {Owner.Name}! Possibly old version of collection?");
        else if (prefab is null)
            Log.Warning(this, $"Key {key} is null in UI prefabs collection {Owner.Name}");
        return prefab;
    }

    /// <summary>A fallback has every window that must always be there. When its list is out of date, the build says how it has to be.</summary>
    public IEnumerable<string> FindFaults()
    {
        List<string> faults = [.. _prefabs.SelectMany(static info => UIPrefabsCheck.FindFaults(info.WindowSetup, info.Prefab))];
        var own = _prefabs;
        // Only a copy is mended, to tell what is wrong.
        _prefabs = [.. own.Select(static info => info.Copy())];
        if (IsFallback && Validate(UIPrefabsCheck.GatherAllSetups(isFallback: true, out var baseSetups), baseSetups))
            faults.Add($"Its windows have to be: {string.Join(", ", this.Select(static info => $"{info.WindowSetup} ({info.Prefab.Alive()?.Name})"))}");
        _prefabs = own;
        return faults;
    }

    public IEnumerator<UIPrefabInfo> GetEnumerator() => _prefabs.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
