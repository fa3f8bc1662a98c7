namespace Match3.ECS;

/// <summary>Keeps the shuffler's books, so that a failed attempt leaves no trace in them. The board itself stays as it is.</summary>
public sealed class BoardDataBackup(List<ItemsEntity>? notMovedGems, Dictionary<ElementColor, int>? colorsWithCount)
{
    private readonly ItemsEntity[] _gemsDataBackup = [.. notMovedGems ?? []];
    private readonly KeyValuePair<ElementColor, int>[] _colorsDataBackup = [.. colorsWithCount ?? []];

    public void Restore()
    {
        notMovedGems?.Clear();
        notMovedGems?.AddRange(_gemsDataBackup);
        colorsWithCount?.Clear();
        foreach (var (color, count) in _colorsDataBackup)
            colorsWithCount?.Add(color, count);
    }
}
