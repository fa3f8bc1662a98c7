namespace LevelEditor.Commands;

/// <summary>A change of the board that can be taken back.</summary>
public interface IBoardCommand
{
    /// <returns>Whether anything has changed.</returns>
    bool Execute(Board board);

    void Undo(Board board);

    /// <summary>Commands with the same number are undone together.</summary>
    int Index { get; }
}

public sealed class EmptyCommand : IBoardCommand
{
    public int Index => -1;

    public bool Execute(Board board) => false;

    public void Undo(Board board)
    {
    }
}
