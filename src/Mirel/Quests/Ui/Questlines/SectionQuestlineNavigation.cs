using UI.Setup.Questline;

namespace Mirel.Quests.Ui;

/// <summary>Lists side and special questlines by categories, and leads to each.</summary>
public sealed class SectionQuestlineNavigation : WindowSection<UI.Setup.Questline.Navigation>, IListSource
{
    private const float RowLength = 350;

    [Authored] private UIButtonHolder _infoButton;
    [Authored] private ListView _scroller;

    /// <summary>No higher than its rows need.</summary>
    [Authored] private Area _page;
    [Authored] private NavigationCategoryPanel _rowTemplate;

    private readonly List<EventChecker> _eventCheckers = [];
    private List<JNavigationCategory> _categories = [];
    private List<CategoryPanelSetup> _rows = [];
    private float _fullHeight;

    private static GlobalQuestManager Manager => GlobalQuestManager.Instance;

    public override void InitWith(UI.Setup.Questline.Navigation? setup)
    {
        LoadCategories();
        base.InitWith(setup);
    }

    public override void OnShow()
    {
        base.OnShow();
        Manager.QuestLineStateChanged += OnQuestLineChangeState;
        _scroller.Source = this;
        FillCategoriesPanels();
    }

    public override void OnHide()
    {
        Manager.QuestLineStateChanged -= OnQuestLineChangeState;
        StoryCounterUIButton.Leave();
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
        StoryCounterUIButton.Show(lines);
        foreach (var line in lines.Where(static line => line.IsAvailable))
            SaveFacade.Quests.SaveQuestLineListed(line.Name);
        _rows = [.. _categories.Where(static category => category.IsActive)
            .Select(category => MakeRow(category.NameKey, category.GetFittingQuestLines(lines)))
            .Where(static row => row.QuestLines.Count > 0)];
        FitPage();
        _scroller.Reload(_scroller.ScrollPosition);
    }

    /// <summary>The one there is, which knows where the player has left it.</summary>
    private CategoryPanelSetup MakeRow(string title, List<GlobalQuestLine> lines)
    {
        var row = _rows.Find(row => row.Title == title) ?? new CategoryPanelSetup(title);
        row.QuestLines = lines;
        return row;
    }

    private void FitPage()
    {
        if (_fullHeight == 0)
            _fullHeight = _page.Size.Y;
        float around = -_scroller.Owner.Area!.SizeDelta.Y;
        _page.Size = _page.Size with { Y = Math.Min(_fullHeight, around + Math.Max(1, _rows.Count) * RowLength) };
    }

    private void OnQuestLineChangeState(GlobalQuestLine questLine) => FillCategoriesPanels();

    private void OnNavigationInfoClick()
    {
        Close();
        InterfaceController.Instance.ShowWindow(NavigationInfo.Create());
    }
}
