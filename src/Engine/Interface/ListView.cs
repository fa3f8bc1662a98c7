using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Gives a list what it shows.</summary>
public interface IListSource
{
    int GetNumberOfCells(ListView list);

    /// <summary>Length along the list; asked once for each when the list is loaded.</summary>
    float GetCellViewSize(ListView list, int dataIndex);

    /// <summary>Takes a cell from <see cref="ListView.TakeCell"/> and fills it.</summary>
    /// <param name="cellIndex">Place among the cells that show.</param>
    ListCell GetCellView(ListView list, int dataIndex, int cellIndex);
}

/// <summary>
/// A scroll view over any number of cells, of which only those that show exist; cells that leave on one side come back on
/// the other with new data. Runs down, or to the right when <see cref="ScrollView.Horizontal"/>.
/// </summary>
public class ListView : ScrollView
{
    private readonly List<ListCell> _cells = [];
    private readonly List<ListCell> _free = [];
    private float[] _starts = [0];
    private int _count;
    private (float, Rect) _placed;
    private bool _isFilling;

    public IListSource? Source
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Reload();
        }
    }

    /// <summary>Between cells.</summary>
    [Authored]
    public float Spacing { get; set; }

    /// <summary>Before the first and behind the last cell: only the sides along the list count.</summary>
    [Authored]
    public Border Padding { get; set; }

    /// <summary>Comes to rest with a cell in its place.</summary>
    [Authored]
    public bool Snaps { get; set; }

    /// <summary>The place for snapping: 0 start, 0.5 middle, 1 end of the view.</summary>
    [Authored]
    public float SnapAt { get; set; } = 0.5f;

    /// <summary>The list has come to rest with this cell in its place.</summary>
    [Authored]
    public Listeners<int> Snapped { get; } = new();

    /// <summary>A cell has come into view; it is filled already.</summary>
    [Authored]
    public Listeners<ListCell> CellShown { get; } = new();

    [Authored]
    public Listeners<ListCell> CellHidden { get; } = new();

    /// <summary>Those that exist now, first to last.</summary>
    public IReadOnlyList<ListCell> Cells => _cells;

    /// <summary>How far the start of the view lies behind the start of the list.</summary>
    public float ScrollPosition
    {
        get => Along(Position);
        set
        {
            Stop();
            Position = Horizontal ? Position with { X = value } : Position with { Y = value };
            Fill();
        }
    }

    private Axis Axis => Horizontal ? Axis.X : Axis.Y;

    private float ViewLength => Along(View.Size);

    /// <summary>Asks for everything anew and shows the list from its start, or from a position.</summary>
    public void Reload(float position = 0)
    {
        MakeContent();
        for (int i = _cells.Count - 1; i >= 0; i--)
            Release(i);
        // Also a list that is empty now has cells to put away.
        _placed = (float.NaN, default);
        _count = Source?.GetNumberOfCells(this) ?? 0;
        if (_starts.Length <= _count)
            _starts = new float[_count + 1];
        float start = Horizontal ? Padding.Left : Padding.Top;
        for (int i = 0; i < _count; i++)
        {
            _starts[i] = start;
            start += Source!.GetCellViewSize(this, i) + Spacing;
        }
        _starts[_count] = start;
        float length = start - (_count > 0 ? Spacing : 0) + (Horizontal ? Padding.Right : Padding.Bottom);
        Content!.Size = Horizontal ? Content.Size with { X = length } : Content.Size with { Y = length };
        ScrollPosition = Math.Clamp(position, 0, Along(End));
    }

    /// <summary>A cell made from a template, a used one if there is any.</summary>
    public T TakeCell<T>(T template) where T : ListCell
    {
        for (int i = _free.Count - 1; i >= 0; i--)
        {
            var free = _free[i];
            if (free.Template != template)
                continue;
            _free.RemoveAt(i);
            if (!free.IsAlive())
                continue;
            free.Owner.Active = true;
            return (T)free;
        }
        MakeContent();
        var made = template.Copy(Content!.Owner);
        (made.Template, made.List) = (template, this);
        made.Owner.Active = true;
        return made;
    }

    /// <summary>The cell that stands for an entry, while it shows.</summary>
    public ListCell? Find(int dataIndex) => _cells.Count > 0 && dataIndex - _cells[0].DataIndex is >= 0 and var at && at < _cells.Count ? _cells[at] : null;

    /// <summary>The scroll position that brings a cell to the place for snapping.</summary>
    public float PositionOf(int dataIndex)
    {
        int cell = Math.Clamp(dataIndex, 0, Math.Max(_count - 1, 0));
        float length = _starts[Math.Min(cell + 1, _count)] - _starts[cell] - Spacing;
        return Math.Clamp(_starts[cell] + (length - ViewLength) * SnapAt, 0, Along(End));
    }

    public void JumpTo(int dataIndex, bool smoothly = false)
    {
        if (smoothly)
            ScrollTo(Horizontal ? new Vector2(PositionOf(dataIndex), 0) : new Vector2(0, PositionOf(dataIndex)));
        else
            ScrollPosition = PositionOf(dataIndex);
    }

    protected internal override void OnLateFrame()
    {
        base.OnLateFrame();
        Fill();
    }

    protected override Vector2? FindRest(Vector2 position)
    {
        if (!Snaps || _count == 0)
            return null;
        float rest = PositionOf(FindSnapping(Along(position)));
        return Horizontal ? new Vector2(rest, 0) : new Vector2(0, rest);
    }

    protected override void OnRest()
    {
        Fill();
        if (Snaps && _count > 0)
            Snapped.Invoke(FindSnapping(ScrollPosition));
    }

    private float Along(Vector2 vector) => Horizontal ? vector.X : vector.Y;

    /// <summary>The cell nearest to the place for snapping.</summary>
    private int FindSnapping(float position)
    {
        int cell = FindCell(position + ViewLength * SnapAt);
        float Distance(int index) => MathF.Abs(PositionOf(index) - position);
        if (cell > 0 && Distance(cell - 1) < Distance(cell))
            return cell - 1;
        return cell + 1 < _count && Distance(cell + 1) < Distance(cell) ? cell + 1 : cell;
    }

    /// <summary>The cell that lies at a distance from the start.</summary>
    private int FindCell(float at)
    {
        int found = _starts.AsSpan(0, _count).BinarySearch(at);
        return Math.Clamp(found >= 0 ? found : ~found - 1, 0, Math.Max(_count - 1, 0));
    }

    /// <summary>Makes the cells exist that show now, and no others. Whoever fills them may scroll the list.</summary>
    private void Fill()
    {
        if (_isFilling || Content.Alive() is null || (_cells.Count > 0 || _count == 0) && _placed == (ScrollPosition, View))
            return;
        _isFilling = true;
        try
        {
            ShowCells();
        }
        finally
        {
            _isFilling = false;
        }
    }

    private void ShowCells()
    {
        float position = ScrollPosition;
        _placed = (position, View);
        int first = FindCell(position), last = FindCell(position + ViewLength);
        for (int i = _cells.Count - 1; i >= 0; i--)
        {
            if (_cells[i].DataIndex < first || _cells[i].DataIndex > last)
                Release(i);
        }
        if (_count > 0 && Source is { } source)
        {
            for (int index = first; index <= last; index++)
            {
                int at = index - first;
                if (at < _cells.Count && _cells[at].DataIndex == index)
                    continue;
                var cell = source.GetCellView(this, index, at);
                cell.DataIndex = index;
                cell.Owner.Area!.Place(Axis, _starts[index], _starts[index + 1] - _starts[index] - Spacing);
                _cells.Insert(at, cell);
                CellShown.Invoke(cell);
            }
        }
        foreach (var free in _free)
            free.Owner.Active = false;
        foreach (var cell in CollectionsMarshal.AsSpan(_cells))
            cell.OnPlaced((_starts[cell.DataIndex] + _starts[cell.DataIndex + 1] - Spacing) / 2 - position - ViewLength / 2);
    }

    private void Release(int at)
    {
        var cell = _cells[at];
        _cells.RemoveAt(at);
        if (!cell.IsAlive())
            return;
        CellHidden.Invoke(cell);
        cell.DataIndex = -1;
        _free.Add(cell);
    }

    private void MakeContent()
    {
        if (Content.Alive() is not null)
            return;
        Content = new SceneObject("Content", Owner).Add<Area>();
        (Content.Anchors, Content.Pivot) = Horizontal
            ? (new Anchors(Vector2.Zero, Vector2.UnitY), new Vector2(0, 0.5f))
            : (new Anchors(Vector2.UnitY, Vector2.One), new Vector2(0.5f, 1));
    }
}

/// <summary>One cell of a list. Copies are made of its object and used for one entry after the other.</summary>
[Requires(typeof(Area))]
public class ListCell : Component
{
    /// <summary>Number of the entry it shows; −1 while it waits for one.</summary>
    public int DataIndex { get; internal set; } = -1;

    [AlwaysAlive]
    public ListView? List { get => field.Alive(); internal set; }

    [AlwaysAlive]
    internal ListCell? Template { get; set; }

    /// <summary>It has moved within the view. Cells that lean, shrink or fade towards the ends do so here.</summary>
    /// <param name="fromMiddle">From the middle of the view to the middle of the cell, along the list.</param>
    protected internal virtual void OnPlaced(float fromMiddle) { }
}
