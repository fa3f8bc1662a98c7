namespace Mirel.Travel;

/// <summary>Shows the gates of the masks over the place that the player is in. Scripts advance them; the save keeps how far they are.</summary>
public sealed class CollectionSceneController : Singleton<CollectionSceneController>
{
    private const string NO_ACTIVE_SCENE = "none";

    private Scene? _scene;
    private string _currentSceneName = "";
    private TokenCollectionScene? _currentSceneToken;

    public static bool HasActiveScene => Instance.GetSceneState() != NO_ACTIVE_SCENE;

    /// <summary>Null until it has started.</summary>
    [AlwaysAlive]
    public DramaturgGates? CurrentScene { get => field.Alive(); private set; }

    /// <param name="name">Null for the scene on screen.</param>
    /// <returns>Empty for one that nobody has advanced yet.</returns>
    public string? GetSceneState(string? name = null)
    {
        if (string.IsNullOrEmpty(name))
            return _currentSceneToken is { } open ? open.State ?? "" : NO_ACTIVE_SCENE;
        return (name == _currentSceneName ? _currentSceneToken : null)?.State ?? SaveFacade.CollectionScenes.GetSceneToken(name).State;
    }

    /// <param name="onStarted">Comes in any case; what went wrong is reported.</param>
    public void LoadScene(string name, Action? onStarted)
    {
        if (name != DramaturgGates.NAME || _currentSceneName.Length > 0)
        {
            Report(name != DramaturgGates.NAME
                ? $"No collection scene with name {name}"
                : $"Tried to load collection scene, but {_currentSceneName} scene is already loaded");
            onStarted?.Invoke();
            return;
        }
        _currentSceneName = name;
        InterfaceController.ToggleGameInteractions(enable: false, this);
        Game.Current.Scenes.Load(name, scene =>
        {
            _scene = scene;
            CurrentScene = Game.Current.Scenes.Find<DramaturgGates>();
            _currentSceneToken = SaveFacade.CollectionScenes.GetSceneToken(name);
            if (_currentSceneToken.State is { Length: > 0 } state)
                CurrentScene?.SetState(state);
            onStarted?.Invoke();
        });
    }

    /// <summary>Plays an animation and saves where it has led.</summary>
    public void AnimateScene(string animation, Action? onComplete)
    {
        if (CurrentScene is not { } gates || _currentSceneToken is not { } record)
        {
            Report("Tried to animate collection scene, but no actual scene is loaded!");
            onComplete?.Invoke();
            return;
        }
        gates.Animate(animation, () =>
        {
            record.State = gates.CurrentState;
            SaveFacade.CollectionScenes.SaveScene(_currentSceneName, record);
            onComplete?.Invoke();
        });
    }

    /// <summary>The scene stays, and belongs to the caller from now on. Null when there is none.</summary>
    public (DramaturgGates Gates, Scene Scene)? GiveSceneVisualAway()
    {
        if (CurrentScene is not { } gates || _scene is not { } scene)
            return null;
        Forget();
        return (gates, scene);
    }

    public void UnloadScene(Action? onUnloaded)
    {
        if (_scene is not { } scene)
        {
            Report("Tried to unload collection scene, but no actual scene is loaded!");
            onUnloaded?.Invoke();
            return;
        }
        Game.Current.Scenes.Unload(scene, _ =>
        {
            UnusedMemory.Free();
            Forget();
            onUnloaded?.Invoke();
        });
    }

    public void UnloadSceneWithFading(Action? onUnloaded)
    {
        if (_scene is null)
        {
            UnloadScene(onUnloaded);
            return;
        }
        var screen = LoadingScreen.Instance;
        screen.ShowWithFading(() => UnloadScene(() => screen.HideWithFading(() =>
        {
            LoadingScreenFader.Instance.EnableFader(false);
            onUnloaded?.Invoke();
        })));
    }

    private void Forget()
    {
        (_scene, CurrentScene, _currentSceneToken, _currentSceneName) = (null, null, null, "");
        InterfaceController.ToggleGameInteractions(enable: true, this);
    }

    private void Report(string fault) => BugTrack.NotifyError(BugData.Get(this).Add(fault));
}
