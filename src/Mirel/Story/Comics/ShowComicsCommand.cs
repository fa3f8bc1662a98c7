namespace Mirel.Story;

/// <summary>Shows the comics that stands in the scene of that name, until its end. Meanwhile nothing else hears the player.</summary>
public sealed class ShowComicsCommand(string name) : AbstractCommand
{
    private readonly UIParameters _interface = new();
    private SceneRequest? _request;

    protected override void ExecInternal()
    {
        if (Game.Current.Scenes.CanLoad(name))
            Assets.BuiltIn.WhenPicturesAreLoaded(Show, "gates", "story");
        else
            Terminate();
    }

    private void Show()
    {
        _interface.Save();
        // A player in a hurry ends it in its first frame.
        ComicsSignal.Complete.AddListener(OnComplete);
        _request = Game.Current.Scenes.Load(name, scene =>
        {
            if (scene is not null)
                return;
            LogError($"Can't load comics '{name}'");
            ComicsSignal.Complete.RemoveListener(OnComplete);
            _interface.Restore();
            Terminate();
        });
    }

    private void OnComplete()
    {
        ComicsSignal.Complete.RemoveListener(OnComplete);
        _interface.Restore();
        if (_request?.Scene is { } scene)
            Game.Current.Scenes.Unload(scene, static _ => Assets.BuiltIn.FreePictures("gates", "story"));
        NotifySuccess();
    }
}
