using Mirel.Content;
using UI.Setup.Questline;

namespace Mirel.Quests.Ui;

/// <summary>Lists side and special questlines by categories, and leads to each.</summary>
public sealed class SectionQuestlineNavigation : WindowSection<UI.Setup.Questline.Navigation>, IListSource
{
    private const float RowLength = 350;

    [Authored] private UIButtonHolder _infoButton = null!;
    [Authored] private ListView _scroller = null!;
    [Authored] private NavigationCategoryPanel _rowTemplate = null!;

    private readonly List<EventChecker> _eventCheckers = [];
    private List<JNavigationCategory> _categories = [];
    private List<CategoryPanelSetup> _rows = [];

    private static GlobalQuestManager Manager => GlobalQuestManager.Instance;

    public override void InitWith(UI.Setup.Questline.Navigation? setup)
    {
        LoadCategories();
        base.InitWith(setup);
    }

    public override void OnShow()
    {
        base.OnShow();
        Manager.QuestLineCompleted += OnQuestLineChangeState;
        Manager.QuestLineAvailable += OnQuestLineChangeState;
        Manager.QuestLineStarted += OnQuestLineChangeState;
        Manager.QuestLineExpired += OnQuestLineChangeState;
        Manager.QuestLineProlong += OnQuestLineChangeState;
        _scroller.Source = this;
        FillCategoriesPanels();
    }

    public override void OnHide()
    {
        Manager.QuestLineCompleted -= OnQuestLineChangeState;
        Manager.QuestLineAvailable -= OnQuestLineChangeState;
        Manager.QuestLineStarted -= OnQuestLineChangeState;
        Manager.QuestLineExpired -= OnQuestLineChangeState;
        Manager.QuestLineProlong -= OnQuestLineChangeState;
        base.OnHide();
    }

    public int GetNumberOfCells(ListView list) => _rows.Count;

    public float GetCellViewSize(ListView list, int dataIndex) => RowLength;

    public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
    {
        var row = list.TakeCell(_rowTemplate);
        row.Show(_rows[dataIndex]);
        return row;
    }

    protected override void SetText() => SetHeaderText(Localization.String("mobile.button.side_quests.title"));

    protected override void SetButtons() => _infoButton.GetOrInstantiate()?.InitWith(OnNavigationInfoClick, "?");

    protected override void OnDestroySection() => CleanUpCheckers();

    private static IEnumerable<GlobalQuestLine> GetLinesForShow() => Manager.GetQuestLines(QuestLineTypeEnum.SideQuestLine)
        .Concat(Manager.GetQuestLines(QuestLineTypeEnum.SpecialQuestLine))
        .Where(static questLine => questLine.IsVisible());

    private void LoadCategories()
    {
        _categories = [.. Manager.Config.NavigationCategories.OrderByDescending(static category => category.Priority)];
        if (_categories.Count == 0)
        {
            Log.Error(this, "Navigation categories doesn't set in rules/quest_lines");
            _categories = [JNavigationCategory.CreateDefault()];
        }
        CleanUpCheckers();
        foreach (var category in _categories.FindAll(static category => !category.IsActive))
        {
            var checker = new EventChecker();
            _eventCheckers.Add(checker);
            checker.Init(PendingConditions.Of(category.ActivationEventsList!), FillCategoriesPanels);
        }
    }

    private void CleanUpCheckers()
    {
        _eventCheckers.ForEach(static checker => checker.CleanUp());
        _eventCheckers.Clear();
    }

    private void FillCategoriesPanels()
    {
        GlobalQuestLine[] lines = [.. GetLinesForShow()];
        _rows = [.. _categories.Where(static category => category.IsActive)
            .Select(category => new CategoryPanelSetup(category.NameKey, category.GetFittingQuestLines(lines)))
            .Where(static row => row.QuestLines.Count > 0)];
        _scroller.Reload();
    }

    private void OnQuestLineChangeState(GlobalQuestLine questLine) => FillCategoriesPanels();

    private void OnNavigationInfoClick()
    {
        Close();
        InterfaceController.Instance.ShowWindow(NavigationInfo.Create());
    }
}

