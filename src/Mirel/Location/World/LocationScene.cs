using Engine;
using Mirel.Location.Config;
using Mirel.Location.Drawables;

namespace Mirel.Location;

/// <summary>Builds the scene of a location from its config.</summary>
public static class LocationScene
{
    /// <summary>
    /// The scene with all that the location begins with. Nothing lives yet: whoever loads the location finds the
    /// component, calls its <see cref="LocationController.Setup"/> and then <see cref="Arrange"/>.
    /// </summary>
    /// <param name="location">Config path, such as "location/grandfather".</param>
    public static LocationController Build(string location) => Build(
        ConfigManager.GetConfig<JConfigLocation>(location) ?? throw new ArgumentException($"There is no location {location}.", nameof(location)));

    /// <inheritdoc cref="Build(string)"/>
    public static LocationController Build(JConfigLocation config)
    {
        var scenes = Game.Current.Scenes;
        var before = scenes.Current;
        scenes.Current = scenes.Create(config.Self![(config.Self!.LastIndexOf('/') + 1)..]);
        var controller = new SceneObject(LocationController.GO_NAME).Add<LocationController>();
        scenes.Current = before;
        controller.Init([.. config.GetAllTokenObjects().Select(placement => Place(placement, controller.Owner)).OfType<LocationObjectSerialized>()]);
        return controller;
    }

    /// <summary>What a living location needs before it is first seen.</summary>
    public static void Arrange(LocationController location)
    {
        DrawableOutlineController.CollectFromLocation(location);
        ObjectsZSorter.Instance.TopfloorsSortByDepth();
        ObjectsZSorter.Instance.FullSortByDepth();
        foreach (var obj in location.Objects)
            obj.Drawable.PrepareToStart();
    }

    private static LocationObjectSerialized? Place(TokenLocationObject placement, SceneObject parent) =>
        ConfigManager.GetConfig<JConfigLocationObject>(placement.Path) is { } config
            ? LocationViewBuilder.CreateGameObject(null, LocationObjectSeed.GetLayerForObjectType(config.Type), placement, config, parent)
            : null;
}
