/*
 * Keeps one NodeView per cell and turns the mouse into events about cells. Init and
 * BoardCreatedHandler must come before items are set, since SetItem looks ids up in the
 * configuration and NodeAt indexes the grid unchecked. Touches, raw input for the other buttons
 * and the frame update all meet in FollowMouse, which raises OnMouseOverNodeChanged for a newly
 * reached cell. Press and Release keep the set of held buttons, and that set decides whether the
 * mouse jumps to a cell or visits those on the way.
 */
using Match3;

namespace LevelEditor;

/// <summary>Shows the board, and tells what the mouse does on it.</summary>
public sealed class BoardView : Component, ITouchDown, ITouchUp, ITouchEnter, ITouchExit, ITouchWheel
{
    [Authored] private NodeView _node;
    [Authored] private BoardCamera _camera;

    private EditorConfiguration _configuration = null!;
    /// <summary>
    /// Indexed [x, y] with row 0 at the top. It is empty until a board is created; loops then do
    /// nothing and IsThere refuses each cell.
    /// </summary>
    private NodeView[,] _nodes = new NodeView[0, 0];
    private readonly HashSet<int> _heldButtons = [];
    /// <summary>
    /// Outlives the items on the board, so that Show can hide these groups again after it has set
    /// other items.
    /// </summary>
    private readonly HashSet<ToolbarGroup> _hiddenGroups = [];
    /// <summary>
    /// The cell told last. It is null after the mouse has left, so coming back tells the cell anew
    /// and draws no line from the old one.
    /// </summary>
    private IntVector2? _cell;
    private bool _isInside;

    public event Action<IntVector2>? OnMouseOverNodeChanged;

    public event Action<int>? OnMouseDown;

    public event Action<int>? OnMouseUp;

    public event Action<float>? OnMouseScroll;

    public event Action? OnMouseEnter;

    public event Action? OnMouseExit;

    /// <summary>Shows the level alone and whole: without frames and notes, and with all groups.</summary>
    public bool IsPainted
    {
        set
        {
            foreach (var node in _nodes)
                node.IsPainted = value;
        }
    }

    public void Init(EditorConfiguration editorConfiguration) => _configuration = editorConfiguration;

