using Engine;
using Mirel.Shop;

namespace UI;

/// <summary>
/// The lots, side by side: sets alone, plain lots in pairs. At first only the first of them show, in the middle, and a button
/// leads to all.
/// </summary>
public sealed class BankScroll : Component, IListSource
{
    private const float CELLS_APPEAR_INTERVAL = 0.075f;
    private const float VanishTime = 0.2f;
    private const int CutPairs = 2;
    private const int CutSets = 2;

    [Authored] private ListView _scroller = null!;
    [Authored] private ItemsSetContainer _setTemplate = null!;
    [Authored] private SlotsContainer _slotsTemplate = null!;

    /// <summary>At both ends of a list that fills the screen.</summary>
    [Authored] private float _sidePadding = 16;

    private List<IReadOnlyList<TokenBankItem>> _columns = [];
    private List<IReadOnlyList<TokenBankItem>> _allColumns = [];
    private int _moreColumn;
    private float _shownWidth;

    private bool IsCut => _moreColumn >= 0;

    private float Width => _scroller.Owner.Area!.Size.X;

    /// <summary>Reads the bank anew and begins with the short list.</summary>
    public void Init()
    {
        BankConfig.Bank.UpdateSortedTokens();
        _allColumns = Arrange(BankConfig.Bank.SortedTokens);
        _columns = Cut(_allColumns);
        var pairs = _columns.FindAll(static column => !IsSet(column));
        _moreColumn = pairs.Count == CutPairs ? _columns.IndexOf(pairs[^1]) : -1;
        if (!IsCut)
            _columns = _allColumns;
    }

    public void OpenAnimated()
    {
        Refresh();
        Appear();
    }

    /// <summary>Something about the lots has changed.</summary>
    public void Refresh()
    {
        _shownWidth = Width;
        float side = MathF.Max(_sidePadding, (_shownWidth - LengthOf(_columns)) / 2);
        _scroller.Padding = new Border(side, 0, side, 0);
        _scroller.Source = this;
        _scroller.Reload(_scroller.ScrollPosition);
    }

    public int GetNumberOfCells(ListView list) => _columns.Count;

    public float GetCellViewSize(ListView list, int dataIndex) => WidthOf(_columns[dataIndex]);

    public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
    {
        var column = _columns[dataIndex];
        if (IsSet(column))
        {
            var set = list.TakeCell(_setTemplate);
            set.SetSlotWithItems(column[0]);
            set.ShowWhole();
            return set;
        }
        var pair = list.TakeCell(_slotsTemplate);
        pair.SetSlots(column, dataIndex == _moreColumn ? SwitchToFull : null);
        pair.ShowWhole();
        return pair;
    }

    protected override void OnLateFrame()
    {
        if (_scroller.Source == this && _shownWidth != Width)
            Refresh();
    }

    private static bool IsSet(IReadOnlyList<TokenBankItem> column) => column[0].HasItems;

    /// <summary>A pair stands where its second lot does; one that stays alone comes last.</summary>
    private static List<IReadOnlyList<TokenBankItem>> Arrange(List<TokenBankItem> lots)
    {
        var columns = new List<IReadOnlyList<TokenBankItem>>();
        TokenBankItem? alone = null;
        foreach (var lot in lots)
        {
            if (lot.HasItems)
            {
                columns.Add([lot]);
            }
            else if (alone is null)
            {
                alone = lot;
            }
            else
            {
                columns.Add([alone, lot]);
                alone = null;
            }
        }
        if (alone is not null)
            columns.Add([alone]);
        return columns;
    }

    private static List<IReadOnlyList<TokenBankItem>> Cut(List<IReadOnlyList<TokenBankItem>> all)
    {
        int sets = 0, pairs = 0;
        return all.FindAll(column => IsSet(column) ? ++sets <= CutSets : ++pairs <= CutPairs);
    }

    private void SwitchToFull()
    {
        if (!IsCut)
            return;
        (_columns, _moreColumn) = (_allColumns, -1);
        foreach (var cell in _scroller.Cells)
            ((BankEntry)cell).Vanish();
        StartRoutine(ShowFull());
    }

    private IEnumerator<Wait> ShowFull()
    {
        yield return Wait.RealSeconds(VanishTime);
        _scroller.ScrollPosition = 0;
        OpenAnimated();
    }

    private void Appear()
    {
        foreach (var cell in _scroller.Cells)
            ((BankEntry)cell).AppearWithDelay((cell.DataIndex + 1) * CELLS_APPEAR_INTERVAL);
    }

    private float WidthOf(IReadOnlyList<TokenBankItem> column) => (IsSet(column) ? _setTemplate.Owner : _slotsTemplate.Owner).Area!.Size.X;

    private float LengthOf(List<IReadOnlyList<TokenBankItem>> columns) => columns.Sum(WidthOf) + (columns.Count - 1) * _scroller.Spacing;
}
