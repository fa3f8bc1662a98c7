namespace Match3;

public sealed partial class BoardContext
{
    /// <summary>Every colour of the game. The level's own are in <c>board.SpawnColors</c>.</summary>
    public readonly ElementColor[] AllColors =
        [ElementColor.Water, ElementColor.Nature, ElementColor.Air, ElementColor.Earth, ElementColor.Fire, ElementColor.Love];

    /// <summary>Every cell, column by column. The layers of a level are stored row by row.</summary>
    public IEnumerable<IntVector2> AllPositions
    {
        get
        {
            for (var x = 0; x < board.Width; x++)
                for (var y = 0; y < board.Height; y++)
                    yield return new IntVector2(x, y);
        }
    }
}
