/*
 * Applies a prepared list of writes to the board and keeps the former ids, so that Undo can put
 * them back. Execute must run before Undo, and again before the next Undo, because it alone fills
 * the list that Undo uses up.
 */
namespace LevelEditor.Commands;

/// <summary>Writes slots of the board, one after the other, and remembers what was there.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class ChangeBoardElementsCommand : IBoardCommand
{
    [JsonProperty("NewElementsData")] private readonly List<ElementData> _newElementData = [];
    [JsonProperty("OldElementData")] private List<ElementData> _oldElementData = [];
    /// <summary>
    /// Stored with the command, so that groups in the history survive saving and loading.
    /// </summary>
    [JsonProperty("Index")] private readonly int _index;

    /// <param name="combineWithPrevious">Undone together with the command made before it.</param>
    public ChangeBoardElementsCommand(bool combineWithPrevious, List<ElementData> newElementData)
    {
        if (!combineWithPrevious)
            History.MaxIndex++;
        (_newElementData, _index) = (newElementData, History.MaxIndex);
    }

    /// <summary>
    /// For loading: the fields are filled from the stored data, and History.MaxIndex isn't counted
    /// up.
    /// </summary>
    [JsonConstructor]
    private ChangeBoardElementsCommand()
    {
    }

    public int Index => _index;

    public bool Execute(Board board)
    {
        // Redo executes the same command again, so the list starts afresh.
        _oldElementData = [];
        foreach (var write in _newElementData)
        {
            if (write.Layer == Layer.Auto)
            {
                Log.Error("Command should not handle auto layer! You must process the data before execute.");
                return false;
            }
            var pointer = new ElementPointer(write.Position, write.Layer);
            string current = board.GetElement(pointer);
            // Slots that already hold the id are not recorded; if that goes for all of them, the
            // result is false and the command stays out of the history.
            if (current == write.Id)
                continue;
            // What is erased by any of its cells comes back where it stood.
            _oldElementData.Add(new ElementData(board.GetRootElementPointer(pointer).Position, write.Size, write.Layer, current));
            Apply(board, write);
        }
        return _oldElementData.Count > 0;
    }

    public void Undo(Board board)
    {
        // The newest write goes back first. If a slot went from A to B to C, the list holds A, B;
        // reversed, it writes B and then A, which is where it began.
        _oldElementData.Reverse();
        foreach (var write in _oldElementData)
            Apply(board, write);
    }

    private static void Apply(Board board, ElementData write)
    {
        var pointer = new ElementPointer(write.Position, write.Layer);
        if (write.Id.Length > 0)
            board.SetElement(pointer, write.Id, write.Size);
        else
            board.RemoveElement(pointer);
    }
}
