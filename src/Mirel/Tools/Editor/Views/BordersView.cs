/*
 * Lays a pair of edge buttons over each cell, at the places BoardView uses. A click goes from
 * BorderView to Toggle in its BorderNodeView, which flips the edge and sends the state of both
 * edges up to OnBorderChanged with the cell. Walls set or removed elsewhere come in through
 * SetBorder, which only sets IsEnabled and raises no event, so the two ways don't feed each other.
 * SetBorder needs Init and BoardCreatedHandler to have run.
 */
using Match3;

namespace LevelEditor;

/// <summary>While walls are drawn, each right and lower edge of a cell is a button.</summary>
public sealed class BordersView : Component
{
    [Authored] private BorderNodeView _node;

    private EditorConfiguration _configuration = null!;
    private BorderNodeView[,] _nodes = new BorderNodeView[0, 0];

    public event Action<IntVector2, BorderSide>? OnBorderChanged;

    public void Init(EditorConfiguration editorConfiguration) => _configuration = editorConfiguration;

    public void BoardCreatedHandler(int width, int height)
    {
        foreach (var old in _nodes)
            old.Owner.Destroy();
        _nodes = new BorderNodeView[width, height];
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                // Declared inside the loop, so each handler below keeps its own cell.
                var cell = new IntVector2(x, y);
                var node = _nodes[x, y] = _node.Copy(Owner);
                node.Owner.LocalPosition = new Vector3(BoardView.PlaceOf(cell, width, height), 0);
                node.Owner.Active = true;
                node.OnBorderSideChanged += side => OnBorderChanged?.Invoke(cell, side);
            }
        }
    }

    public void ToolbarItemChangedHandler(ToolbarItem toolbarItem) => Owner.Active = toolbarItem.Type == ElementType.WALL;

    public void SetItemHandler(ElementPointer pointer, string item) => SetBorder(pointer, item, true);

    public void RemoveItemHandler(ElementPointer pointer, string item) => SetBorder(pointer, item, false);

    public void SetBorder(ElementPointer pointer, string item, bool isEnabled)
    {
        // Only walls have edges, and an empty id has no element to look up.
        if (pointer.Layer != Layer.Walls || item.Length == 0)
            return;
        var wall = _configuration.GetBoardElementById(item);
        // The wall's index picks the element within its toolbar item, and its direction picks the
        // variant. The cast demands that a wall's element be a DirectionElement.
        var direction = ((DirectionElement)wall.ToolbarItem.Elements[wall.Index]).Elements[wall.Direction].Direction;
        var node = _nodes[pointer.Position.x, pointer.Position.y];
        // A direction of (1, 0) sets the right edge and (0, -1) the lower one; (1, -1) would set
        // both. Here y points up, although rows count downwards.
        if (direction.x > 0)
            node.RightBorder.IsEnabled = isEnabled;
        if (direction.y < 0)
            node.BottomBorder.IsEnabled = isEnabled;
    }
}

/// <summary>The two edges of a cell that are its own.</summary>
public sealed class BorderNodeView : Component
{
    [Authored] private BorderView _rightBorder;
    [Authored] private BorderView _bottomBorder;

    public event Action<BorderSide>? OnBorderSideChanged;

    public BorderView RightBorder => _rightBorder;

    public BorderView BottomBorder => _bottomBorder;

    public BorderSide CurrentBorderSide => BorderSide.None
        | (_rightBorder.IsEnabled ? BorderSide.Right : 0)
        | (_bottomBorder.IsEnabled ? BorderSide.Bottom : 0);

    /// <summary>
    /// The event carries both edges as they are after the flip, not just the clicked one. With a
    /// right wall there already, a click on the lower edge tells Right and Bottom together.
    /// </summary>
    internal void Toggle(BorderView border)
    {
        border.IsEnabled = !border.IsEnabled;
        OnBorderSideChanged?.Invoke(CurrentBorderSide);
    }
}

/// <summary>One edge. The wall itself is drawn with the board; here is only the button.</summary>
public sealed class BorderView : Component, ITouchClick, ITouchEnter, ITouchExit
{
    private const float Quiet = 0.38f;
    private const float Touched = 0.95f;

    [Authored] private SpriteRenderer _button;

    /// <summary>There is a wall.</summary>
    public bool IsEnabled { get; set; }

    /// <summary>
    /// The edge has to lie under a BorderNodeView in the scene.
    /// </summary>
    public void OnTouchClick(TouchEvent touch) => Owner.GetInParents<BorderNodeView>()!.Toggle(this);

    public void OnTouchEnter(TouchEvent touch) => _button.Alpha = Touched;

    public void OnTouchExit(TouchEvent touch) => _button.Alpha = Quiet;
}
