using UI.Setup.Questline;

namespace Mirel.Quests.Ui;

/// <summary>A row of the navigation.</summary>
public sealed class CategoryPanelSetup(string title)
{
    public string Title { get; } = title;

    public List<GlobalQuestLine> QuestLines { get; set; } = [];

    /// <summary>Where the player has left it.</summary>
    public float ScrollPosition { get; set; }
}

public sealed class NavigationCategoryPanel : ListCell, IListSource
{
    private const float CellLength = 320;

    [Authored] private Text _categoryName;
    [Authored] private ListView _scroller;
    [Authored] private NavigationQuestLinePanel _cellTemplate;

    private CategoryPanelSetup? _currSetup;

    public void Show(CategoryPanelSetup setup)
    {
        _currSetup = setup;
        _categoryName.Value = Localization.String(setup.Title);
        _scroller.Source = this;
        _scroller.Reload(setup.ScrollPosition);
    }

    /// <summary>Bound to the list.</summary>
    public void Remember() => _currSetup?.ScrollPosition = _scroller.ScrollPosition;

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
    [Authored] private StateRibbonSettings _statesSettings;
    [Authored] private Text _questLineName;
    [Authored] private Image _questLineImage;
    [Authored] private PanelRibbon _stateRibbon;
    [Authored] private PanelRibbon _bottomRibbon;
    [Authored] private Image _labelImage;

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
            _ => Start.Create(questLine, () => QuestWindows.ShowFirstQuest(questLine)),
        });
    }
}
