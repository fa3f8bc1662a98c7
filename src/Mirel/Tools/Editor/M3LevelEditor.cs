/*
 * Builds the level editor and joins its parts by events. OnStart makes the models and controllers,
 * subscribes both directions, and only then sets up the board and opens a wanted level. From there
 * on, views report input to controllers, controllers change the models in _tab, and the models'
 * events bring the views up to date. OnFrame polls input and the save shortcut, while a routine
 * and OnQuit keep unsaved work.
 */
using Match3;

namespace LevelEditor;

/// <summary>
/// Where levels are drawn. Models tell what has changed, views show it and tell what the designer does, controllers and instruments
/// change the models; here they are made and joined.
/// </summary>
public sealed class M3LevelEditor : Component
{
    /// <summary>
    /// OpenedLevel refuses files larger than this board and centres smaller ones: a 7 × 5 level
    /// leaves 4 × 4 to spare and starts at (2, 2).
    /// </summary>
    public const int BoardWidth = 11;
    public const int BoardHeight = 9;

    private const float FaultShines = 2.5f;
    private const float SecondsBetweenCopies = 60;
    /// <summary>
    /// Shown after the hint of the selected instrument. It is plain text, so a changed shortcut has
    /// to be changed here too.
    /// </summary>
    private const string Keys = "Ctrl Z undo · Ctrl Shift Z redo · Ctrl S save";

    /// <summary>
    /// OnStart uses the authored fields without checking for null, so they have to be filled before
    /// it runs.
    /// </summary>
    [Authored] private BoardCamera _boardCamera;
    [Authored] private Canvas _windowCanvas;
    [Authored] private ToolbarView _toolbarView;
    [Authored] private BoardView _boardView;
    [Authored] private BordersView _bordersView;
    [Authored] private LevelSettingsPanelView _settingsView;
    [Authored] private LoadLevelWindowView _loadWindowView;
    [Authored] private EditorMessageView _message;
    [Authored] private Text _hint;
    [Authored] private EditorConfiguration _configuration;

    /// <summary>
    /// Null until OnStart has run, as are the controllers below; Open can't be called before that.
    /// </summary>
    private EditorTab _tab = null!;
    private LoadLevelWindow _loadWindow = null!;
    private BoardController _boardController = null!;
    private InputController _inputController = null!;
    private ToolsController _toolsController = null!;
    private SaveController _saveController = null!;
    private LoadController _loadController = null!;
    private WindowController _windowController = null!;
    private LevelSettingsController _settingsController = null!;
    private LevelStarter _levelStarter = null!;

    public static IntVector2 BoardSize => new(BoardWidth, BoardHeight);

    /// <summary>Registers itself before the editor starts.</summary>
    public static ILevelEditorPlayer LevelEditorPlayer { get; set; } = null!;

    /// <summary>Registers itself before the editor starts.</summary>
    public static ILevelEditorSaver LevelEditorSaver { get; set; } = null!;

    /// <summary>Opens a level of the game or a draft.</summary>
    public void Open(string level) => _loadController.Load(level);

    /// <summary>
    /// The order of the steps matters: each one uses objects, subscriptions or a set-up board from
    /// those before it.
    /// </summary>
    protected override void OnStart()
    {
        _configuration.Init();
        _tab = new EditorTab(new Board(), new Toolbar(), new History(), new EditMarkers(), new Selection(), new LevelSettings(), new ElementConflicts());
        _loadWindow = new LoadLevelWindow();
        // Needs _tab and _loadWindow, and has to precede ShowModels and the Hear methods, which
        // bind methods of the controllers made here.
        MakeControllers();
        _settingsView.Init(_configuration);
        ShowModels();
        HearBoard();
        HearSettings();
        HearWindow();
        // The tools get the same tab and board controller as the rest of the editor. By now the
        // toolbar's listeners are in place, so what it raises during this call is shown.
        _toolsController.Init(
            new SelectionTool(_tab, _boardController, _configuration),
            new PaintbrushTool(_tab, _boardController, _configuration),
            new FillTool(_tab, _boardController, _configuration),
            new EraseTool(_tab, _boardController, _configuration));
        _boardView.Init(_configuration);
        _bordersView.Init(_configuration);
        // Comes after the views are subscribed and initialised, so that board events raised here
        // find them ready.
        _tab.Board.Init(BoardSize);
        // Shows the first settings directly; settings loaded later arrive through
        // Settings.OnLoaded.
        _settingsView.UpdateSettingsData(_tab.Settings);
        _saveController.Know(null);
        StartRoutine(KeepUnsavedWork());
        // Has to stay last, since loading a level changes the board and settings that were set up
        // above. Without a wanted level the editor starts with an empty board.
        if (EditorStart.WantedLevel is { } level)
            Open(level);
    }

