using System.Globalization;
using KontagentCustomEvents;

namespace Mirel.Economy;

public sealed partial class PortfolioManager
{
    private bool _isLevelExceededErrorSended;
    private bool _isCheckingLevel;

    /// <summary>Gets the experience, and whether it may show at once.</summary>
    public event Action<int, bool>? OnExperienceChanged;

    /// <summary>Gets the new level and its name.</summary>
    public event Action<int, string>? OnLevelChanged;

    /// <summary>Null when it cannot be read.</summary>
    public static JConfigLevels? LevelConfig => ConfigManager.FindConfig<JConfigLevels>(JConfigLevels.CONFIG_PATH);

    /// <summary>In total: a new level takes nothing away.</summary>
    public int ExperienceAmount
    {
        get => SaveFacade.UserInfo.Exp ?? 0;
        set
        {
            SaveFacade.Instance.KeepTogether(() =>
            {
                SaveFacade.UserInfo.Exp = value;
                CheckLevelUp();
            });
            foreach (var listener in Delegate.EnumerateInvocationList(OnExperienceChanged))
                EngineLog.Guard((listener, ExperienceAmount), static call => call.listener(call.ExperienceAmount, false));
        }
    }

    /// <summary>From 1. It never goes down.</summary>
    public int ExperienceLevel
    {
        get => int.Max(SaveFacade.UserInfo.Level ?? 1, 1);
        private set => SaveFacade.UserInfo.Level = value;
    }

    public string ExperienceLevelName => LevelConfig?.Levels is { } levels && ExperienceLevel < levels.Count
        ? levels[ExperienceLevel - 1].Name
        : ExperienceLevel.ToString(CultureInfo.InvariantCulture);

    /// <summary>The place in the table of the level in which the experience lies.</summary>
    public int LevelIndexByExp
    {
        get
        {
            if (LevelConfig?.Levels is not { Count: > 0 } levels)
                return 0;
            int index = levels.FindIndex(level => ExperienceAmount < level.Exp);
            return index < 0 ? levels.Count - 1 : index;
        }
    }

    /// <summary>How full the current level is, from 0 to 1.</summary>
    public float ExpProgress
    {
        get
        {
            if (LevelConfig?.Levels is not { } levels || ExperienceLevel >= levels.Count)
                return 1;
            int end = levels[ExperienceLevel - 1].Exp;
            int start = LevelIndexByExp >= 1 ? levels[LevelIndexByExp - 1].Exp : 0;
            return end - start < 1 ? 0 : float.Clamp((ExperienceAmount - start) / (float)(end - start), 0, 1);
        }
    }

    /// <summary>Gives every level that the experience has reached. Rewards can bring more experience: it counts in the same run.</summary>
    public void CheckLevelUp()
    {
        if (_isCheckingLevel)
            return;
        if (LevelConfig?.Levels is not { } levels)
        {
            Log.Error(this, "Corrupted level config or not found!!");
            return;
        }
        _isCheckingLevel = true;
        try
        {
            while (ExperienceAmount >= 1)
            {
                if (ExperienceLevel >= levels.Count)
                {
                    SendMaxLevelExceededError();
                    return;
                }
                if (ExperienceAmount < levels[ExperienceLevel - 1].Exp)
                    return;
                RaiseLevel(levels[ExperienceLevel]);
            }
        }
        finally
        {
            _isCheckingLevel = false;
        }
    }

    /// <summary>Once in a run.</summary>
    public void SendMaxLevelExceededError()
    {
        if (_isLevelExceededErrorSended)
            return;
        _isLevelExceededErrorSended = true;
        BugTrack.NotifyError(BugData.Get(this).Add($"Level {ExperienceLevel} exceeded max config level {LevelConfig?.Levels.Count ?? 0}"));
    }

    /// <summary>The level goes first: whatever fails after it, its reward is not given again.</summary>
    private void RaiseLevel(LevelData reached)
    {
        int left = ExperienceLevel;
        ExperienceLevel = left + 1;
        new TrackLevelProgressCommand(reached.Name, TrackLevelProgressCommand.LevelTrackingCommand.Start).Execute();
        AddItems(reached.Reward, $"TokenLevel {left}", ItemTypeEnum.PRIZE, isNeedDrop: false);
        new TrackInventoryReceivePrizeListCommand<TokenReward>(reached.Reward, PrizeSourceType.Level_Up, reached.Name).Execute();
        foreach (var listener in Delegate.EnumerateInvocationList(OnLevelChanged))
            EngineLog.Guard((listener, ExperienceLevel, ExperienceLevelName), static call => call.listener(call.ExperienceLevel, call.ExperienceLevelName));
        EngineLog.Guard(ExperienceLevel, static level => Stats.SetParam(StatParam.experience_level, level));
    }
}
