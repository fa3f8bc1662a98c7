using LevelEditor.Commands;
using Match3;

namespace LevelEditor;

/// <summary>Changes the board, so that each change can be taken back.</summary>
public sealed class BoardController(EditorTab tab, EditorConfiguration configuration)
{
    private readonly IBoardCommandBuilder _builder = new BoardCommandBuilder(configuration);

    /// <summary>These cells have changed by undo or redo.</summary>
    public event Action<IntVector2>? OnCellRestored;

    /// <summary>What changes nothing leaves no trace.</summary>
    public void ExecuteCommand(IBoardCommand command)
    {
        if (command.Execute(tab.Board))
            tab.History.Push(command);
    }

    public void AddElementToBoard(Board board, BoardElement element, bool combineWithPrevious, IReadOnlyList<IntVector2> positions) =>
        ExecuteCommand(_builder.AddElementToBoard(board, element, combineWithPrevious, positions));

    public void RemoveElementFromBoard(Board board, Layer layer, bool combineWithPrevious, IReadOnlyList<IntVector2> positions) =>
        ExecuteCommand(_builder.RemoveElementFromBoard(board, layer, combineWithPrevious, positions));

    public void ScrollElementOnBoard(int scroll, Layer layer, IReadOnlyList<IntVector2> positions) =>
        ExecuteCommand(_builder.ScrollElementOnBoard(tab.Board, scroll, layer, positions));

    public void TryRotateElement(string elementId, IntVector2 position, IntVector2 direction)
    {
        int group = History.MaxIndex;
        var command = _builder.RotateElement(elementId, position, direction);
        if (command.Execute(tab.Board))
            tab.History.Push(command);
        else
            // The stroke goes on as one step.
            History.MaxIndex = group;
    }

    public void SetBorder(IntVector2 position, BorderSide side) => SetBorder(position, side, isJoining: false);

    public void SetBorder(IntVector2 position, BorderSide side, bool isJoining) => ExecuteCommand(_builder.SetBorder(tab.Board, position, side, isJoining));

    public void Undo() => Restore(tab.History.Pop(), static (command, board) => command.Undo(board));

    public void Redo() => Restore(tab.History.GetNext(), static (command, board) => command.Execute(board));

    /// <summary>Replaces all that is on the board.</summary>
    public void BuildBoard(Board newBoard)
    {
        var board = tab.Board;
        foreach (var cell in Cells(board))
            board.RemoveAllElementsInPosition(cell);
        foreach (var cell in Cells(newBoard).Where(board.Contains))
        {
            foreach (var layer in M3EditorUtils.AllElementLayers)
            {
                string id = newBoard.Elements![cell.x, cell.y, M3EditorUtils.LayerToInt(layer)];
                // Large ones cover their other cells again, too.
                if (id.Length > 0)
                    board.SetElement(new ElementPointer(cell, layer), id, configuration.GetBoardElementById(id).Element.Size);
            }
        }
    }

    /// <summary>Lays down what only the other board has: older drafts keep gates and masks beside their own board.</summary>
    public void AddMissing(Board other)
    {
        foreach (var cell in Cells(other))
        {
            foreach (var layer in M3EditorUtils.AllElementLayers)
            {
                string id = other.Elements![cell.x, cell.y, M3EditorUtils.LayerToInt(layer)];
                if (id.Length > 0 && tab.Board.GetElement(new ElementPointer(cell, layer)).Length == 0)
                    tab.Board.SetElement(new ElementPointer(cell, layer), id, configuration.GetBoardElementById(id).Element.Size);
            }
        }
    }

    private static IEnumerable<IntVector2> Cells(Board board)
    {
        for (int x = 0; x < board.Width; x++)
            for (int y = 0; y < board.Height; y++)
                yield return new IntVector2(x, y);
    }

    private void Restore(IReadOnlyList<IBoardCommand>? commands, Action<IBoardCommand, Board> apply)
    {
        void Tell(ElementPointer pointer, string id) => OnCellRestored?.Invoke(pointer.Position);
        tab.Board.OnElementAdded += Tell;
        tab.Board.OnElementRemoved += Tell;
        foreach (var command in commands ?? [])
            apply(command, tab.Board);
        tab.Board.OnElementAdded -= Tell;
        tab.Board.OnElementRemoved -= Tell;
    }
}
