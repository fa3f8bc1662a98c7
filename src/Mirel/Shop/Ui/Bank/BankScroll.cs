/*
 * Feeds the bank's lots to a ListView, column by column. Init arranges and cuts them and has to
 * come before OpenAnimated, which sets the padding, reloads the list and lets the cells grow. The
 * list asks back for the number, width and view of its cells, which are read from _columns. The
 * button in the column at _moreColumn calls SwitchToFull, which swaps in all columns, lets the old
 * cells shrink and then opens the list again.
 */
namespace UI;

/// <summary>The lots of the bank. At first only some of them show, in the middle, and a button leads to all.</summary>
public sealed class BankScroll : Component, IListSource
{
    private const float CELLS_APPEAR_INTERVAL = 0.075f;
    /// <summary>
    /// As long as a BankEntry takes to shrink; with less, the reload would cut the shrinking short.
    /// </summary>
    private const float VanishTime = 0.2f;

    [Authored] private ListView _scroller;
    [Authored] private ItemsSetContainer _setTemplate;
    [Authored] private SlotsContainer _slotsTemplate;

    /// <summary>At both ends of a list that fills the screen.</summary>
    [Authored] private float _sidePadding = 16;

    private List<IReadOnlyList<TokenBankItem>> _columns = [];
    private List<IReadOnlyList<TokenBankItem>> _allColumns = [];
    /// <summary>
    /// Index into _columns, so both change together; -1 when no column carries the button.
    /// </summary>
    private int _moreColumn;
    private float _shownWidth;

    private float Width => _scroller.Owner.Area!.Size.X;

    /// <summary>Reads the bank anew and begins with the short list.</summary>
    public void Init()
    {
        BankConfig.Bank.UpdateSortedTokens();
        _allColumns = BankColumns.Arrange(BankConfig.Bank.SortedTokens);
        (_columns, _moreColumn) = BankColumns.Cut(_allColumns);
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
        // Centres a short list: 600 of columns in a width of 1000 leaves 200 on each side. With
        // 1100 the result is -50, and _sidePadding holds instead.
        float side = MathF.Max(_sidePadding, (_shownWidth - LengthOf(_columns)) / 2);
        var covered = SetCanvasBounds.HorizontalIndents;
        _scroller.Padding = new Border(MathF.Max(side, covered.X + _sidePadding), 0, MathF.Max(side, covered.Y + _sidePadding), 0);
        _scroller.Source = this;
        _scroller.Reload(_scroller.ScrollPosition);
    }

    public int GetNumberOfCells(ListView list) => _columns.Count;

    public float GetCellViewSize(ListView list, int dataIndex) => WidthOf(_columns[dataIndex]);

    public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
    {
        var column = _columns[dataIndex];
        if (BankColumns.IsSet(column))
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
        // Source is set in Refresh, so nothing is laid out here before the list has first been
        // opened.
        if (_scroller.Source == this && _shownWidth != Width)
            Refresh();
    }

    private void SwitchToFull()
    {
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
        // DataIndex starts at 0, so the first column waits 0.075 seconds and the third 0.225.
        foreach (var cell in _scroller.Cells)
            ((BankEntry)cell).AppearWithDelay((cell.DataIndex + 1) * CELLS_APPEAR_INTERVAL);
    }

    private float WidthOf(IReadOnlyList<TokenBankItem> column) => (BankColumns.IsSet(column) ? _setTemplate.Owner : _slotsTemplate.Owner).Area!.Size.X;

    private float LengthOf(List<IReadOnlyList<TokenBankItem>> columns) => columns.Sum(WidthOf) + (columns.Count - 1) * _scroller.Spacing;
}
