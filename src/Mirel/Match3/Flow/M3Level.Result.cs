using GameCommands.KontagentCustomEvents;
using KontagentCustomEvents;

namespace Match3.Infrastructure;

public sealed partial class M3Level
{
    private const int FirstLevelCoins = 50;
    private const string WinLevel = "win_level";

    /// <summary>In the game that has reached the targets, where that was an earlier one.</summary>
    private int _movesLeftBefore = 1;

    /// <summary>Crystals for the win, with those from the board.</summary>
    public int CoinsReward { get; private set; }

    public int EnergyReward { get; private set; }

    /// <summary>On the board, in this attempt.</summary>
    public int CollectedCoins { get; set; }

    /// <summary>When the targets were reached.</summary>
    private int MovesLeft => stats?.movesLeft ?? _movesLeftBefore;

    private static TokenLevelReward LevelReward => ConfigMatch3.Instance.LevelReward;

    /// <summary>What a won level leaves behind, whoever has won it.</summary>
    public static void CompleteM3Level(string level)
    {
        SaveFacade.Match3.AddCompletedLevel(level);
        SignalsContext.Dispatch(EventEnum.Match3LevelCompleted, level);
        SignalsContext.Dispatch(EventEnum.Accumulate, WinLevel);
        LevelsCache.Clear(level);
    }

    /// <summary>In crystals. The next level of the order decides, whichever is played.</summary>
    public static int GetCoinsRewardAmount(bool isWin) => !isWin ? 0
        : M3LevelController.CurrentLevelId == 1 ? FirstLevelCoins
        : M3LevelController.IsCurrentLevelHard ? LevelReward.HardLevelCoins
        : LevelReward.UsualLevelCoins;

    public static int GetEnergyRewardAmount(bool isWin)
    {
        if (!EnergyFeature.IsActive)
            return 0;
        if (!isWin)
            return AbilitiesManager.Instance.IsEndlessLives ? 0 : LevelReward.LoseLevelEnergy;
        return M3LevelController.IsCurrentLevelHard ? LevelReward.HardLevelEnergy : LevelReward.UsualLevelEnergy;
    }

    public void WinMatch3()
    {
        WinInternal();
        AudioManager.Instance.StopM3Music();
        AudioManager.PlaySound(SoundEnum.Win);
        LevelNeighbours.Windows.ShowWin(this, StartNextLevelOrClose);
    }

    /// <summary>A win without play.</summary>
    public void WinMatch3Silent()
    {
        Starting?.Invoke();
        WinInternal();
        CloseMatch3Game();
    }

    public void LoseMatch3()
    {
        LoseInternal();
        if (!PortfolioManager.Instance.HasLives)
        {
            CloseMatch3Game();
            return;
        }
        AudioManager.Instance.StopM3Music();
        if (TrySuggestStartingBoosters())
            return;
        ShowStartMatch3Window([]);
        AudioManager.PlaySound(M3SoundEnum.Lose);
    }

    /// <summary>Only books the loss.</summary>
    public void LoseMatch3Debug() => LoseInternal();

    /// <summary>From here on the level is as good as won: the next start settles it if the game ends now.</summary>
    /// <param name="boosters">What bonus time is about to set off.</param>
    public void MarkTargetsReached(int boosters)
    {
        var rest = new TokenLevelRest { Moves = MovesLeft, Boosters = boosters };
        // An object settles its level itself.
        if (_trackData is { SourceType: not (Match3LevelSource.LocationObject or Match3LevelSource.CheatPanel) })
            SaveFacade.Match3.UnsettledWin = new TokenUnsettledWin { Level = Name, CoinsCollected = CollectedCoins, Rest = rest };
        SaveFacade.Match3.MarkTargetsReached(Name, CollectedCoins, rest);
        SaveLoop.SaveTo(SaveFlags.Disk);
    }

    /// <summary>The game has ended between the last move and the win: what was still to come is added to the coins.</summary>
    public M3Level GoOnFrom(TokenLevelRest? rest)
    {
        if (rest is null)
            return this;
        _movesLeftBefore = rest.Moves;
        if (Config is { } level)
            CollectedCoins += BonusTimeRun.CountCoins(level, rest.Boosters);
        return this;
    }

