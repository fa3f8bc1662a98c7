using System.Globalization;
using System.Numerics;

namespace Kernova.Extensions;

/// <summary>Everyday steps on scene objects. Absent ones are reported to the engine's log, never thrown.</summary>
public static class SceneObjectExtensions
{
    /// <summary>A copy of a template at the root of the scene.</summary>
    public static T? InstantiateFromPrefab<T>(T? prefab) where T : Component => Instantiate(prefab, null);

    /// <summary>A copy of a template below a parent, with the template's local placement.</summary>
    public static T? InstantiateAsChild<T>(T? prefab, SceneObject parent) where T : Component => Instantiate(prefab, parent);

    /// <summary>A copy below the given parent, or beside the original. Nothing when there is neither.</summary>
    public static T? Clone<T>(this T component, SceneObject? parent = null) where T : Component =>
        (parent.Alive() ?? component.Owner.Parent) is { } place ? component.Copy(place) : null;

    /// <summary>The component on the object itself or the nearest above.</summary>
    public static T? GetComponentInParents<T>(this SceneObject? go) where T : class
    {
        if (!go.IsAlive())
        {
            EngineLog.Warning($"SceneObject is null in GetComponentInParents<{typeof(T).Name}>!");
            return null;
        }
        if (go.GetInParents<T>() is { } found)
            return found;
        EngineLog.Warning($"Component {typeof(T).Name} not found on {go.Path}");
        return null;
    }

    public static T? GetOrAddComponent<T>(this SceneObject? go) where T : Component, new()
    {
        if (go.IsAlive())
            return go.Get<T>() ?? go.Add<T>();
        EngineLog.Error($"Trying to add component {typeof(T).Name} to a null sceneobject");
        return null;
    }

    public static void SetLayerRecursively(this SceneObject obj, int layer)
    {
        obj.Layer = layer;
        foreach (var child in obj.Children)
            child.SetLayerRecursively(layer);
    }

    /// <summary>Names from the root down, "Canvas/Panel/Icon".</summary>
    public static string? Hierarchy(this SceneObject? go) => go.Alive()?.Path;

    /// <summary>Puts the object below a parent, at its origin unless told otherwise.</summary>
    public static SceneObject? ResetTransformParams(this SceneObject? go, SceneObject? parent, Vector3 localPosition = default) =>
        go.ResetTransformParams(parent, localPosition, Quaternion.Identity, Vector3.One);

    public static SceneObject? ResetTransformParams(
        this SceneObject? go, SceneObject? parent, Vector3 localPosition, Quaternion localRotation, Vector3 localScale)
    {
        if (go.IsAlive())
        {
            go.SetParent(parent);
            (go.LocalPosition, go.LocalRotation, go.LocalScale) = (localPosition, localRotation, localScale);
        }
        return go;
    }

    /// <summary>For sorting.</summary>
    public static int ByName(SceneObject a, SceneObject b) => CultureInfo.InvariantCulture.CompareInfo.Compare(a.Name, b.Name);

    /// <summary>An original to copy from, which stands in no scene.</summary>
    public static bool IsPrefab(this SceneObject go) => go.Scene is null;

    private static T? Instantiate<T>(T? prefab, SceneObject? parent) where T : Component
    {
        if (prefab.IsAlive())
            return prefab.Copy(parent);
        EngineLog.Warning($"Can't instantiate null prefab of type {typeof(T).Name}");
        return null;
    }
}
