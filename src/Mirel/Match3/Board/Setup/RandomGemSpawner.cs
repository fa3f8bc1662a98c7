namespace Match3.ECS.Spawn;

/// <summary>Makes gems that differ from their neighbours.</summary>
public sealed class RandomGemSpawner(Contexts context, IRandomProvider random)
{
    private readonly ItemsContext _items = context.items;
    private readonly BoardContext _board = context.board;
    private readonly List<ElementColor> _neighbourColors = [];

    /// <summary>Each choice shuffles what the one before it left, so the whole sequence of colours hangs together.</summary>
    private readonly List<ElementColor> _spawnColors = [];

    /// <summary>Call it once the board stands.</summary>
    public void InitSpawnColors()
    {
        _spawnColors.Clear();
        _spawnColors.AddRange(_board.board.SpawnColors);
    }

    public static bool IsRandomGem(MidItemType spawnType, int spawnIndex) => spawnType == MidItemType.GEM && spawnIndex < 1;

    /// <summary>A colour that no neighbour has, or any colour of the level when they have them all.</summary>
    public ElementColor GetUniqueColor(IntVector2 pos)
    {
        _items.FillNeighbourColors(pos, _neighbourColors);
        _spawnColors.Shuffle(random);
        foreach (var color in _spawnColors)
        {
            if (!_neighbourColors.Contains(color))
                return color;
        }
        return _board.board.GetRandomColor(random);
    }

    public ItemsEntity CreateRandomGemAt(IntVector2 pos) => _items.CreateGem(pos, GetUniqueColor(pos));
}
