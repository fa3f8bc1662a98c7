namespace Match3.ECS.Systems;

public sealed partial class FillBoardSystem
{
    /// <summary>A gate's locks hang on its main part, the one next to its centre.</summary>
    private void CreateGates()
    {
        var mainParts = _config.GatesLayerData
            .GroupBy(part => (part.Index, part.Color))
            .Select(parts => GetMainPart([.. parts]))
            .ToHashSet();
        foreach (var part in _config.GatesLayerData)
        {
            if (mainParts.Contains(part))
                _frontItems.CreateGateMainPart(part.Position, part.Index, (ElementColor)part.Color, GetLocks(part.Index));
            else
                _frontItems.CreateGate(part.Position, part.Index, (ElementColor)part.Color);
        }
    }

    /// <summary>Distances are counted in parts of a cell, so that equal ones are equal and the first part wins.</summary>
    private static GateData GetMainPart(List<GateData> parts)
    {
        var (sumX, sumY) = (parts.Sum(part => part.Position.x), parts.Sum(part => part.Position.y));
        return parts.MinBy(part =>
        {
            var (x, y) = (part.Position.x * parts.Count - sumX, part.Position.y * parts.Count - sumY);
            return x * x + y * y;
        })!;
    }

    private int GetLocks(int gateIndex)
    {
        if (_config.GatesLocks.TryGetValue(gateIndex, out int locks))
            return locks;
        Log.Error($"M3Level property 'gates_locks' doesn't contains info for index {gateIndex}");
        return 0;
    }
}