    protected override void OnFrame()
    {
        // While the board's camera is out of the tree, neither mouse input nor Ctrl S is handled.
        if (!_boardCamera.Owner.ActiveInTree)
            return;
        _inputController.Update();
        if (KeyboardCommands.IsControlHeld && Input.WasPressed(Key.S))
        {
            // What is being typed counts.
            Game.Current.Touches.Select(null);
            // The save button calls the same method, so both ways of saving are answered by the
            // events joined in HearWindow.
            _saveController.TrySaveCurrentLevel();
        }
    }

    /// <summary>
    /// Catches what was done since the last timed copy, which may be up to a minute of work.
    /// </summary>
    protected override void OnQuit() => _saveController.Unsaved.Keep();

    private IEnumerator<Wait> KeepUnsavedWork()
    {
        while (true)
        {
            // Waiting comes first, so the first copy is made 60 seconds after the start and not of
            // the board as it was set up.
            yield return Wait.RealSeconds(SecondsBetweenCopies);
            _saveController.Unsaved.Keep();
        }
    }

    /// <summary>
    /// Constructors take earlier results, which fixes the order: the cursor goes to the tools and
    /// input controllers, the board controller to input and loading, and the save and window
    /// controllers to the loader. The starter needs the save controller, too.
    /// </summary>
    private void MakeControllers()
    {
        var cursor = new CursorController(_tab.Toolbar);
        _boardController = new BoardController(_tab, _configuration);
        _toolsController = new ToolsController(_tab, cursor, _configuration);
        _inputController = new InputController(_boardController, _toolsController, cursor, _configuration);
        var painter = new BoardPainter(_boardView, _bordersView, _boardCamera);
        // The static saver is read once, here. EditorLevelSaver sets it in OnCreated, which has to
        // have run by now; one that is set later would not reach this controller.
        _saveController = new SaveController(LevelEditorSaver, _tab, painter);
        _windowController = new WindowController(_boardCamera, _windowCanvas, _loadWindow);
        _loadController = new LoadController(_loadWindow, _boardController, _windowController, _saveController, painter, _tab, _configuration);
        // LevelEditorPlayer is likewise read only at this point, so it has to be registered before
        // OnStart.
        _levelStarter = new LevelStarter(LevelEditorPlayer, _tab.Board, _tab.Settings, _saveController);
        // This controller and the starter receive the settings object itself, and the views
        // subscribe to it. Loading therefore has to refill that object; with a new one in its
        // place, they would go on using the old.
        _settingsController = new LevelSettingsController(_tab.Settings);
    }

