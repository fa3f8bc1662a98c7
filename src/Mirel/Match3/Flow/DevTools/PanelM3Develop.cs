using Match3.ECS;
using Match3.ECS.Components.Reactions;
using Match3.Hud;
using Mirel.Debuggers;
using UI.Setup.Match3;

namespace Match3.Infrastructure;

/// <summary>
/// The developers' panel over a level: how fast time runs, what a tap does to the board, and the record that is being
/// played. Players never have it.
/// </summary>
public sealed class PanelM3Develop : GuiPanel
{
    private const float Width = 224;
    private const int ToolsInRow = 7;

    private static readonly float[] TimeScales = [0, 0.25f, 1, 2, 5];
    private static readonly string[] TimeNames = ["0", "¼", "1", "2", "5"];
    private static readonly string[] Numbers = [.. Enumerable.Range(0, 20).Select(static number => $"{number}")];
    private static int _timeButton = 2;
    private static bool _isOpen;

    private BoardM3ActionButton[] _tools = [];
    private long[] _steps = [];
    private string _replayText = "";
    private long _nextTick;

    /// <summary>What a tap on the board does; it outlives the level.</summary>
    public static DevBoardAction SelectedAction { get; private set; }

    public static bool HaveActiveRecord => GameRecordHandler.CurrentRecordName.Length > 0;

    [AlwaysAlive]
    private static Match3Controller? M3Controller => UIBorder.Instance?.Get<Match3Controller>();

    private BoardM3ActionButton? ToolInHand => Array.Find(_tools, static tool => tool.ThisAction == SelectedAction);

    private static Contexts Board => Contexts.sharedInstance;

    /// <summary>Not while a level comes or goes.</summary>
    private static bool CanPlay => !ObjectScene.IsSceneLoading && !UIBorder.IsGameComplete;

    public override float Scale => DevSkin.Scale;

    public void TimeButtonSelected(int index)
    {
        _timeButton = index;
        Time.Scale = TimeScales[index];
    }

    /// <summary>The same tool again puts it away.</summary>
    public void SetBoardAction(DevBoardAction action) => SelectedAction = action == SelectedAction ? DevBoardAction.None : action;

    public void SetNoneAction() => SelectedAction = DevBoardAction.None;

    public void WinLevel()
    {
        if (ObjectScene.CurrentM3Level is not { } level || !CanPlay)
            return;
        UIBorder.CompleteGameFromUI();
        level.WinMatch3();
    }

    public void IncreaseMoves() => Board.state.ReplaceMoves(Board.state.moves.Count + 1);

    public void DecreaseMoves() => Board.state.ReplaceMoves(Board.state.moves.Count - 1);

    public void ShuffleBoard()
    {
        // It is on its way already.
        if (Board.input.IsBlockedBy(InputBlocker.ShuffleGems) || Board.state.moveAvailabilityEntity!.hasDelay)
            return;
        Board.state.ReplaceMoveAvailability(MoveCheckState.NeedShuffle);
        Board.state.moveAvailabilityEntity!.StartDelay(Configuration.Settings.ShuffleGemsDelayTicks);
    }

    public void SwitchBonusTimeEnabled()
    {
        bool wasOff = Configuration.IsBonusTimeOff;
        (Configuration.IsBonusTimeOff.Value, Board.state.isBonusTimeNeeded) = (!wasOff, wasOff);
    }

    public void SwitchReplayAutoForward() => Configuration.IsReplayAutoForward.Value = !Configuration.IsReplayAutoForward;

    /// <summary>The same board from its beginning.</summary>
    public void PlayAgain()
    {
        if (ObjectScene.CurrentM3Level is not { } level || !CanPlay)
            return;
        level.Seed = Board.recording.recordState.RandomSeed;
        M3Controller?.RestartSystems();
        ObjectScene.RestartMatch3();
    }

    /// <summary>The record that was last saved, or that is being played, from its beginning.</summary>
    public void LoadBoard()
    {
        if (HaveActiveRecord && CanPlay)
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

    public void StopReplay() => ContextsHelper.ClearEntities([.. Board.recording.GetEntities(RecordingMatcher.RecordReplay)]);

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
        if (CheatController.AreToolsOpen)
            _tools = [.. Enum.GetValues<DevBoardAction>().Where(static action => action != DevBoardAction.None).Select(action => new BoardM3ActionButton(this, action))];
        else
            Owner.Destroy();
    }

    protected override void OnEnabled()
    {
        if (CheatController.AreToolsOpen)
            TimeButtonSelected(_timeButton);
    }

    protected override void OnFrame()
    {
        // A window that closes lets time run as usual.
        if (Time.Scale == 1 && UIBorder.IsGameStarted && CanPlay)
            Time.Scale = TimeScales[_timeButton];
        _steps = GetReplayTicks();
        if (_steps.Length == 0)
        {
            _replayText = "";
            return;
        }
        long now = Board.state.hasTick ? Board.state.tick.Current : 0;
        if (_nextTick < now)
            _nextTick = Array.Find(_steps, tick => tick > now);
        _replayText = $"Moves {_steps.Count(tick => tick < now)} / {_steps.Length}"
            + (_nextTick == 0 ? "" : $", next in {MathF.Ceiling((_nextTick - now) / (float)Configuration.Settings.TickRate):0} s");
    }

