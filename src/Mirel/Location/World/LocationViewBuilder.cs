using Mirel.Location.Config;
using Mirel.Location.Drawables;
using Newtonsoft.Json.Linq;

namespace Mirel.Location;

/// <summary>Builds what an object shows in the scene.</summary>
public static class LocationViewBuilder
{
    /// <summary>By the "type" of their visuals.</summary>
    private static readonly Dictionary<string, Func<SceneObject, DrawableBase>> Drawables = new()
    {
        [nameof(TypeObject.STATIC)] = static owner => owner.Add<DrawableStatic>(),
        [nameof(TypeObject.GAFCHAR)] = static owner => owner.Add<DrawableGAFCharacter>(),
        [nameof(TypeObject.GAFASSEMBLY)] = static owner => owner.Add<DrawableGAFAssembly>(),
        [nameof(TypeObject.GAFAVATAR)] = static owner => owner.Add<DrawableGAFAvatar>(),
        [nameof(TypeObject.SPINE)] = static owner => owner.Add<DrawableSpine>(),
        [nameof(TypeObject.MECHANIM)] = static owner => owner.Add<DrawableMecanim>(),
        [nameof(TypeObject.MODEL_3D)] = static owner => owner.Add<Drawable3DModel>(),
    };

    public static LocationObjectSerialized CreateGameObject(
        string? identifier, LayerEnum layer, TokenLocationObject placement, JConfigLocationObject config, SceneObject parent)
    {
        string key = config.Lib?.GetObjectKey() ?? "";
        var owner = new SceneObject(key, parent);
        SetLayerForGameObject(owner, layer);
        var visual = GetVisualToken(key, placement.Path);
        var drawable = AddDrawable(owner, visual);
        drawable.Init(visual, placement.Position, placement.Flip, layer);
        // Who taps a house means the house, not the ground behind it.
        if (config.NeedCollider || (layer == LayerEnum.OBJECTS && config.Size is { X: > 1, Y: > 1 }))
            drawable.GenerateCollider();
        var serialized = owner.Add<LocationObjectSerialized>();
        serialized.Setup(identifier ?? LocationObjectSeed.GetIdentifier(placement.Path, placement.Position), layer, placement, drawable);
        return serialized;
    }

    /// <summary>Floors can be drawn apart from what stands on them.</summary>
    public static void SetLayerForGameObject(SceneObject owner, LayerEnum layer) => owner.Layer = layer switch
    {
        LayerEnum.FLOORS => Layers.Of("Floor"),
        LayerEnum.TOPFLOORS => Layers.Of("TopFloor"),
        _ => owner.Layer,
    };

    /// <summary>What is missing shows as the error visual.</summary>
    public static JToken GetVisualToken(string key, string path)
    {
        var visual = VisualsManager.GetToken(key, out bool isError);
        if (isError)
            Log.Error(typeof(LocationViewBuilder), $"Failed to get visual token for {path} because visual for Key = {key} not found!");
        return visual;
    }

    /// <summary>Whatever has no kind, or an unknown one, is made of pictures.</summary>
    private static DrawableBase AddDrawable(SceneObject owner, JToken visual) =>
        Drawables.TryGetValue((string?)visual["type"] ?? "", out var add) ? add(owner) : owner.Add<DrawableStatic>();
}