/// <summary>Explains the navigation, and leads back there.</summary>
public sealed class SectionQuestlineNavigationInfo : WindowSection<NavigationInfo>
{
    [Authored] private UIButtonHolder _buttonHolder = null!;

    public override void InitWith(NavigationInfo? setup)
    {
        base.InitWith(setup);
        new TrackOpenInfoWindowCommand("sq").Execute();
    }

    public override void Close()
    {
        base.Close();
        InterfaceController.Instance.ShowWindow(UI.Setup.Questline.Navigation.Create());
    }

    protected override void SetButtons() => _buttonHolder.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String("mobile.ok"));
}

/// <summary>A row of the navigation.</summary>
public sealed record CategoryPanelSetup(string Title, List<GlobalQuestLine> QuestLines)
{
    /// <summary>Where the player has left it.</summary>
    public float ScrollPosition { get; set; }
}

public sealed class NavigationCategoryPanel : ListCell, IListSource
{
    private const float CellLength = 320;

    [Authored] private Text _categoryName = null!;
    [Authored] private ListView _scroller = null!;
    [Authored] private NavigationQuestLinePanel _cellTemplate = null!;

    private CategoryPanelSetup? _currSetup;

    public void Show(CategoryPanelSetup setup)
    {
        _currSetup?.ScrollPosition = _scroller.ScrollPosition;
        _currSetup = setup;
        _categoryName.Value = Localization.String(setup.Title);
        _scroller.Source = this;
        _scroller.Reload(setup.ScrollPosition);
    }

    public int GetNumberOfCells(ListView list) => _currSetup?.QuestLines.Count ?? 0;

    public float GetCellViewSize(ListView list, int dataIndex) => CellLength;

    public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
    {
        var cell = list.TakeCell(_cellTemplate);
        cell.Show(_currSetup!, dataIndex);
        return cell;
    }
}

/// <summary>A questline in the navigation. A tap opens the window that fits its state.</summary>
public sealed class NavigationQuestLinePanel : ListCell
{
    [Authored] private StateRibbonSettings _statesSettings = null!;
    [Authored] private Text _questLineName = null!;
    [Authored] private Image _questLineImage = null!;
    [Authored] private PanelRibbon _stateRibbon = null!;
    [Authored] private PanelRibbon _bottomRibbon = null!;
    [Authored] private Image _labelImage = null!;

    private CategoryPanelSetup? _row;
    private int _index;

    public void Show(CategoryPanelSetup row, int index)
    {
        (_row, _index) = (row, index);
        var questLine = row.QuestLines[index];
        var config = questLine.QuestLine;
        _questLineName.Value = Localization.String(config.Title ?? "");
        ImageLoader.Instance.SetSpriteToImageIfPresent(_questLineImage, config.Lib?.Foto);
        ImageLoader.Instance.SetSpriteToImageIfPresent(_labelImage, config.Lib?.LabelIcon);
        _stateRibbon.SetRibbon(_statesSettings.GetFor(questLine));
        _bottomRibbon.SetRibbon(config.Ribbon);
    }

    /// <summary>Bound to the panel.</summary>
    public void OnQuestLineClick()
    {
        if (_row is not { } row)
        {
            Log.Error(this, "No quest line in NavigationQuestLinePanel");
            return;
        }
        var questLine = row.QuestLines[_index];
        new TrackClickOnQuestLineInNavigationCommand(row.Title, questLine, _index, row.QuestLines.Count).Execute();
        InterfaceController.Instance.ShowWindow(questLine.CurrentState switch
        {
            QuestLineStateEnum.Active => Progress.Create(questLine),
            QuestLineStateEnum.Complete => questLine.QuestLine.Messages?.Complete is null ? null : Completed.Create(questLine.QuestLine),
            QuestLineStateEnum.Expired => questLine.QuestLineSettings.CanBeProlonged ? ExpiredCanProlong.Create(questLine) : ExpiredForever.Create(questLine),
            _ => Start.Create(questLine),
        });
    }
}
