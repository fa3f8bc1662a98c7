using LevelEditor.Commands;

namespace LevelEditor;

/// <summary>All that was done to the board, oldest first; what was undone stands behind the current command until something new is done.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class History
{
    [JsonProperty("Index")] private int _currentIndex = -1;
    [JsonProperty("Data")] private readonly List<IBoardCommand> _history = [];

    /// <summary>The last number given to a command.</summary>
    public static int MaxIndex { get; set; }

    [JsonProperty("MaxIndex", Order = -2)]
    private int StoredMaxIndex
    {
        get => MaxIndex;
        set => MaxIndex = Math.Max(MaxIndex, value);
    }

    public void Push(IBoardCommand command)
    {
        _history.RemoveRange(_currentIndex + 1, _history.Count - _currentIndex - 1);
        _history.Add(command);
        _currentIndex = _history.Count - 1;
    }

    /// <summary>The commands to undo, newest first; null when there are none.</summary>
    public IReadOnlyList<IBoardCommand>? Pop()
    {
        if (_currentIndex < 0)
            return null;
        var group = GroupOf(_currentIndex);
        group.Reverse();
        _currentIndex -= group.Count;
        return group;
    }

    /// <summary>The commands to do again, oldest first; null when there are none.</summary>
    public IReadOnlyList<IBoardCommand>? GetNext()
    {
        if (_currentIndex + 1 >= _history.Count)
            return null;
        var group = GroupOf(_currentIndex + 1);
        _currentIndex += group.Count;
        return group;
    }

    public void Clear()
    {
        _history.Clear();
        _currentIndex = -1;
    }

    private List<IBoardCommand> GroupOf(int command) => _history.FindAll(other => other.Index == _history[command].Index);
}
