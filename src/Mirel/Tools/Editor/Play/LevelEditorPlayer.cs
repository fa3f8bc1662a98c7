/*
 * Takes an edited level through one test game at a time. BuildTestLevel converts it, Play hides
 * the editor and loads the match scene, and SetUp, called back with that scene, starts the level
 * and subscribes to its moves, targets and end. Progress events redraw the text; an end event
 * leads through a short pause to Stop, which unloads the scene, shows the editor again and may
 * also be called earlier, even during loading.
 */
using Match3;
using Match3.ECS;
using Match3.ECS.Listeners;
using Match3.Elements;

namespace LevelEditor;

/// <summary>
/// Plays the edited level on the game's own board, with the editor hidden meanwhile. The end of the game leads back as the button does.
/// Nothing is earned and nothing is saved.
/// </summary>
public sealed class LevelEditorPlayer : Component, ILevelEditorPlayer, IGameCompleteListener, IMovesListener, ITargetListener
{
    private const string TestLevelName = "leveleditor_test";
    private const float PauseAtEnd = 1.25f;

    [Authored] private SceneObject _editorRoot;
    [Authored] private SceneObject _boardRoot;
    [Authored] private SceneObject _loadingLabel;
    [Authored] private SceneObject _returnButton;

    /// <summary>How the level stands: the game's own display is not here.</summary>
    [Authored] private Text _progress;

    private M3Level? _level;
    private Scene? _match3Player;
    private ListenersHolder? _listeners;
    private bool _isPlaying;
    /// <summary>
    /// Tells loads apart: after Play, Stop and Play again it is 2, so the first scene, arriving
    /// with 1, is unloaded and not played.
    /// </summary>
    private int _run;

    /// <summary>
    /// When Convert throws, the field is not assigned and an earlier level stays, so don't call
    /// Play after a failure.
    /// </summary>
    public void BuildTestLevel(Board board, LevelSettings settings) =>
        _level = new M3Level(TestLevelName, EditorLevelSaver.Convert(board, settings));

    public void Play()
    {
        if (_isPlaying || _level is null)
            return;
        _isPlaying = true;
        Time.Scale = 1;
        ShowEditor(false);
        int run = ++_run;
        Game.Current.Scenes.Load(ObjectScene.MATCH3_LOCATION_NAME, scene => SetUp(scene, run));
    }

    public void Stop()
    {
        if (!_isPlaying)
            return;
        // Cleared first, so a scene still loading is turned away in SetUp; _match3Player is null
        // then and there is nothing to unload here.
        _isPlaying = false;
        // Ends a waiting StopLater too, which could otherwise stop the next game.
        StopRoutines();
        _listeners?.Dispose();
        _listeners = null;
        ShowEditor(true);
        _loadingLabel.Active = false;
        if (_match3Player is { } scene)
            Game.Current.Scenes.Unload(scene, static _ => UnusedMemory.Free());
        _match3Player = null;
    }

    void IGameCompleteListener.OnGameComplete(bool isWin) => LevelFinished();

    void IMovesListener.OnMovesChanged(int amount) => ShowProgress();

    void IMovesListener.OnMoveMade()
    {
    }

    void IMovesListener.OnNoMovesLeft() => LevelFinished();

    void ITargetListener.OnTargetCollected(int targetIndex, Vector2 itemPosition, IntVector2 size, Match3.Infrastructure.Target targetType) => ShowProgress();

    void ITargetListener.OnTargetMissed(int targetIndex) => ShowProgress();

    protected override void OnCreated() => M3LevelEditor.LevelEditorPlayer = this;

    private void SetUp(Scene? scene, int run)
    {
        // The designer may have gone back while it loaded, and even have begun anew.
        if (!_isPlaying || run != _run || scene is null)
        {
            if (scene is not null)
                Game.Current.Scenes.Unload(scene);
            return;
        }
        // Kept before the level is tried, since Stop unloads only what stands here when the level
        // proves unplayable.
        _match3Player = scene;
        Game.Current.Scenes.Current = scene;
        var controller = Game.Current.Scenes.Find<Match3Controller>()!;
        controller.Init(Configuration.ViewPrefabs, Configuration.ViewHabits, _level, new LevelRunParams
        {
            RandomSpy = RandomSpyView.CreateOnObject(controller.Owner),
            SkipBonusTime = true,
        });
        if (!controller.IsPlayable)
        {
            Stop();
            return;
        }
        _listeners = new ListenersHolder(Contexts.sharedInstance.listeners);
        _listeners.Subscribe<IGameCompleteListener>(this);
        _listeners.Subscribe<IMovesListener>(this);
        _listeners.Subscribe<ITargetListener>(this);
        LevelLoaded();
        UIBorder.Instance?.StartGameplay();
    }

    private void LevelLoaded()
    {
        _loadingLabel.Active = false;
        ShowProgress();
    }

    private void ShowProgress()
    {
        var state = Contexts.sharedInstance.state;
        // Counts are capped at the goal: 12 collected of 10 shows as 10 / 10.
        _progress.Value = string.Join('\n', state.GetTargetsSortedByPriority()
            .Select(static target => $"{(target.hasColor ? $"{target.color.Value}" : TargetKinds.NameOf(target.target.Type))} {Math.Min(target.counter.Value, target.target.TargetAmount)} / {target.target.TargetAmount}")
            .Prepend($"Moves {state.moves.Count}"));
    }

    private void LevelFinished()
    {
        // If both end events come, restarting the pause leaves a single StopLater.
        StopRoutines();
        StartRoutine(StopLater());
    }

    private IEnumerator<Wait> StopLater()
    {
        yield return Wait.RealSeconds(PauseAtEnd);
        Stop();
    }

    private void ShowEditor(bool isShown)
    {
        (_editorRoot.Active, _boardRoot.Active) = (isShown, isShown);
        (_loadingLabel.Active, _returnButton.Active) = (!isShown, !isShown);
        // Emptied both ways, so the last game's progress doesn't show while the next one loads.
        _progress.Value = "";
    }
}
