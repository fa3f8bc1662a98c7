using Engine;
using Kernova.UI;
using Match3.ECS;
using Match3.ECS.Components.Reactions;
using Match3.ECS.Components.State;
using Match3.ECS.Extensions;
using Mirel.App;
using UI.Setup.Match3;

namespace Match3.Infrastructure;

/// <summary>
/// The developers' panel over a level, in games started with <c>--debug</c>: how fast time runs, what a tap does to the
/// board, and the record that is being played. It is template "match3/develop".
/// </summary>
public sealed class PanelM3Develop : Component
{
    private static readonly float[] TimeScales = [0, 0.25f, 1, 2, 5];
    private static int _timeButton = 2;

    [Authored] private SceneObject _panel = null!;
    [Authored] private Text _replayText = null!;
    [Authored] private Text _tool = null!;
    [Authored] private Text _bonusTime = null!;
    [Authored] private Text _autoForward = null!;

    private long _nextTick;

    /// <summary>What a tap on the board does; it outlives the level.</summary>
    public static DevBoardAction SelectedAction { get; private set; }

    public static bool HaveActiveRecord => GameRecordHandler.CurrentRecordName.Length > 0;

    [AlwaysAlive]
    private static Match3Controller? M3Controller => UIBorder.Instance?.Get<Match3Controller>();

    private static Contexts Board => Contexts.sharedInstance;

    public void SetTimeZero() => TimeButtonSelected(0);

    public void SetTimeSlow() => TimeButtonSelected(1);

    public void SetTimeNormal() => TimeButtonSelected(2);

    public void SetTimeDouble() => TimeButtonSelected(3);

    public void SetTimeFivefold() => TimeButtonSelected(4);

    public void TimeButtonSelected(int index)
    {
        _timeButton = index;
        Time.Scale = TimeScales[index];
    }

    /// <summary>The same tool again puts it away.</summary>
    public void SetBoardAction(DevBoardAction action)
    {
        SelectedAction = action == SelectedAction ? DevBoardAction.None : action;
        _tool.Value = $"{SelectedAction}";
    }

    /// <summary>Goes through all tools.</summary>
    public void SelectNextTool() => SetBoardAction(SelectedAction == DevBoardAction.Explode ? SelectedAction : SelectedAction + 1);

    public void SetNoneAction() => SetBoardAction(SelectedAction);

    public void SwitchPanel() => _panel.Active = !_panel.Active;

    public void IncreaseMoves() => Board.state.ReplaceMoves(Board.state.moves.Count + 1);

    public void DecreaseMoves() => Board.state.ReplaceMoves(Board.state.moves.Count - 1);

    public void ShuffleBoard()
    {
        Board.state.ReplaceMoveAvailability(MoveCheckState.NeedShuffle);
        Board.state.moveAvailabilityEntity!.StartDelay(Configuration.Settings.ShuffleGemsDelayTicks);
    }

    public void SwitchBonusTimeEnabled()
    {
        bool wasOff = Configuration.IsBonusTimeOff;
        (Configuration.IsBonusTimeOff.Value, Board.state.isBonusTimeNeeded) = (!wasOff, wasOff);
        UpdateSwitches();
    }

    public void SwitchReplayAutoForward()
    {
        Configuration.IsReplayAutoForward.Value = !Configuration.IsReplayAutoForward;
        UpdateSwitches();
    }

    /// <summary>The record that was last saved, or that is being played, from its beginning.</summary>
    public void LoadBoard()
    {
        if (HaveActiveRecord)
            ObjectScene.RestartMatch3();
    }

    /// <summary>Keeps the game so far as a record.</summary>
    public void SaveBoard() => InterfaceController.Instance.ShowWindow(new Match3CheatsEnterSaveName(name =>
    {
        var record = GameRecordHandler.GetCurrentData();
        record.LevelConfig = ObjectScene.CurrentM3Level?.TiledConfig;
        record.SpiedRandom = M3Controller?.GetRandomSpyLogs();
        record.Environment = GameRecordData.RecordEnvironment.Current();
        GameRecordHandler.SaveRecordToFile(record, name);
        GameRecordHandler.CurrentRecordName = name;
    }));

    public void StopReplay()
    {
        foreach (var step in Board.recording.GetEntities(RecordingMatcher.RecordReplay))
            step.Destroy();
    }

    /// <summary>Lets the board run until just before the next step of the record.</summary>
    public void SetMovesForward()
    {
        long now = Board.state.tick.Current;
        long target = GetReplayTicks().FirstOrDefault(tick => tick >= now);
        if (now >= target)
        {
            Log.Error($"Can't wind forward from {now} to {target}");
            return;
        }
        while (Board.state.tick.Current is var tick && tick < target - 1)
        {
            M3Controller?.DebugExecuteSystems();
            if (Board.state.tick.Current == tick)
                return;
        }
    }

    protected override void OnCreated()
    {
        if (!SysConsts.IsDebug)
            Owner.Destroy();
    }

    protected override void OnEnabled()
    {
        if (SysConsts.IsDebug)
        {
            TimeButtonSelected(_timeButton);
            UpdateSwitches();
        }
    }

    protected override void OnFrame()
    {
        long[] ticks = GetReplayTicks();
        long now = Board.state.hasTick ? Board.state.tick.Current : 0;
        if (_nextTick < now)
            _nextTick = Array.Find(ticks, tick => tick > now);
        _replayText.Value = ticks.Length == 0 ? ""
            : $"Moves {ticks.Count(tick => tick < now)} / {ticks.Length}\n"
                + (_nextTick == 0 ? "" : $"Next move: {MathF.Ceiling((_nextTick - now) / (float)Configuration.Settings.TickRate):0} s");
    }

    private void UpdateSwitches()
    {
        _bonusTime.Value = Configuration.IsBonusTimeOff ? "OFF" : "ON";
        _autoForward.Value = Configuration.IsReplayAutoForward ? "Auto >" : "Auto";
    }

    private static long[] GetReplayTicks() => [.. Board.recording.GetEntities(RecordingMatcher.RecordReplay).Select(static step => step.recordTick.Value).Order()];
}