    public void BoardCreatedHandler(int width, int height)
    {
        foreach (var old in _nodes)
            old.Owner.Destroy();
        _nodes = new NodeView[width, height];
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                var node = _nodes[x, y] = _node.Copy(Owner);
                node.Owner.LocalPosition = new Vector3(PlaceOf(new IntVector2(x, y), width, height), 0);
                node.Owner.Active = true;
            }
        }
        // A cell is one unit wide and high, so the size in cells is also the size in the world.
        Owner.GetOrAdd<BoxCollider>().Size = new Vector2(width, height);
    }

    /// <summary>Shows another board in place of the edited one, or that one again.</summary>
    public void Show(Board board)
    {
        foreach (var node in _nodes)
            node.ClearItems();
        foreach (var (pointer, id) in board.AllElements)
            SetItem(pointer, id);
        foreach (var group in _hiddenGroups)
            SetVisible(group, false);
    }

    public void SetItem(ElementPointer pointer, string id)
    {
        // An empty id sets nothing and leaves the layer as it was.
        if (id.Length > 0)
            NodeAt(pointer.Position).SetItem(_configuration.GetBoardElementById(id));
    }

    public void RemoveItem(ElementPointer pointer, string elementId) => NodeAt(pointer.Position).RemoveItem(pointer.Layer);

    public void ChangeNodeSelectionStatus(IntVector2 position, bool status) => NodeAt(position).Selected = status;

    public void SetEditMarker(IntVector2 position, BoardElement boardElement) => NodeAt(position).SetEditMarker(boardElement);

    public void RemoveEditMarker(IntVector2 position) => NodeAt(position).RemoveEditMarker();

    public void MarkElementAsConflict(ElementPointer pointer) => NodeAt(pointer.Position).MarkElementAsConflict(pointer.Layer);

    public void UnmarkConflictElement(ElementPointer pointer) => NodeAt(pointer.Position).UnmarkConflictElement(pointer.Layer);

    public void ChangeToolbarGroupVisibility(ToolbarGroup group, bool value)
    {
        if (value)
            _hiddenGroups.Remove(group);
        else
            _hiddenGroups.Add(group);
        SetVisible(group, value);
    }

    private void SetVisible(ToolbarGroup group, bool value)
    {
        foreach (var node in _nodes)
        {
            foreach (var view in node.GetItemsViewsByGroup(group))
                view.SetVisible(value);
        }
    }

    public void Flash(IntVector2 cell, float seconds = 0.4f)
    {
        // Cells outside the board are passed over here, while the methods that go straight to
        // NodeAt need a cell that exists.
        if (IsThere(cell))
            NodeAt(cell).Flash(seconds);
    }

    /// <summary>Names what a level holds that can't be drawn.</summary>
    public void ShowNotes(IEnumerable<ForeignTile> tiles)
    {
        foreach (var node in _nodes)
            node.Note = "";
        // Tiles outside the grid are left out. Several in one cell share its note, one id per
        // line.
        foreach (var cell in tiles.GroupBy(static tile => tile.Cell).Where(cell => IsThere(cell.Key)))
            NodeAt(cell.Key).Note = string.Join('\n', cell.Select(static tile => tile.Id));
    }

    public void OnTouchDown(TouchEvent touch) => Press(InstrumentBase.LeftButton);

    /// <summary>
    /// The mouse is followed while the button still counts as held, so listeners get the last cells
    /// one by one before OnMouseUp.
    /// </summary>
    public void OnTouchUp(TouchEvent touch)
    {
        // The last bit of a quick stroke.
        if (_isInside)
            FollowMouse();
        Release(InstrumentBase.LeftButton);
    }

    public void OnTouchWheel(TouchEvent touch) => OnMouseScroll?.Invoke(touch.Wheel.Y);

    public void OnTouchEnter(TouchEvent touch)
    {
        _isInside = true;
        OnMouseEnter?.Invoke();
    }

    public void OnTouchExit(TouchEvent touch)
    {
        (_isInside, _cell) = (false, null);
        OnMouseExit?.Invoke();
    }

    protected override void OnEnabled() => Input.Touched += TakeOtherButtons;

    protected override void OnDisabled()
    {
        Input.Touched -= TakeOtherButtons;
        // Once unsubscribed, the view hears no more of these buttons, so it lets go of them itself
        // and listeners get their OnMouseUp. The copy is needed because Release changes the set.
        foreach (int button in _heldButtons.ToArray())
            Release(button);
        // OnTouchExit doesn't read its argument, so null will do.
        if (_isInside)
            OnTouchExit(null!);
    }

    protected override void OnFrame()
    {
        if (_isInside)
            FollowMouse();
    }

    /// <summary>The middle of a cell; rows count from the top.</summary>
    internal static Vector2 PlaceOf(IntVector2 cell, int width, int height) => new(cell.x - (width - 1) / 2f, (height - 1) / 2f - cell.y);

    private void TakeOtherButtons(TouchStep step)
    {
        // Ids of mouse touches go down from Touch.MouseId, so the difference is the button. The
        // left one comes through OnTouchDown and OnTouchUp and would be told twice if it passed
        // here.
        int button = Touch.MouseId - step.Touch.Id;
        if (button <= InstrumentBase.LeftButton)
            return;
        // A press counts only over the board; a release counts anywhere, if the button was pressed
        // here.
        if (step.Phase == TouchPhase.Began && _isInside)
            Press(button);
        else if (step.Phase is TouchPhase.Ended or TouchPhase.Cancelled && _heldButtons.Contains(button))
            Release(button);
    }

    private void Press(int button)
    {
        // Comes before the button is added: with no other button held, the mouse jumps to the
        // pressed cell, and listeners know the cell before they hear OnMouseDown.
        FollowMouse();
        _heldButtons.Add(button);
        OnMouseDown?.Invoke(button);
    }

    private void Release(int button)
    {
        _heldButtons.Remove(button);
        OnMouseUp?.Invoke(button);
    }

    private void FollowMouse()
    {
        var point = _camera.Camera.ScreenToWorld(Input.MousePosition);
        var (width, height) = (_nodes.GetLength(0), _nodes.GetLength(1));
        // The reverse of PlaceOf. On a board 4 wide and 3 high, the point (-1.2, 0.9) gives
        // floor(0.8) = 0 and floor(0.6) = 0, the upper left cell, whose middle is (-1.5, 1). Floor
        // matters left of and above the board: a bare cast would turn -0.3 into 0, a cell that
        // exists.
        var cell = new IntVector2((int)MathF.Floor(point.X + width / 2f), (int)MathF.Floor(height / 2f - point.Y));
        if (!IsThere(cell))
            return;
        // A quick stroke leaves no cell out, and goes round corners as belts do.
        while (_cell != cell)
        {
            // Without a held button or a last cell it jumps, and the loop ends after one turn.
            _cell = _heldButtons.Count > 0 && _cell is { } last ? StepTowards(last, cell) : cell;
            OnMouseOverNodeChanged?.Invoke(_cell.Value);
        }
    }

    /// <summary>
    /// Takes one step along the longer distance, sideways when both are equal. From (2, 2) to (5,
    /// 3) it goes through (3, 2), (4, 2) and (5, 2), so neighbours on the way always share an edge.
    /// </summary>
    private static IntVector2 StepTowards(IntVector2 from, IntVector2 to)
    {
        var way = to - from;
        return from + (Math.Abs(way.x) >= Math.Abs(way.y) ? new IntVector2(Math.Sign(way.x), 0) : new IntVector2(0, Math.Sign(way.y)));
    }

    private bool IsThere(IntVector2 cell) => cell.x >= 0 && cell.x < _nodes.GetLength(0) && cell.y >= 0 && cell.y < _nodes.GetLength(1);

    private NodeView NodeAt(IntVector2 cell) => _nodes[cell.x, cell.y];
}
