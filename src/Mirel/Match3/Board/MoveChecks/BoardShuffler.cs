namespace Match3.ECS;

/// <summary>
/// Gives the free gems new colours, as many of each as before: first a move that helps with the level's targets, then one
/// that earns a booster, then the rest so that nothing matches by itself.
/// </summary>
public sealed class BoardShuffler(Contexts contexts, IRandomProvider random, FallingModel falling)
{
    private const int RemainingGemsTries = 3;

    private static readonly Dictionary<BoosterType, int> _specialsWeights = new()
    {
        [BoosterType.Rainbow] = 5,
        [BoosterType.Bomb] = 15,
        [BoosterType.RocketRow] = 15,
        [BoosterType.RocketColumn] = 15,
        [BoosterType.Frog] = 40,
    };

    private readonly ItemsContext _items = contexts.items;
    private readonly WeightRandomizer<BoosterType> _specialRandomizer = new(random);
    private readonly List<ElementColor> _neighbourColors = [];
    private List<ItemsEntity> _notMovedGems = [];
    private Dictionary<ElementColor, int> _colorsWithCount = [];

    public TargetFinder TargetFinder { get; } = new(contexts, random, falling);

    /// <summary>One attempt. It uses up the counts that it is given.</summary>
    public bool TryShuffleGems(IEnumerable<ItemsEntity> gemsEntities, Dictionary<ElementColor, int> colorsWithCount)
    {
        _notMovedGems = [.. gemsEntities];
        _colorsWithCount = colorsWithCount;
        var backup = new BoardDataBackup(_notMovedGems, _colorsWithCount);
        TryCreateHelpingMatch();
        TryCreateSpecialMatch();
        if (TryShuffleRemainingGems())
            return true;
        backup.Restore();
        return false;
    }

    private void TryCreateHelpingMatch()
    {
        var colors = ColorsWithMoreThan(2);
        if (colors.Length == 0 || TargetFinder.GetGameTargetPosition(null, TargetChoiceParams.None) is not { } target)
            return;

        // Only their number counts: each try is another move to the target itself. They are shuffled so that recorded games stay what they were.
        List<IntVector2> tries;
        if (_items.GetItemIn(target) is { hasColor: true } item)
        {
            if (!colors.Contains(item.color.Value))
                return;
            colors = [item.color.Value];
            tries = [.. _notMovedGems.Select(static gem => gem.position.Value)];
            tries.Shuffle(random);
        }
        else
        {
            tries = [target + IntVector2.Left, target + IntVector2.Right, target + IntVector2.Up, target + IntVector2.Down];
        }
        tries.Shuffle(random);

        for (int i = 0; i < tries.Count; i++)
        {
            var blueprints = MatchCombinations.GetMovePatternsForSpecial(Matching.GetMatchableCells(), target, BoosterType.Undefined);
            if (blueprints.Length > 0 && TryCreateMoveMatch(colors, blueprints.GetValue(random)))
                return;
        }
    }

    private void TryCreateSpecialMatch()
    {
        var colors = ColorsWithMoreThan(4);
        if (colors.Length == 0)
            return;
        var cells = _notMovedGems.Select(static gem => gem.position.Value).ToList();
        var table = Matching.GetMatchableCells();
        cells.Shuffle(random);
        foreach (var cell in cells)
        {
            _specialRandomizer.SetWeights(_specialsWeights);
            while (_specialRandomizer.ContainsWeights())
            {
                var blueprints = MatchCombinations.GetMovePatternsForSpecial(table, cell, _specialRandomizer.Pop());
                if (blueprints.Length > 0 && TryCreateMoveMatch(colors, blueprints.GetValue(random)))
                    return;
            }
        }
    }

    private ElementColor[] ColorsWithMoreThan(int count) =>
        [.. _colorsWithCount.Where(color => color.Value > count).Select(static color => color.Key)];

    private bool TryCreateMoveMatch(ElementColor[] colors, PatternBlueprint blueprint)
    {
        colors.Shuffle(random);
        return Array.Exists(colors, color => TryCreateMoveMatchForColor(color, blueprint));
    }

    /// <summary>Colours the cells of a move, all but the one that the swap fills.</summary>
    private bool TryCreateMoveMatchForColor(ElementColor color, PatternBlueprint blueprint)
    {
        var backup = new BoardDataBackup(_notMovedGems, _colorsWithCount);
        foreach (var position in new AvailableMove(blueprint.Pattern, blueprint.Shift.x, blueprint.Shift.y).GetPositions())
        {
            if (_items.GetItemIn(position) is { } gem && _notMovedGems.Contains(gem))
            {
                gem.ReplaceColor(color);
                if (!IsGemMatching(gem))
                {
                    _notMovedGems.Remove(gem);
                    _colorsWithCount[color]--;
                    continue;
                }
            }
            backup.Restore();
            return false;
        }
        return true;
    }

    private bool TryShuffleRemainingGems()
    {
        var backup = new BoardDataBackup(null, _colorsWithCount);
        for (int i = 0; i < RemainingGemsTries; i++)
        {
            if (TryShuffleOnce(_notMovedGems, _colorsWithCount))
                return true;
            backup.Restore();
        }
        return false;
    }

    private bool TryShuffleOnce(List<ItemsEntity> notMovedGems, Dictionary<ElementColor, int> colorsWithCount)
    {
        var counts = new Dictionary<ElementColor, int>(colorsWithCount);
        var colors = counts.Where(static color => color.Value > 0).Select(static color => color.Key).ToList();
        if (colors.Count == 0)
            return false;
        var gems = notMovedGems.ToList();
        gems.Shuffle(random);
        foreach (var gem in gems)
        {
            if (ChooseColor(gem, colors) is not { } chosen)
                return false;
            if (--counts[chosen] <= 0)
                colors.Remove(chosen);
        }
        return true;
    }

    /// <summary>A colour that no neighbour has cannot match; failing that, one that happens not to.</summary>
    private ElementColor? ChooseColor(ItemsEntity gem, List<ElementColor> colors)
    {
        _items.FillNeighbourColors(gem.position.Value, _neighbourColors);
        foreach (var color in colors)
        {
            if (_neighbourColors.Contains(color))
                continue;
            gem.ReplaceColor(color);
            return color;
        }
        foreach (var color in colors)
        {
            gem.ReplaceColor(color);
            if (!IsGemMatching(gem))
                return color;
        }
        return null;
    }

    private static bool IsGemMatching(ItemsEntity gem) => new MatchUnit(gem).CheckIfFastMatched();
}