    /// <summary>
    /// Models to views. Handlers run in the order they are added, and each call adds them again, so
    /// a second call would make every one of them run twice.
    /// </summary>
    private void ShowModels()
    {
        _tab.Board.OnBoardCreated += _boardView.BoardCreatedHandler;
        _tab.Board.OnBoardCreated += _bordersView.BoardCreatedHandler;
        _tab.Board.OnElementAdded += _boardView.SetItem;
        _tab.Board.OnElementAdded += _bordersView.SetItemHandler;
        _tab.Board.OnElementAdded += _settingsView.ElementAddedOnBoardHandler;
        _tab.Board.OnElementRemoved += _boardView.RemoveItem;
        _tab.Board.OnElementRemoved += _bordersView.RemoveItemHandler;
        _tab.Board.OnElementRemoved += _settingsView.ElementRemovedFromBoardHandler;
        _tab.Markers.OnEditMarkerAdded += _boardView.SetEditMarker;
        _tab.Markers.OnEditMarkerRemoved += _boardView.RemoveEditMarker;
        _tab.Toolbar.OnToolAdded += _toolbarView.CreateTool;
        _tab.Toolbar.OnToolbarItemSelected += _toolbarView.ChangeItemSelection;
        _tab.Toolbar.OnToolbarItemSelected += _bordersView.ToolbarItemChangedHandler;
        // Added before the handler that selects the item, so the toolbar view has the changed item
        // before the selection moves to it.
        _tab.Toolbar.OnToolbarItemChanged += _toolbarView.ChangeToolbarItem;
        // What is chosen is what was changed: the next click lays it.
        _tab.Toolbar.OnToolbarItemChanged += element => _toolsController.SelectTool(element.ToolbarItem);
        _tab.Toolbar.OnSelectedInstrumentChanged += _toolbarView.ChangeInstrumentSelection;
        // An instrument whose hint is "Draw" would show "Draw · Ctrl Z undo · Ctrl Shift Z redo ·
        // Ctrl S save".
        _tab.Toolbar.OnSelectedInstrumentChanged += instrument => _hint.Value = $"{instrument.Hint} · {Keys}";
        _tab.Settings.OnLoaded += _settingsView.UpdateSettingsData;
        // Opened is read when the event fires, so it has to be set before the settings raise
        // OnLoaded, or the notes of the previous level would appear. With no opened file, the
        // board view gets an empty list.
        _tab.Settings.OnLoaded += _ => _boardView.ShowNotes(EditorLevelSaver.Opened?.ForeignTiles ?? []);
        _tab.Selection.OnSelectionChanged += _boardView.ChangeNodeSelectionStatus;
        _tab.ElementConflicts.OnElementMarkedAsConflict += _boardView.MarkElementAsConflict;
        _tab.ElementConflicts.OnElementUnmarkedAsConflict += _boardView.UnmarkConflictElement;
        _boardController.OnCellRestored += cell => _boardView.Flash(cell);
    }

    /// <summary>
    /// Views to controllers: mouse events on the board go to the input controller, and choices in
    /// the toolbar go to the tools controller.
    /// </summary>
    private void HearBoard()
    {
        _boardView.OnMouseOverNodeChanged += _inputController.BoardNodeMouseOver;
        _boardView.OnMouseDown += _inputController.BoardMouseDown;
        _boardView.OnMouseUp += _inputController.BoardMouseUp;
        _boardView.OnMouseScroll += _inputController.BoardMouseScroll;
        _boardView.OnMouseEnter += _inputController.MouseEnterTheBoard;
        _boardView.OnMouseExit += _inputController.BoardMouseExit;
        _toolbarView.OnToolChanged += _toolsController.SelectTool;
        _toolbarView.OnLayerChanged += _toolsController.ChangeLayer;
        _toolbarView.OnToolbarItemScrolled += _toolsController.ScrollToolbarItem;
        // Goes from one view straight to the other: hiding a group changes what is shown, with no
        // controller or model in between.
        _toolbarView.OnGroupVisibilityChanged += _boardView.ChangeToolbarGroupVisibility;
        // Borders skip the input and tools controllers and go to the board controller directly,
        // whatever instrument is selected.
        _bordersView.OnBorderChanged += _boardController.SetBorder;
    }

