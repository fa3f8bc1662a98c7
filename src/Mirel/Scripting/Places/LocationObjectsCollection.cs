/*
 * Keeps the objects of a location in one list, with two indexes beside it: by cell, and by name,
 * tag or type. AddObject and RemoveObject change all of them together, while MoveObject and
 * RenameObject refile an object in one index. The indexes do not watch the objects, so whoever
 * changes a position or name must report it here, or later lookups and removals search under the
 * wrong key.
 */
using Kernova.Utils.Math;
using Scripts.Scripting;

namespace GameCore.Scripting;

/// <summary>The objects of a location, found quickly by cell and by name, tag or type.</summary>
public sealed class LocationObjectsCollection
{
    private static readonly IReadOnlyList<ILocationObject> None = [];

    private readonly List<ILocationObject> _objects = [];
    private readonly HashSet<ILocationObject> _known = [];
    private readonly Dictionary<Vector2IntSys, List<ILocationObject>> _objectsByPos = [];
    private readonly OrderedDictionary<string, List<ILocationObject>> _objectsByName = [];

    public LocationObjectsCollection(IEnumerable<ILocationObject>? objects = null)
    {
        foreach (var obj in objects ?? [])
            AddObject(obj);
    }

    public void AddObject(ILocationObject obj)
    {
        if (!_known.Add(obj))
        {
            Log.Error(this, "Try to add object twice: " + obj.Name + "!!");
            return;
        }
        _objects.Add(obj);
        foreach (string key in KeysOf(obj))
            File(_objectsByName, key, obj);
        // The clone keeps the key apart from the object's own position: a key that is changed in
        // place can no longer be found in the dictionary.
        File(_objectsByPos, obj.Position.Clone(), obj);
    }

    public void RemoveObject(ILocationObject obj)
    {
        if (!_known.Remove(obj))
            Log.Error(this, "<b>No object " + obj.Name + " in _objects to remove!!");
        _objects.Remove(obj);
        // The keys are worked out anew, so tags and type must be the same as when the object was
        // added, or it stays filed under an old one.
        foreach (string key in KeysOf(obj))
            Unfile(_objectsByName, key, obj);
        Unfile(_objectsByPos, obj.Position, obj);
    }

    public void RemoveObjectsByPos(Vector2IntSys pos)
    {
        if (!_objectsByPos.ContainsKey(pos))
            return;
        // FindAll makes a list of its own, since RemoveObject changes _objects during the loop.
        foreach (var obj in _objects.FindAll(obj => obj.Position == pos))
            RemoveObject(obj);
        _objectsByPos.Remove(pos);
    }

    public void Clear()
    {
        _objects.Clear();
        _known.Clear();
        _objectsByPos.Clear();
        _objectsByName.Clear();
    }

    public void MoveObject(ILocationObject obj, Vector2IntSys? oldPos, Vector2IntSys? newPos)
    {
        if (oldPos is null || newPos is null || oldPos == newPos || !_known.Contains(obj))
            return;
        Unfile(_objectsByPos, oldPos, obj);
        File(_objectsByPos, newPos.Clone(), obj);
    }

    public void RenameObject(ILocationObject obj, string? oldName, string? newName)
    {
        if (oldName is null || newName is null || oldName == newName)
            return;
        Unfile(_objectsByName, oldName, obj);
        // The new name may already be a tag or the type of the object, under which it is filed.
        if (!GetObjectsByName(newName).Contains(obj))
            File(_objectsByName, newName, obj);
    }

    /// <summary>
    /// The live list, not a copy: adding or removing objects while walking through it breaks the
    /// loop.
    /// </summary>
    public IReadOnlyList<ILocationObject> GetAllObjects() => _objects;

    public IReadOnlyList<ILocationObject> GetObjectsByPos(Vector2IntSys pos) => _objectsByPos.TryGetValue(pos, out var found) ? found : None;

    public IReadOnlyList<ILocationObject> GetObjectsByName(string name) => _objectsByName.TryGetValue(name, out var found) ? found : None;

    /// <summary>An object that has several such names comes once for each.</summary>
    public IReadOnlyList<ILocationObject> GetObjectsStartWith(string prefix)
    {
        var found = new List<ILocationObject>();
        foreach (var (key, objects) in _objectsByName)
        {
            if (key.StartsWith(prefix, StringComparison.Ordinal))
                found.AddRange(objects);
        }
        return found;
    }

    /// <summary>
    /// An object named tree with the tags tree and wood and the type plant gets the keys tree, wood
    /// and plant. Distinct files it once under each; null is left out because a dictionary refuses
    /// it as a key.
    /// </summary>
    private static IEnumerable<string> KeysOf(ILocationObject obj) =>
        obj.Tags.Prepend(obj.Name).Append(obj.ObjType).Where(static key => key is not null).Distinct();

    private static void File<TKey>(IDictionary<TKey, List<ILocationObject>> index, TKey key, ILocationObject obj)
    {
        if (!index.TryGetValue(key, out var objects))
            index.Add(key, objects = []);
        objects.Add(obj);
    }

    private static void Unfile<TKey>(IDictionary<TKey, List<ILocationObject>> index, TKey key, ILocationObject obj)
    {
        // A list that becomes empty goes too, so that no key stays without objects.
        if (index.TryGetValue(key, out var objects) && objects.Remove(obj) && objects.Count == 0)
            index.Remove(key);
    }
}
