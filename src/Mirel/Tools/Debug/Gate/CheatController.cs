using Kernova.Analytics;
using Kernova.Connection;
using UI.Setup.Dev;

namespace Mirel.Debuggers;

/// <summary>
/// Keeps players out of the developers' tools. Two hidden inputs knock: several fingers that tap at once, and two invisible
/// buttons in the settings. The panel opens for those whom the content server's list names, and for everybody in games
/// started with <c>--debug</c>, where F1 knocks, too.
/// </summary>
public sealed class CheatController : MBSingleton<CheatController>
{
    private const int TouchesAtOnce = 4;
    private const int CHEAT_TAPS_TO_OPEN = TouchesAtOnce;
    private const int CHEAT_BUTTON_TAPS_TO_OPEN = 6;
    private const float HEIGHT_PERCENT_FOR_CHEAT_TAPS = 0.6f;
    private const string ConsoleTemplate = "tools/console";
    private const string CONSOLE_PREFS_KEY = "cheats_show_console";

    private bool _isWindowActive;
    private int _cheatPressCounter;

    /// <summary>The side that is expected next: true for the left one.</summary>
    private bool _pressChecker;

    private Vector2 _cheatsTouchStartPos;
    private int _tapCount;
    private bool _isConsoleAwaited;

    /// <summary>The panel has opened or closed.</summary>
    public event Action<bool>? OnCheatsToggle;

    /// <summary>The cheats are open, folded up or not.</summary>
    public static bool IsPanelOpen => HasInstance() && Instance.IsWindowActive;

    /// <summary>Their buttons lie over the game.</summary>
    public static bool IsPanelUnfolded => IsPanelOpen && Game.Current.Scenes.Find<WindowCheats>() is { IsCollapsed: false };

    /// <summary>What only developers see may show now.</summary>
    public static bool AreToolsOpen => SysConsts.IsDebug || IsPanelOpen;

    /// <summary>Null until it is first shown.</summary>
    [AlwaysAlive]
    public SceneObject? Console { get => field.Alive(); private set; }

    public bool IsConsoleActive { get; set; }

    public bool IsWindowActive
    {
        get => _isWindowActive;
        set
        {
            _isWindowActive = value;
            OnCheatsToggle?.Invoke(value);
        }
    }

    public void ShowConsole(bool show)
    {
        if (Console is null && show)
        {
            Console = Assets.Get<SceneObject>(ConsoleTemplate)!.Copy();
            Game.Current.Scenes.Keep(Console);
        }
        Console?.Active = show;
        IsConsoleActive = show;
        Preferences.Set(CONSOLE_PREFS_KEY, show ? 1 : 0);
    }

    public bool ToggleConsole()
    {
        ShowConsole(!IsConsoleActive);
        return IsConsoleActive;
    }

    public void ToggleCheatsWindow()
    {
        if (IsWindowActive)
            CloseCheats();
        else
            ShowCheatsAfterCheckingUserId();
    }

    /// <summary>A hidden button was pressed.</summary>
    public void CheckCheats(bool isLeftPress)
    {
        if (isLeftPress != _pressChecker)
        {
            _cheatPressCounter = 0;
            return;
        }
        _pressChecker = !_pressChecker;
        if (++_cheatPressCounter >= CHEAT_BUTTON_TAPS_TO_OPEN)
            ShowCheatsAfterCheckingUserId();
    }

    public void ShowCheatsAfterCheckingUserId()
    {
        if (GameState.IsReady)
            CheckUser(OpenCheatsWindowAndTrackIt);
    }

    public void CloseCheats() => InterfaceController.Instance.CloseWindow<Cheats>();

    /// <summary>Marks the player as a tester for good, the first time.</summary>
    public void OpenCheatsWindowAndTrackIt()
    {
        InterfaceController.Instance.ShowWindow(Cheats.Create(isCollapsed: false));
        _cheatPressCounter = 0;
        if (SaveFacade.UserInfo.TestUser)
            return;
        new TrackOpenCheatsCommand().Execute();
        BugTrack.AddGameMeta("TestUser", "True");
        SaveFacade.UserInfo.TestUser = true;
        AnalyticFacade.ChangeApiKey(BuildSettings.GetApiKey(isTestUser: true));
    }

    /// <summary>Calls when this player may use the tools; everybody else hears nothing.</summary>
    private static void CheckUser(Action open)
    {
        if (SysConsts.IsDebug)
        {
            open();
            return;
        }
        // Nobody can be asked, and a player has nothing to be told.
        if (!ConnectionFacade.IsConnected)
            return;
        var download = new GetCheatUserListCommand();
        download.AddCompleteHandler(done =>
        {
            if (done is GetCheatUserListCommand { Ids: var ids } && SaveFacade.UserInfo.PersonId is { Length: > 0 } player && ids.Contains(player))
                open();
        });
        download.Execute();
    }

    protected override void OnEnabled()
    {
        _cheatPressCounter = 0;
        // It was left on. A player who has this computer now must not find it.
        _isConsoleAwaited = Preferences.GetInt(CONSOLE_PREFS_KEY) > 0;
        CheatSwitches.Restore();
    }

    protected override void OnFrame()
    {
        if (_isConsoleAwaited && (SysConsts.IsDebug || GameState.IsReady))
        {
            _isConsoleAwaited = false;
            CheckUser(() => ShowConsole(true));
        }
        if (SysConsts.IsDebug && Input.WasPressed(Key.F1))
            KnockByKey();
        if (!IsWindowActive)
            FollowTouches();
    }

    /// <summary>The panel that a tool has folded up opens again.</summary>
    private void KnockByKey()
    {
        if (Game.Current.Scenes.Find<WindowCheats>() is { IsCollapsed: true } folded && IsWindowActive)
            folded.IsCollapsed = false;
        else
            ToggleCheatsWindow();
    }

    private void FollowTouches()
    {
        int count = Input.Touches.Count;
        for (int i = 0; i < Input.Steps.Count; i++)
            count += Input.Steps[i].Phase is TouchPhase.Ended or TouchPhase.Cancelled ? 1 : 0;
        if (count != TouchesAtOnce)
        {
            if (count != TouchesAtOnce - 1)
                _tapCount = 0;
            return;
        }
        foreach (var step in Input.Steps)
        {
            if (step.Phase == TouchPhase.Began)
            {
                _cheatsTouchStartPos = step.Position;
                break;
            }
            if (step.Phase == TouchPhase.Ended && Vector2.Distance(step.Position, _cheatsTouchStartPos) / Screen.Height < HEIGHT_PERCENT_FOR_CHEAT_TAPS)
                _tapCount++;
        }
        if (_tapCount < CHEAT_TAPS_TO_OPEN)
            return;
        ShowCheatsAfterCheckingUserId();
        _tapCount = 0;
    }
}

/// <summary>The cheats were opened for the first time by this player.</summary>
public sealed class TrackOpenCheatsCommand : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1) = ("open", "cheat_panel");
}
