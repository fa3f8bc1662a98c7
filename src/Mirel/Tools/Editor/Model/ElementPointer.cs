using Match3;

namespace LevelEditor;

/// <summary>One slot of the board.</summary>
public readonly record struct ElementPointer(IntVector2 Position, Layer Layer);