    protected override void Draw(Gui gui)
    {
        if (ObjectScene.IsSceneLoading)
            return;
        var skin = DevSkin.Current;
        if (!_isOpen)
        {
            using (gui.Area(new Rect(20, 20, 60, 34)))
                _isOpen = gui.Button("Dev", skin.Button, new GuiSize(Height: 30));
            DrawToolInHand(gui);
            return;
        }
        DrawCoordinates(gui);
        using (gui.Area(new Rect(12, 12, Width, _replayText.Length > 0 ? 404 : 380), skin.Panel))
        {
            using (gui.Row())
            {
                _isOpen = !gui.Button("Dev", skin.Button, new GuiSize(56, 30));
                gui.FlexibleSpace();
            }
            Heading(gui, "Speed");
            DrawSpeed(gui);
            Heading(gui, "Level");
            DrawLevel(gui);
            Heading(gui, ToolInHand?.Name ?? "Board");
            DrawBoard(gui);
            Heading(gui, "Replay");
            DrawReplay(gui);
            if (_replayText.Length > 0)
                Heading(gui, _replayText);
        }
    }

    /// <summary>Columns above the board and rows beside it, as records count them. Under a window they are left out, for they would lie over it.</summary>
    private void DrawCoordinates(Gui gui)
    {
        if (ObjectScene.CurrentM3Level?.Config is not { } level || ViewFacade.Board.Alive() is not { ActiveInTree: true } || CheatController.IsPanelUnfolded)
            return;
        for (int x = 0; x < level.Column; x++)
            Write(new IntVector2(x, -1), x);
        for (int y = 0; y < level.Row; y++)
            Write(new IntVector2(-1, y), y);

        void Write(IntVector2 cell, int number)
        {
            var pixel = BoardPlaces.ToScreen(cell);
            gui.Label(Rect.Around(new Vector2(pixel.X, Screen.Height - pixel.Y) / Scale, new Vector2(30, 20)), Numbers[number], DevSkin.Current.Text);
        }
    }

    private static void Heading(Gui gui, string text) => gui.Label(text, DevSkin.Current.Heading, new GuiSize(Height: 26));

    private static bool Button(Gui gui, string text, bool isOn = false) =>
        gui.Button(text, isOn ? DevSkin.Current.Chosen : DevSkin.Current.Button, new GuiSize(1, 30, Stretch: true));

    private void DrawSpeed(Gui gui)
    {
        using (gui.Row())
        {
            for (int i = 0; i < TimeScales.Length; i++)
            {
                if (Button(gui, TimeNames[i], i == _timeButton))
                    TimeButtonSelected(i);
            }
        }
    }

    private void DrawLevel(Gui gui)
    {
        using (gui.Row())
        {
            if (Button(gui, "−"))
                DecreaseMoves();
            if (Button(gui, "+"))
                IncreaseMoves();
            if (Button(gui, "Win"))
                WinLevel();
            if (Button(gui, "Again"))
                PlayAgain();
        }
    }

    private void DrawBoard(Gui gui)
    {
        for (int first = 0; first < _tools.Length; first += ToolsInRow)
        {
            using (gui.Row())
            {
                foreach (var tool in _tools.AsSpan(first, ToolsInRow))
                    tool.Draw(gui);
            }
        }
        using (gui.Row())
        {
            if (Button(gui, "Shuffle"))
                ShuffleBoard();
            if (Button(gui, Configuration.IsBonusTimeOff ? "Bonus off" : "Bonus on"))
                SwitchBonusTimeEnabled();
        }
    }

    private void DrawReplay(Gui gui)
    {
        using (gui.Row())
        {
            if (Button(gui, "Save"))
                SaveBoard();
            if (Button(gui, "Replay"))
                LoadBoard();
        }
        using (gui.Row())
        {
            if (Button(gui, "Forward"))
                SetMovesForward();
            if (Button(gui, "End"))
                StopReplay();
            if (Button(gui, "Auto", Configuration.IsReplayAutoForward))
                SwitchReplayAutoForward();
        }
    }

    /// <summary>Beside the folded panel. A tap puts the tool away.</summary>
    private void DrawToolInHand(Gui gui)
    {
        if (ToolInHand is not { } tool)
            return;
        using (gui.Area(new Rect(84, 20, 40, 34)))
        using (gui.Row())
            tool.Draw(gui);
    }

    private static long[] GetReplayTicks()
    {
        var steps = Board.recording.GetEntities(RecordingMatcher.RecordReplay);
        return steps.Length == 0 ? [] : [.. steps.Select(static step => step.recordTick.Value).Order()];
    }
}
