namespace Mirel.Story;

/// <summary>Covers the place with a picture of the group "backgrounds", over which scripts go on.</summary>
public static class BackgroundSceneController
{
    public const string SCENE_NAME = "bg_scene";

    public static string BackgroundImageName { get; private set; } = "";

    /// <param name="onLoaded">Comes in any case; a missing picture is reported.</param>
    public static void LoadScene(string backgroundImageName, Action onLoaded)
    {
        BackgroundImageName = backgroundImageName;
        BackgroundScene.OnSceneAndImageLoaded += onLoaded;
        Game.Current.Scenes.Load(SCENE_NAME, static scene =>
        {
            if (scene is null)
                BackgroundScene.TellLoaded();
        });
    }

    public static void UnloadScene(Action? onUnloaded)
    {
        if (Game.Current.Scenes.Get(SCENE_NAME) is { } scene)
            Game.Current.Scenes.Unload(scene, _ => onUnloaded?.Invoke());
        else
            onUnloaded?.Invoke();
    }
}

/// <summary>Stands in the scene and fills it with its picture.</summary>
public sealed class BackgroundScene : RootObject
{
    private const string Folder = "backgrounds";

    [Authored] private Image? _background;

    /// <summary>For the next time only.</summary>
    public static event Action? OnSceneAndImageLoaded;

    public static void TellLoaded() => Once.Tell(ref OnSceneAndImageLoaded);

    protected override void OnCreated()
    {
        // The one before covers the place until now. It goes first, as the script may go on within the call that brings the picture.
        if (Game.Current.Scenes.Get(BackgroundSceneController.SCENE_NAME) is { } earlier && earlier != Owner.Scene)
            Game.Current.Scenes.Unload(earlier);
        _background!.KeepsAspect = true;
        ImageLoader.Instance.SetSpriteToImage(_background, new TokenLibObject(BackgroundSceneController.BackgroundImageName, Folder), OnImageLoaded);
    }

    private void OnImageLoaded(string error, Image? image)
    {
        if (error.Length > 0 || IsDestroyed)
            BugTrack.NotifyError(BugData.Get(typeof(BackgroundScene)).Add("Failed to set background picture. Error: " + error));
        TellLoaded();
    }
}
