namespace GameCommands.GUI;

/// <summary>Takes the player to the gates of the masks, behind a loading screen.</summary>
public sealed class ShowCollectionSceneCommand(string name) : AbstractCommand
{
    protected override void ExecInternal()
    {
        var screen = LoadingScreen.Instance;
        screen.ShowWithFading(() => CollectionSceneController.Instance.LoadScene(name, () => screen.HideWithFading(() =>
        {
            LoadingScreenFader.Instance.EnableFader(false);
            NotifySuccess();
        })));
    }
}
