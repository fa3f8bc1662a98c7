using GameCommands.KontagentCustomEvents;

namespace Match3.Infrastructure;

/// <summary>
/// Plays levels one after another, each until it is won, without a place around them: <c>--level 3 --seed 5</c> on the
/// command line. Whoever plays is asked nothing.
/// </summary>
public sealed class LevelsInOrder : Component, ILevelWindows
{
    private const float PauseAfterWin = 0.5f;
    private const float PauseAfterLoss = 1.25f;

    /// <summary>The command line asks for levels in place of the game.</summary>
    public static bool IsWanted => CommandLine.Has("--level");

    /// <summary>The number of the next level to play, from 1; 0 for the player's own.</summary>
    public int Number { get; set; } = CommandLine.Number("--level", 0);

    /// <summary>The seed of every attempt; -1 for another one each time.</summary>
    public int Seed { get; set; } = CommandLine.Number("--seed", -1);

    public void ShowStart(M3Level level, BOOSTER_TYPE[] chosen, bool isAfterLoss, Action<BOOSTER_TYPE[]?> onAnswer) =>
        StartRoutine(After(PauseAfterLoss, () => onAnswer(chosen)));

    public void ShowWin(M3Level level, Action onClosed) => StartRoutine(After(PauseAfterWin, onClosed));

    public void ShowLives(string? lostLevel, Action onClosed)
    {
        PortfolioManager.Instance.SetLives(1);
        onClosed();
    }

    public void ShowEnd(TokenEndLevelsMessage message)
    {
    }

    protected override void OnStart()
    {
        LevelNeighbours.Windows = this;
        if (Number == 0)
            Number = M3LevelController.CurrentLevelId;
        PlayNext();
    }

    private static IEnumerator<Wait> After(float seconds, Action action)
    {
        yield return Wait.RealSeconds(seconds);
        action();
    }

    private void PlayNext()
    {
        var order = ConfigLevelsOrder.Instance.QuestLines["mainline"];
        // A new level may not stand in the order yet.
        string name = Number > order.Length && ConfigManager.IsConfigExist($"{LevelsCache.Path}{Number}")
            ? $"{Number}"
            : order[(Number - 1) % order.Length].LevelName;
        var level = new M3Level(name, $"{Number}", new TrackParams(Match3LevelSource.CheatPanel), ended =>
        {
            // One that is lost with the last life, or can't be played, is left.
            Number += ended.IsLost ? 0 : 1;
            PlayNext();
        })
        { Seed = Seed };
        StartMatch3Command.Execute(level.SetShouldSkipLevelDescription(true));
    }
}

/// <summary>Plays levels in place of the game.</summary>
public sealed class StartLevelsCommand : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        ObjectScene.GetCurrentInstance()!.Owner.Active = false;
        Mirel.Travel.LoadingScreen.Instance.TurnOff();
        GameState.Instance.SetGameIsReady();
        Game.Current.Scenes.Keep<LevelsInOrder>("Levels");
        NotifySuccess();
    }
}
