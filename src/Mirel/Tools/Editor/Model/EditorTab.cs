namespace LevelEditor;

/// <summary>All that belongs to the edited level.</summary>
public sealed record EditorTab(
    Board Board, Toolbar Toolbar, History History, EditMarkers Markers, Selection Selection, LevelSettings Settings, ElementConflicts ElementConflicts);
