using Mirel.Location.Config;
using Mirel.Location.Drawables;

namespace Mirel.Location;

/// <summary>Builds the scene of a location from its config.</summary>
public static class LocationScene
{
    /// <summary>
    /// The scene with all that the location begins with. Nothing lives yet: whoever loads the location finds the
    /// component, calls its <see cref="LocationController.Setup(string)"/> and then <see cref="Arrange"/>. What lies around
    /// the place, such as its sky, is the template "places/NAME".
    /// </summary>
    /// <param name="location">Config path, such as "location/grandfather".</param>
    public static LocationController Build(string location) => Build(
        ConfigManager.GetConfig<JConfigLocation>(location) ?? throw new ArgumentException($"There is no location {location}.", nameof(location)));

    /// <inheritdoc cref="Build(string)"/>
    public static LocationController Build(JConfigLocation config)
    {
        var scenes = Game.Current.Scenes;
        var before = scenes.Current;
        string name = config.Self![(config.Self!.LastIndexOf('/') + 1)..];
        var scene = scenes.Current = scenes.Create(name);
        var controller = new SceneObject(LocationController.GO_NAME).Add<LocationController>();
        Assets.Get<SceneObject>("places/" + name)?.Copy();
        scenes.Current = before;
        controller.Init([.. config.GetAllTokenObjects().Select(placement => Place(placement, controller.Owner)).OfType<LocationObjectSerialized>()]);
        scenes.TellOpened(scene);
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
        Game.Current.Scenes.Find<LocationMood>()?.Follow(location);
    }

    private static LocationObjectSerialized? Place(TokenLocationObject placement, SceneObject parent) =>
        ConfigManager.GetConfig<JConfigLocationObject>(placement.Path) is { } config
            ? LocationViewBuilder.CreateGameObject(null, LocationObjectSeed.GetLayerForObjectType(config.Type), placement, config, parent)
            : null;
}