    /// <summary>All of it comes into the save, or nothing.</summary>
    private void WinInternal() => Book(() =>
    {
        _state = State.Win;
        SaveFacade.DailyQuests.AddCompletedLevel(Name, MovesLeft);
        CoinsReward = GetCoinsRewardAmount(isWin: true) + CollectedCoins;
        PortfolioManager.Instance.AddItemWithoutDrop(PortfolioManager.RESOURCES_CRYSTAL, CoinsReward, ItemTypeEnum.PRIZE);
        ReportCrystals();
        GiveEnergy();
        CalcStatsAndTrack();
        SaveFacade.Match3.UnsettledWin = null;
        CompleteM3Level(Name);
    });

    private void LoseInternal() => Book(() =>
    {
        _state = State.Lose;
        SaveFacade.Match3.ClearSessionFirstMove(Name);
        PortfolioManager.Instance.SpendLife();
        GiveEnergy();
        CalcStatsAndTrack();
        SignalsContext.Dispatch(EventEnum.Accumulate, WinLevel, -1);
    });

    private void Book(Action result)
    {
        SaveFacade.Instance.KeepTogether(result);
        SaveLoop.SaveTo(SaveFlags.Disk);
        EngineLog.Info($"Level {Name} {(IsWin ? "won" : "lost")}");
    }

    private void ReportCrystals()
    {
        BankTrackingCacheManager.CacheItem(new PaymentSource("m3level", Name, "level_won"));
        (BankTrackingCacheManager.CachedData.Origin, BankTrackingCacheManager.CachedData.BonusCrystals) = ("prize", CoinsReward);
        new TrackReceiveCurrencyCommand(CoinsReward).Execute();
        BankTrackingCacheManager.ClearCache();
    }

    private void GiveEnergy()
    {
        EnergyReward = GetEnergyRewardAmount(IsWin);
        if (EnergyReward == 0)
            return;
        PortfolioManager.Instance.AddItemWithoutDrop(PortfolioManager.RESOURCES_ENERGY, EnergyReward, ItemTypeEnum.PRIZE);
        new TrackReceiveEnergyByM3Command(EnergyReward, Name).Execute();
        // No window will show it.
        if (!IsWin && !PortfolioManager.Instance.HasLives)
            EconomyNeighbours.Drops.Show(PortfolioManager.RESOURCES_ENERGY, EnergyReward);
    }

    private void CalcStatsAndTrack()
    {
        if (stats is null)
            return;
        if (UIBorder.Instance is { } border)
            stats.time = (float)(Time.Now - border.LevelStartTime);
        if (IsLost && Contexts.sharedInstance.state is { } state)
        {
            var targets = state.GetTargetsSortedByPriority();
            (stats.target_1, stats.target_2) = (ReachedPart(0), ReachedPart(1));

            float? ReachedPart(int index) => targets.ElementAtOrDefault(index) is { } target ? target.counter.Value / (float)target.target.TargetAmount : null;
        }
        Track(IsWin ? LevelEndType.Win : LevelEndType.Lose);
        new TrackMatch3ReplayCommand(Name, stats.endType, SaveFacade.Match3.LastLevelRecord.WriteForReport()).Execute();
    }

    private void Track(LevelEndType endType)
    {
        if (stats is null)
            return;
        stats.endType = endType;
        new TrackMatch3FinishCommand(Name, stats).Execute();
    }

    /// <summary>The last life is worth a booster.</summary>
    private bool TrySuggestStartingBoosters()
    {
        if (PortfolioManager.Instance.LivesAmount != 1 || AbilitiesManager.Instance.IsEndlessLives || LevelNeighbours.Boosters.AllM3BoostersAreLocked)
            return false;
        LevelNeighbours.Windows.SuggestBooster(this, booster => ShowStartMatch3Window(booster is { } chosen ? [chosen] : []));
        return true;
    }
}
