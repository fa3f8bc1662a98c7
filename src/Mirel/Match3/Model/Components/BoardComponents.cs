/*
 * Describes the level's board as data in the Board context. One unique component holds the size
 * and the spawn settings, while the others are flags or directions put on separate entities. Where
 * such an entity lies comes from PositionComponent, which is registered in Board too.
 */
namespace Match3.ECS.Components.Board;

[Board, Unique]
public sealed class BoardComponent : IComponent
{
    /// <summary>
    /// Cells run from 0 to Width - 1 and 0 to Height - 1, as BoardContext.AllPositions walks them:
    /// 9 by 8 gives 72 cells.
    /// </summary>
    public int Width;
    public int Height;
    public int MaxBooksSimultaneously;
    public int CoinsWeight;
    public int CoinsSpawnLives;
    public int[] GateKeyCumulativeWeights;
    public ElementColor[] SpawnColors;
    public int[] GemCumulativeWeights;

    public override string ToString() => $"Board [{Width}, {Height}]";
}

[Board]
public sealed class BoosterSpawnerComponent : IComponent
{
    public override string ToString() => "BoosterSpawner";
}

[Board]
public sealed class CellComponent : IComponent
{
    public override string ToString() => "Cell";
}

[Board]
public sealed class GenericSpawnerComponent : IComponent
{
    public override string ToString() => "GenericSpawner";
}

[Board]
public sealed class GravityComponent : IComponent
{
    public Direction4 Direction;

    public override string ToString() => $"gravity: {Direction}";
}

[Board]
public sealed class HorizontalComponent : IComponent
{
    public override string ToString() => "horizontal";
}

[Board]
public sealed class PassThroughComponent : IComponent
{
    public override string ToString() => "PassThrough";
}

[Board]
public sealed class PortalToComponent : IComponent
{
    /// <summary>
    /// Stored on the entry side only; nothing here points back from the destination.
    /// </summary>
    public IntVector2 TargetPosition;

    public override string ToString() => $"portal to: {TargetPosition}";
}

[Board]
public sealed class VerticalComponent : IComponent
{
    public override string ToString() => "vertical";
}

[Board]
public sealed class WallComponent : IComponent
{
    public override string ToString() => "Wall";
}
