namespace UI;

/// <summary>A text on pages that lie side by side, with a mark for each.</summary>
public sealed class NewsScroll : Component, IListSource
{
    [Authored] private ListView _scroller = null!;
    [Authored] private float _pageViewSize;
    [Authored] private NewsPage _pageTemplate = null!;
    [Authored] private SceneObject _pageIconsContainer = null!;

    /// <summary>The first mark, copied for each further page.</summary>
    [Authored] private Image _pageIcon = null!;
    [Authored] private Sprite _iconPage = null!;
    [Authored] private Sprite _iconPageActive = null!;

    private readonly List<Image> _pageIcons = [];
    private string _text = "";
    private int _numberOfCells = 1;
    private int _activePage;

    public void Init(string text)
    {
        (_text, _numberOfCells) = (text, 1);
        _scroller.Snapped.Clear();
        _scroller.Snapped.Add(ShowActivePage);
        _scroller.Source = this;
        Loom.CallInNextFrame(MeasurePages);
    }

    /// <summary>Who taps in place of pulling gets the next page, too.</summary>
    public void TurnPage() => _scroller.JumpTo((_activePage + 1) % _numberOfCells, smoothly: true);

    public int GetNumberOfCells(ListView list) => _numberOfCells;

    public float GetCellViewSize(ListView list, int dataIndex) => _pageViewSize;

    public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
    {
        var page = list.TakeCell(_pageTemplate);
        page.Init(_text, dataIndex);
        return page;
    }

    /// <summary>The first page knows how many there are, once it has its place.</summary>
    private void MeasurePages()
    {
        if (IsDestroyed)
            return;
        _scroller.Reload();
        _numberOfCells = _scroller.Cells is [NewsPage first, ..] ? int.Max(1, first.PageCount) : 1;
        _scroller.Reload();
        while (_pageIcons.Count < _numberOfCells)
            _pageIcons.Add(_pageIcons.Count == 0 ? _pageIcon : _pageIcon.Copy(_pageIconsContainer));
        for (int i = 0; i < _pageIcons.Count; i++)
            _pageIcons[i].Owner.Active = i < _numberOfCells && _numberOfCells > 1;
        ShowActivePage(0);
    }

    private void ShowActivePage(int active)
    {
        _activePage = active;
        for (int i = 0; i < _pageIcons.Count; i++)
            _pageIcons[i].Sprite = i == active ? _iconPageActive : _iconPage;
    }
}

public sealed class NewsPage : ListCell
{
    [Authored] private Text _text = null!;

    public int PageCount => _text.PageCount;

    /// <param name="page">From 0.</param>
    public void Init(string text, int page) => (_text.Value, _text.Page) = (text, page);
}
