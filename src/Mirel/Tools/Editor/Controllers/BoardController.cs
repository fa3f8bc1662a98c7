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
        foreach (var cell in tab.Board.Cells)
            tab.Board.RemoveAllElementsInPosition(cell);
        foreach (var (pointer, id) in newBoard.AllElements.Where(element => tab.Board.Contains(element.Pointer.Position)))
            Lay(pointer, id);
    }

    /// <summary>Lays down what only the other board has: older drafts keep gates and masks beside their own board.</summary>
    public void AddMissing(Board other)
    {
        foreach (var (pointer, id) in other.AllElements)
        {
            if (tab.Board.GetElement(pointer).Length == 0)
                Lay(pointer, id);
        }
    }

    /// <summary>A large one covers its other cells again, too.</summary>
    private void Lay(ElementPointer pointer, string id) => tab.Board.SetElement(pointer, id, configuration.GetBoardElementById(id).Element.Size);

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
