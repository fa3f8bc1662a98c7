using Engine;
using Kernova.UI;
using Match3.ECS;
using Mirel.App;
using UI.Setup.Error;

namespace Match3.Infrastructure;

/// <summary>
/// Plays the levels one after another, each until it is won. The window's title tells how the game stands.
/// </summary>
public sealed class LevelStarter : Component
{
    private const string Questline = "mainline";
    private const float PauseAfterWin = 0.5f;
    private const float PauseAfterLoss = 1.25f;

    private readonly LevelProgress _progress = LevelProgress.OfMainline;

    private Scene? _scene;
    private int _number;
    private bool? _isWon;
    private (int Level, int Moves, int Left) _told;

    /// <summary>The command line asks for levels in place of the game.</summary>
    public static bool IsWanted => Environment.GetCommandLineArgs().Contains("--level");

    /// <summary>The number of the first level to play, from 1; 0 for the player's next one. <c>--level N</c> on the command line.</summary>
    public int FirstLevel { get; set; } = ReadOption("--level", 0);

    /// <summary>The seed of every run; -1 for another one each time. <c>--seed N</c> on the command line.</summary>
    public int Seed { get; set; } = ReadOption("--seed", -1);

    protected override void OnStart()
    {
        _number = FirstLevel > 0 ? FirstLevel : _progress.Next;
        AudioManager.Instance.PlayM3Music();
        StartRoutine(PlayLevels());
    }

    protected override void OnFrame()
    {
        if (Game.Current.Window is { } window && Contexts.sharedInstance.state is { hasMoves: true } state)
            ShowState(window, state);
    }

    private IEnumerator<Wait> PlayLevels()
    {
        var order = ConfigLevelsOrder.Instance.QuestLines[Questline];
        while (true)
        {
            string name = order[(_number - 1) % order.Length].Split('|')[0];
            if (ConfigManager.GetConfig<JConfigTiledLevel>(LevelsCache.Path + name) is not { } record)
                yield break;
            var request = Game.Current.Scenes.Load(ObjectScene.MATCH3_LOCATION_NAME);
            yield return Wait.Until(request);
            if (request.Scene is not { } scene)
                yield break;
            Game.Current.Scenes.Current = scene;
            if (!TryBegin(name, record))
            {
                yield return Wait.Until(Game.Current.Scenes.Unload(scene));
                InterfaceController.Instance.ShowWindow(LevelBroken.Create(null));
                while (InterfaceController.Instance.HasActiveWindows)
                    yield return Wait.NextFrame;
                _number++;
                continue;
            }
            while (_isWon is null)
                yield return Wait.NextFrame;
            if (_isWon.Value)
                _progress.Win(_number, name, Contexts.sharedInstance.state.moves.Count);
            EngineLog.Info($"Level {name} {(_isWon.Value ? "won" : "lost")}");
            yield return Wait.Seconds(_isWon.Value ? PauseAfterWin : PauseAfterLoss);
            if (_isWon.Value)
                _number++;
        }
    }

    private static Wait Cover()
    {
        bool isCovered = false;
        LoadingScreen.ShowTips(() => isCovered = true);
        return Wait.Until(() => isCovered);
    }

    private bool TryBegin(string name, JConfigTiledLevel record)
    {
        try
        {
            return Begin(new M3Level(name, record));
        }
        catch (Exception e)
        {
            Log.Error($"Level {name} can't be played: {e}");
            return false;
        }
    }

    /// <summary>Whether the board stands.</summary>
    private bool Begin(M3Level level)
    {
        _isWon = null;
        var controller = Game.Current.Scenes.Find<Match3Controller>()!;
        controller.Init(Configuration.ViewPrefabs, Configuration.ViewHabits, level, new LevelRunParams { RandomSeed = Seed, UseBoardFade = ConfigMatch3.Instance.UseBoardFade });
        if (!controller.IsPlayable)
            return false;
        var border = UIBorder.Instance!;
        border.GameCompleted += isWon => _isWon = isWon;
        border.MovesEnded += () => _isWon = false;
        border.MoveMade += BeginOnce;
        border.OnUICreated();
        border.ShowRandomStartEffect();
        border.StartGameplay();
        return true;

        void BeginOnce()
        {
            border.MoveMade -= BeginOnce;
            LevelProgress.Begin(level.Name);
        }
    }

    private static int ReadOption(string name, int usual)
    {
        string[] arguments = Environment.GetCommandLineArgs();
        int option = Array.IndexOf(arguments, name);
        return option >= 0 && int.TryParse(arguments.ElementAtOrDefault(option + 1), out int value) ? value : usual;
    }

    private void ShowState(Window window, StateContext state)
    {
        int left = 0;
        foreach (var target in state.GetGroup(StateMatcher.Target))
            left += target.target.TargetAmount - target.counter.Value;
        if (_told == (_number, state.moves.Count, left))
            return;
        _told = (_number, state.moves.Count, left);
        var targets = state.GetGroup(StateMatcher.Target).GetEntities().OrderBy(static t => t.target.OrderId)
            .Select(static t => $"{(t.hasColor ? $"{t.color.Value}" : $"{t.target.Type}")} {t.counter.Value}/{t.target.TargetAmount}");
        window.Title = $"Mirel: level {_number}, {_told.Moves} moves, {string.Join(", ", targets)}";
    }
}

/// <summary>Plays levels in place of the game.</summary>
public sealed class StartLevelsCommand : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        ObjectScene.GetCurrentInstance()!.Owner.Active = false;
        Mirel.App.LoadingScreen.Instance.TurnOff();
        GameState.Instance.SetGameIsReady();
        Kernova.UI.InterfaceController.Instance.ShowMainUI(isShow: true, force: false);
        var levels = new SceneObject("Levels");
        levels.Add<LevelStarter>();
        if (Environment.GetCommandLineArgs().Contains("--tell-moves"))
            levels.Add<MoveTeller>();
        NotifySuccess();
    }
}
