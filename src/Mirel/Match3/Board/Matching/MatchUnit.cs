using System.Globalization;
using System.Text;

namespace Match3.ECS;

/// <summary>Looks for the best match that an item is part of. Read what it found before the next search begins.</summary>
public sealed class MatchUnit(ItemsEntity checkedItem)
{
    private const int MINIMAL_ITEMS_TO_MATCH = 3;

    private static readonly Dictionary<(int Width, int Height), CellContent[,]> _matchTablesCache = [];
    private HashSet<ItemsEntity> _possibleMatch = [];
    private int _minX;
    private int _minY;
    private int _maxX;
    private int _maxY;
    private byte[,]? _pattern;
    private int _patternShiftX;
    private int _patternShiftY;

    public bool CheckIfMatched() => CheckMatchForPatterns(MatchCombinations.Patterns);

    /// <summary>Whether there is any match at all.</summary>
    public bool CheckIfFastMatched() => CheckMatchForPatterns(MatchCombinations.FastPatterns);

    public bool CheckMatchForPatterns(byte[][,] patterns)
    {
        _possibleMatch = Matching.SameColorNeighborEntitiesFor(checkedItem);
        if (_possibleMatch.Count < MINIMAL_ITEMS_TO_MATCH)
            return false;
        var table = GetMatchTable();
        var requiredPos = checkedItem.position.Value - new IntVector2(_minX, _minY);
        return Matching.TestPatternsOn(table, requiredPos, out _pattern, out _patternShiftX, out _patternShiftY, patterns);
    }

    /// <summary>The cells of the match just found.</summary>
    public void FillMatchPositionsTo(List<IntVector2> matchPositions)
    {
        matchPositions.Clear();
        for (int i = 0; i < _pattern!.GetLength(0); i++)
        {
            for (int j = 0; j < _pattern.GetLength(1); j++)
            {
                if (_pattern[i, j] == MatchCombinations.TargetColorElement)
                    matchPositions.Add(new(i + _minX + _patternShiftX, j + _minY + _patternShiftY));
            }
        }
    }

    public BoosterType GetCurrentMatchReward()
    {
        int index = Array.IndexOf(MatchCombinations.Patterns, _pattern);
        return index >= 0 && index < MatchCombinations.PatternRewards.Length ? MatchCombinations.PatternRewards[index] : BoosterType.Undefined;
    }

    /// <summary>What the last search has looked at.</summary>
    public string GetDebugString()
    {
        var text = new StringBuilder($"pattern rect: [({_minX}, {_minY}) - ({_maxX}, {_maxY})], shift: ({_patternShiftX}, {_patternShiftY})");
        for (int y = 0; y < _pattern?.GetLength(1); y++)
        {
            text.Append("\n    [");
            for (int x = 0; x < _pattern.GetLength(0); x++)
                text.Append(CultureInfo.InvariantCulture, $" {_pattern[x, y]} ");
            text.Append(']');
        }
        var positions = _possibleMatch.Order(ItemsContextExtensions.ItemsComparer).Select(item => item.position.Value).Select(cell => $"({cell.x},{cell.y})");
        return text.Append(CultureInfo.InvariantCulture, $"\npossible match[{_possibleMatch.Count}]: {string.Join(", ", positions)}\n").ToString();
    }

    /// <summary>The item's neighbourhood and nothing else.</summary>
    private CellContent[,] GetMatchTable()
    {
        CalculateTableBounds();
        var table = GetEmptyMatchTable(_maxX - _minX + 1, _maxY - _minY + 1);
        foreach (var item in _possibleMatch)
            table[item.position.Value.x - _minX, item.position.Value.y - _minY] = CellContent.TargetColor;
        return table;
    }

    private void CalculateTableBounds()
    {
        (_minX, _minY, _maxX, _maxY) = (int.MaxValue, int.MaxValue, 0, 0);
        foreach (var item in _possibleMatch)
        {
            var (x, y) = item.position.Value;
            (_minX, _minY, _maxX, _maxY) = (Math.Min(_minX, x), Math.Min(_minY, y), Math.Max(_maxX, x), Math.Max(_maxY, y));
        }
    }

    private static CellContent[,] GetEmptyMatchTable(int width, int height)
    {
        if (_matchTablesCache.TryGetValue((width, height), out var table))
            Array.Clear(table);
        else
            _matchTablesCache[(width, height)] = table = new CellContent[width, height];
        return table;
    }
}
