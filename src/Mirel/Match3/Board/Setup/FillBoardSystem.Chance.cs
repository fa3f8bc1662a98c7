using Match3.ECS.Spawn;

namespace Match3.ECS.Systems;

// What the level leaves to chance.
public sealed partial class FillBoardSystem
{
    private const int MaxRecolorings = 15;

    private readonly Dictionary<ElementColor, CellContent[,]> _colorToMatchTable = [];

    /// <summary>Lotuses grow under amber; their cells get no gem.</summary>
    private void CreateLotusesAtRandomPositions(List<IntVector2> randomPositions)
    {
        var candidates = randomPositions.Where(HasAmber).ToList();
        if (candidates.Count < _config.RandomLotusCount)
            ReportDesignError("Count of free random positions for <b>lotus</b> is less than target amount");
        candidates.Shuffle(_random);
        foreach (var position in candidates.Take(_config.RandomLotusCount))
        {
            _items.CreateLotus(position);
            randomPositions.Remove(position);
        }
    }

    /// <summary>Gives new colours a few times when the player could not move.</summary>
    private void CreateRandomGems(List<IntVector2> randomPositions)
    {
        foreach (var position in randomPositions)
            _gemSpawner.CreateRandomGemAt(position);
        foreach (var color in _board.AllColors)
            _colorToMatchTable.Add(color, new CellContent[_board.board.Width, _board.board.Height]);

        for (int i = 0; i < MaxRecolorings && !HaveMoveMatchPattern(); i++)
        {
            var gems = randomPositions.Select(_items.GetItemIn).OfType<ItemsEntity>().Where(item => item.hasColor).ToList();
            foreach (var gem in gems)
                gem.RemoveColor();
            foreach (var gem in gems)
                gem.AddColor(_gemSpawner.GetUniqueColor(gem.position.Value));
        }
    }

    private bool HaveMoveMatchPattern()
    {
        Matching.RefreshMatchTables(_colorToMatchTable);
        return _board.AllColors.Any(color => Matching.HaveMovePattern(_colorToMatchTable[color]));
    }

    /// <summary>Where no gate needs another key there will be a gem.</summary>
    private void CreateRandomGateKeys()
    {
        for (int i = 0; i < _config.ItemLayerData.Count; i++)
        {
            if (_config.ItemLayerData[i] is not { Type: MidItemType.GATE_KEY } key || !RandomGateKeySpawner.IsRandomKey(key.Index))
                continue;
            var position = PositionOf(i);
            var neighbourColors = new List<ElementColor>();
            _items.FillNeighbourColors(position, neighbourColors);
            var keyColor = _gateKeySpawner.GetSpawnColor(neighbourColors);
            if (_items.GetItemIn(position) is { hasBarrel: true } barrel)
                barrel.ReplaceBarrel(keyColor is null ? MidItemType.GEM : MidItemType.GATE_KEY, (int)(keyColor ?? _gemSpawner.GetUniqueColor(position)));
            else if (keyColor is { } color)
                _items.CreateGateKey(position, color);
            else
                _gemSpawner.CreateRandomGemAt(position);
        }
    }

    private void CreateMrSludgers()
    {
        foreach (var position in GetMrSludgersSpawnPoints(GetMrSludgersSpawnZones()))
            _frontItems.CreateMrSludger(position);
    }

    /// <summary>Spawn cells that hang together side by side.</summary>
    private List<List<IntVector2>> GetMrSludgersSpawnZones()
    {
        var positions = _config.SludgersSpawnData.Select(data => data.Position).ToList();
        var zones = new List<List<IntVector2>>();
        while (positions.Count > 0)
        {
            var zone = new List<IntVector2> { positions[0] };
            positions.RemoveAt(0);
            for (int i = 0; i < zone.Count; i++)
            {
                var cell = zone[i];
                zone.AddRange(positions.Where(position => position.IsNearSide(cell)));
                positions.RemoveAll(position => position.IsNearSide(cell));
            }
            zones.Add(zone);
        }
        return zones;
    }

    /// <summary>Sludgers outside all zones stay where the level puts them; the others are spread over the zones in turn.</summary>
    private List<IntVector2> GetMrSludgersSpawnPoints(List<List<IntVector2>> zones)
    {
        var sludgers = Enumerable.Range(0, _config.ForegroundLayerData.Count)
            .Where(i => FrontItemAt(i)?.Type == FrontItemType.SLUDGER)
            .Select(PositionOf)
            .ToLookup(position => zones.Any(zone => zone.Contains(position)));
        var points = sludgers[false].ToList();
        CropSludgerSpawnZones(zones);
        int zoneIndex = _random.Next(0, zones.Count);
        for (int left = sludgers[true].Count(); left > 0; left--)
        {
            if (zones.TrueForAll(zone => zone.Count == 0))
            {
                ReportDesignError($"No cell left for {left} sludgers");
                break;
            }
            do
                zoneIndex = (zoneIndex + 1) % zones.Count;
            while (zones[zoneIndex].Count == 0);
            var point = zones[zoneIndex].GetValue(_random);
            zones[zoneIndex].Remove(point);
            points.Add(point);
        }
        return points;
    }

    /// <summary>Sludgers prefer cells whose gems are left to chance.</summary>
    private void CropSludgerSpawnZones(List<List<IntVector2>> zones)
    {
        for (int i = 0; i < zones.Count; i++)
        {
            var randomGems = zones[i].FindAll(IsRandomGemAt);
            if (randomGems.Count > 0)
                zones[i] = randomGems;
        }
    }

    private bool IsRandomGemAt(IntVector2 position)
    {
        var item = _config.ItemLayerData[IndexOf(position)];
        return RandomGemSpawner.IsRandomGem(item.Type, item.Index);
    }
}
