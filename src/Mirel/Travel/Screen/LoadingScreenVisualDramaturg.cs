/*
 * Puts the theatre's gates, which live in a collection scene, behind the loading progress. Show
 * takes them from a scene that is already active or loads the scene first, so the loading can end
 * before they are there; _isLoaded carries that news to the scene callback. OpenGates then leads
 * to the start button, whose press zooms in, unloads the scene and only after that calls
 * OnProgressHided.
 */
namespace Mirel.Travel;

/// <summary>
/// On the way to the theatre its own gates stand behind the progress, as far as the player has come with them. They open only
/// once the story has opened them.
/// </summary>
public sealed class LoadingScreenVisualDramaturg : LoadingScreenVisual
{
    private const float UnfadeTime = 1;

    private DramaturgGates? _gates;
    private Scene? _scene;
    private bool _isLoaded;

    private static bool IsOpened => CollectionSceneController.Instance.GetSceneState(DramaturgGates.NAME) == DramaturgGates.Opened;

    public override void Show()
    {
        if (CollectionSceneController.HasActiveScene)
        {
            TakeGates();
            LoadingScreen.Instance.ShowImmediately();
            LoadingScreenFader.Instance.EnableFader(false);
            base.Show();
            return;
        }
        CollectionSceneController.Instance.LoadScene(DramaturgGates.NAME, () =>
        {
            TakeGates();
            if (IsOpened)
                _gates!.ShowAsLoadingVisual();
            LoadingScreenFader.Instance.EnableFader(true);
            LoadingScreen.Instance.ShowImmediately();
            LoadingScreenFader.Instance.Unfade(UnfadeTime);
            if (_isLoaded)
                OpenGates();
            else
                base.Show();
        });
    }

    public override void HideProgress(Action callback)
    {
        // Read first, because the base call clears IsShowed. If it was false, OpenGates is left to
        // the scene callback in Show.
        bool isShowed = IsShowed;
        base.HideProgress(callback);
        // A quick load ends before the gates are there.
        _isLoaded = true;
        if (isShowed)
            OpenGates();
    }

    protected override void OnStartButtonPressed()
    {
        base.OnStartButtonPressed();
        _gates!.ZoomIn();
        LoadingScreen.Instance.ShowWithFading(() => Game.Current.Scenes.Unload(_scene!, _ =>
        {
            UnusedMemory.Free();
            OnProgressHided();
        }));
    }

    private void OpenGates()
    {
        _isLoaded = false;
        AudioManager.GetInstance()?.PlayTitle();
        _gates!.ZoomOut();
        // Gates that the story has not opened stay shut here: the button simply comes after
        // UnfadeTime, one second.
        if (IsOpened)
            _gates.OpenGates(() => ShowStartButton(true));
        else
            Tween.Delay(UnfadeTime, Owner).InRealTime().Then(() => ShowStartButton(true));
    }

    private void TakeGates()
    {
        if (CollectionSceneController.Instance.GiveSceneVisualAway() is { } given)
            (_gates, _scene) = given;
    }
}