    /// <summary>
    /// Edits go into the same settings object that saving and playing use. Save, load and play are
    /// the exceptions, which go to controllers of their own.
    /// </summary>
    private void HearSettings()
    {
        _settingsView.OnLevelNameChanged += _settingsController.SetName;
        _settingsView.OnBoardShiftChanged += _settingsController.SetBoardShift;
        _settingsView.OnMovesCountChanged += _settingsController.SetMoves;
        _settingsView.OnSaveButtonClick += _saveController.TrySaveCurrentLevel;
        // Only opens the window; the level is loaded by the window's own button, joined in
        // HearWindow.
        _settingsView.OnLoadButtonClick += _windowController.OpenLoadLevelWindow;
        _settingsView.OnPlayButtonClick += _levelStarter.Play;
        _settingsView.OnTarget1Changed += _settingsController.SetTarget1;
        _settingsView.OnTarget2Changed += _settingsController.SetTarget2;
        _settingsView.OnTarget1CountChanged += _settingsController.SetTarget1Count;
        _settingsView.OnTarget2CountChanged += _settingsController.SetTarget2Count;
        _settingsView.OnGemToggleChanged += _settingsController.SetGemsSpawnToggle;
        _settingsView.OnGemWeightChanged += _settingsController.SetGemsSpawnWeight;
        _settingsView.CoinsSpawnSettings.OnCoinTypeChanged += _settingsController.SetCoinsSpawnType;
        _settingsView.CoinsSpawnSettings.OnCoinsWeightChanged += _settingsController.SetCoinsSpawnWeight;
        _settingsView.CoinsSpawnSettings.OnCoinsMoreThenTargetChanged += _settingsController.SetCoinsSpawnMoreThenTarget;
        _settingsView.LanternSpawnSettings.OnLanternLivesChanged += _settingsController.SetLanternLives;
        _settingsView.GatesSpawnSettings.OnLocksChanged += _settingsController.SetGateLocks;
        _settingsView.GatesSpawnSettings.OnKeysWeightChanged += _settingsController.SetGateKeysWeight;
        _settingsView.BoostersSpawnSettings.OnBoostersPriorityChanged += _settingsController.SetBoostersPriority;
        _settingsView.HatsSpawnSetting.OnHatParamsChanged += _settingsController.SetHatDrop;
        _settingsView.OnMaxBooksOnBoardChanged += _settingsController.SetMaxBooksOnBoard;
        _settingsView.OnTagsChanged += _settingsController.SetTags;
    }

    private void HearWindow()
    {
        _loadWindow.OnUpdate += _loadWindowView.UpdateLevelsInfo;
        _loadWindow.OnActiveStatusChanged += _loadWindowView.SetActive;
        _loadWindow.OnCurrentLevelInfoChanged += _loadWindowView.SetSelectedLevel;
        _loadWindowView.UpdateRequest += _loadController.UpdateLevelsInfo;
        _loadWindowView.OnLevelSelectChanged += _loadController.SetCurrentLevelInfo;
        _loadWindowView.OnLoadButtonClick += _loadController.Load;
        _loadWindowView.OnCloseButtonClick += _windowController.CloseLoadLevelWindow;
        _loadWindowView.OnDeleteButtonClick += _loadController.DeleteSelectedLevel;
        // The call that goes on with replacing is handed to the question, so it is up to the
        // message view to run it.
        _saveController.OnReplace += (name, replace) => _message.Ask($"There is a level \"{name}\" already. Replace it?", replace);
        _saveController.OnSaved += name => _message.Say($"Saved as \"{name}\"");
        // Refused saving and playing may point at a cell and share ShowFault; refused loading
        // brings text alone.
        _saveController.OnRefused += ShowFault;
        _levelStarter.OnRefused += ShowFault;
        _loadController.OnRefused += _message.Say;
    }

    private void ShowFault(string reason, IntVector2? cell)
    {
        _message.Say(reason);
        // Null means that the fault lies nowhere on the board, and the message has to do.
        // Otherwise it is already a cell of the editor's board: EditorLevelSaver turned the
        // level's index back through the frame, so with Place (1, 0) and First (2, 1) the level's
        // (3, 3) arrives as (4, 4).
        if (cell is { } place)
            _boardView.Flash(place, FaultShines);
    }
}
