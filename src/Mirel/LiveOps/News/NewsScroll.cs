using System.Text.RegularExpressions;

namespace UI;

/// <summary>A text on pages that lie side by side, with a mark for each.</summary>
public sealed class NewsScroll : Component, IListSource
{
    [Authored] private ListView _scroller;
    [Authored] private Button _turnButton;
    [Authored] private float _pageViewSize;
    [Authored] private NewsPage _pageTemplate;
    [Authored] private SceneObject _pageIconsContainer;

    /// <summary>The first mark, copied for each further page.</summary>
    [Authored] private Image _pageIcon;
    [Authored] private Sprite _iconPage;
    [Authored] private Sprite _iconPageActive;

    private readonly List<Image> _pageIcons = [];
    private List<string> _pages = [];
    private int _activePage;

    /// <summary>Nothing is shown before the text is on its pages: as a whole it would be small.</summary>
    public void Init(string text)
    {
        _pages = [""];
        _scroller.Snapped.Clear();
        _scroller.Snapped.Add(ShowActivePage);
        _scroller.Source = this;
        Loom.CallInNextFrame(() => MeasurePages(text));
    }

    /// <summary>Who taps in place of pulling gets the next page, too.</summary>
    public void TurnPage() => _scroller.JumpTo((_activePage + 1) % _pages.Count, smoothly: true);

    public int GetNumberOfCells(ListView list) => _pages.Count;

    public float GetCellViewSize(ListView list, int dataIndex) => _pageViewSize;

    public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
    {
        var page = list.TakeCell(_pageTemplate);
        page.Init(_pages[dataIndex]);
        return page;
    }

    /// <summary>The first page knows how much it holds, once it has its place.</summary>
    private void MeasurePages(string text)
    {
        if (IsDestroyed)
            return;
        _scroller.Reload();
        _pages = _scroller.Cells is [NewsPage first, ..] ? first.Spread(text) : [text];
        _scroller.Reload();
        _turnButton.Interactable = _pages.Count > 1;
        while (_pageIcons.Count < _pages.Count)
            _pageIcons.Add(_pageIcons.Count == 0 ? _pageIcon : _pageIcon.Copy(_pageIconsContainer));
        for (int i = 0; i < _pageIcons.Count; i++)
            _pageIcons[i].Owner.Active = i < _pages.Count && _pages.Count > 1;
        ShowActivePage(0);
    }

    private void ShowActivePage(int active)
    {
        _activePage = active;
        for (int i = 0; i < _pageIcons.Count; i++)
            _pageIcons[i].Sprite = i == active ? _iconPageActive : _iconPage;
    }
}

public sealed partial class NewsPage : ListCell
{
    [Authored] private Text _text;

    [GeneratedRegex("""(?<=[.!?…]["”»’]?\s+)(?=[^\s»])""")]
    private static partial Regex StartOfSentence { get; }

    public void Init(string text) => _text.Value = text;

    /// <summary>The text on pages like this one. Each holds whole sentences, so that nobody has to turn it in the middle of one.</summary>
    public List<string> Spread(string text)
    {
        List<string> pages = [];
        foreach (string sentence in StartOfSentence.Split(text))
        {
            if (pages is [.., var last] && Holds(last + sentence))
                pages[^1] = last + sentence;
            else
                pages.Add(sentence);
        }
        return pages.ConvertAll(static page => page.TrimEnd());
    }

    private bool Holds(string text)
    {
        var room = _text.Owner.Area!.Rect;
        _text.Value = text.TrimEnd();
        return _text.Measure(room.Width).Y <= room.Height;
    }
}
